// The shop's open prize, and its exchange for points.
import { makeAutoObservable, observable, observableRef, runInAction, when } from 'mobx';
import { repository } from '../../data/repository';
import { act, isActing } from '../../flow/act';
import { saying } from '../../flow/errors';
import { showMessageThen } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import type { LotGamification } from '../../records/statistics';
import { session } from '../../services/session';

/** One opening of a prize's sheet. */
interface Sheet {
  readonly lot: LotGamification;
}

/** The shop of the last exchange: whoever leaves it on a slow line and comes back must not spend the points again. */
const exchanging = observable.box<Page>(undefined, { deep: false });
const setExchanging = (shop?: Page) => runInAction(() => exchanging.set(shop));
session.whenEnding(() => setExchanging());

export class _ShopPageState {
  sheet: Sheet | undefined;
  /** The one whose prize is the driver's now: another tap there would spend the points again. */
  private done: Sheet | undefined;
  readonly #page: Page<'ShopPage'>;

  constructor(page: Page<'ShopPage'>) {
    this.#page = page;
    makeAutoObservable<this, 'done'>(this, { sheet: observableRef, done: observableRef }, { autoBind: true });
  }

  /** Also when the sheet was closed meanwhile, or belongs to another prize. */
  get isProcessing(): boolean {
    const shop = exchanging.get();
    return shop !== undefined && isActing(shop);
  }
  get isDone(): boolean {
    return this.sheet !== undefined && this.sheet === this.done;
  }

  open(lot: LotGamification): void {
    const sheet = { lot };
    this.sheet = sheet;
    if (!this.isProcessing || isActing(this.#page)) return;
    // That one began in a shop that was left. Its end brings no button under a finger that waits: the message tells it.
    const close = () => sheet === this.sheet && this.close();
    when(() => !this.isProcessing, close, { signal: this.#page.signal });
  }
  close(): void {
    this.sheet = undefined;
  }

  async exchange(lot: LotGamification): Promise<void> {
    if (this.isProcessing) return;
    setExchanging(this.#page);
    const tell = saying(t('Une erreur est survenue. Veuillez réessayer.'), 400);
    await act(this.#page, 'exchange', () => repository.echangerPointLot({ lotId: lot.id ?? 0 }), {
      wait: false,
      succeeded: () => this.finish(lot),
      failed: error => {
        // The points may be spent all the same, if only the answer was lost.
        void userProvider.getStatistiquesDay();
        return tell(error);
      },
    });
  }

  private finish(lot: LotGamification): void {
    void userProvider.getStatistiquesDay();
    const done = this.sheet?.lot === lot ? this.sheet : undefined;
    this.done = done;
    showMessageThen('Échange effectué avec succès !', 'success', () => {
      // Whoever has closed the sheet, or is looking at another prize, stays there.
      if (done && done === this.sheet) void nav.replace(this.#page, 'HistoriqueLots');
    });
  }
}
