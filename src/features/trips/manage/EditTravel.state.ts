// A published carpool trip while its driver changes it, and the way of the changes to the platform.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../../../data/repository';
import { act } from '../../../flow/act';
import { send } from '../../../flow/errand';
import { saying, sayingPlainly } from '../../../flow/errors';
import { showMessage } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { researchProvider } from '../../../holders/ResearchProvider';
import { t } from '../../../lib/translation';
import { TravelUpdateRequest } from '../../../records/trip';
import type { Travel } from '../../../records/trip';
import { change } from '../../../services/errands/trips';
import { isAhead } from '../questions/ahead';
import { CreateTravelProvider } from '../questions/CreateTravelProvider';
import { Wizard } from '../questions/Wizard';
import { buildRequest, withDays } from './change-request';
import { confirmedOf } from './trip-state';

/** Whatever it is, it is changed as one that is driven once, and one way. */
const ONCE = { typeTrajet: 'PONCTUEL', natureTrajet: 'ALLERSIMPLE' } as const;

const failed = (error: unknown) => sayingPlainly(t('Une erreur est survenue.\nVeuillez réessayer.'))(error);

export class _EditTravelState {
  /** None until the trip has come: nothing can be changed about one that is not there. */
  wizard: Wizard | undefined;
  readonly #page: Page<'EditTravel'>;

  constructor(page: Page<'EditTravel'>) {
    this.#page = page;
    makeAutoObservable(this, { wizard: observableRef }, { autoBind: true });
    void this.load();
  }

  private read(): Promise<Travel> {
    return repository.getTrajetById(this.#page.needs);
  }
  private async load(): Promise<void> {
    const loaded = await act(this.#page, 'load', this.read, {
      failed: error => {
        void saying(t('Une erreur est survenue.'))(error);
        nav.close(this.#page);
      },
    });
    if (loaded) this.begin(loaded.answer);
  }
  private begin(published: Travel): void {
    this.wizard = new Wizard(this.#page, new CreateTravelProvider({ ...published, ...ONCE }, published));
  }

  close(): void {
    nav.close(this.#page);
  }

  async update(): Promise<void> {
    if (!isAhead(this.wizard!)) return;
    const current = await act(this.#page, 'look', this.read, { failed });
    if (!current) return;
    const { passagers, statutTrajet } = current.answer;
    // The office may have called it off, or the driver on another phone.
    if (statutTrajet === 'ANNULE') {
      void showMessage(t('Trajet annulé'), 'warning', 5);
      return this.close();
    }
    // Whoever got a seat while the driver answered the questions counts on the trip as it was.
    if (confirmedOf(current.answer).length > 0) {
      void showMessage(t('Un passager a réservé entre-temps : ce trajet ne peut plus être modifié.'), 'warning', 5);
      return this.close();
    }
    const { id, conducteur } = this.#page.needs;
    const { published, travel } = this.wizard!.trip;
    const changed = { ...withDays(published!, travel), passagers };
    const way = repository.getTransportWayString(await repository.getCurrentUserType());
    const request = TravelUpdateRequest.toJson(buildRequest(changed, conducteur, way));
    await send(this.#page, change, request, {
      closable: false,
      failed,
      taken: () => researchProvider.patch(id, changed),
      succeeded: () => void nav.replace(this.#page, 'TravelEditSuccessPage', {}, 'instant'),
    });
    // The changes may stand also where the reply was lost.
    void researchProvider.reread();
  }
}
