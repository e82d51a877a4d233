// The shop's open prize, and its exchange for points.
import { makeAutoObservable, observableRef, when } from 'mobx';
import { isResting, isSending, isSendingFrom, send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import type { LotGamification } from '../../records/statistics';
import { exchange } from '../../services/errands/rewards';

export class _ShopPageState {
  lot: LotGamification | undefined;
  readonly #page: Page<'ShopPage'>;

  constructor(page: Page<'ShopPage'>) {
    this.#page = page;
    makeAutoObservable(this, { lot: observableRef }, { autoBind: true });
  }

  /** Also when the sheet was closed meanwhile, or belongs to another prize. */
  get isProcessing(): boolean {
    return isSending(exchange, {});
  }
  /** The message says so: no button comes under a finger that waits. */
  get isDone(): boolean {
    return isResting(exchange, {});
  }

  open(lot: LotGamification): void {
    this.lot = lot;
    // When an exchange ends that a former shop has begun, the button would come at once under a finger that waits.
    if (this.isProcessing && !isSendingFrom(this.#page)) {
      when(() => !this.isProcessing, this.close, { signal: this.#page.signal });
    }
  }
  close(): void {
    this.lot = undefined;
  }

  async exchange({ id: lotId = 0, libelle: name = '' }: LotGamification): Promise<void> {
    const renew = () => void userProvider.getStatistiquesDay();
    const tell = saying(t('Une erreur est survenue. Veuillez réessayer.'), 400);
    await send(
      this.#page,
      exchange,
      { lotId, name },
      {
        wait: false,
        taken: renew,
        succeeded: async (_, done) => {
          // They had asked for another prize before.
          if (done.lotId !== lotId)
            return showMessage(t("{thing} : c'est fait.", { thing: exchange.thing(done) }), 'success');
          await showMessage('Échange effectué avec succès !', 'success');
          // Whoever has closed the sheet, or is looking at another prize, stays there.
          if (this.lot?.id === lotId) void nav.replace(this.#page, 'HistoriqueLots');
        },
        failed: error => {
          renew();
          void tell(error);
        },
      },
    );
  }
}
