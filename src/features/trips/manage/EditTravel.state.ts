// A published carpool trip while its driver changes it, and the way of the changes to the platform.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../../../data/repository';
import { act } from '../../../flow/act';
import { send } from '../../../flow/errand';
import { saying } from '../../../flow/errors';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import { profileProvider } from '../../../holders/ProfileProvider';
import { researchProvider } from '../../../holders/ResearchProvider';
import { t } from '../../../lib/translation';
import { TravelUpdateRequest } from '../../../records/trip';
import type { Travel } from '../../../records/trip';
import { change } from '../../../services/errands/trips';
import { isAhead } from '../questions/ahead';
import { questionsOf } from '../questions/order';
import type { Question } from '../questions/order';
import { Wizard } from '../questions/Wizard';
import { buildRequest, withDays } from './change-request';

/** Whatever it is, it is changed as one that is driven once, and one way. */
const ONCE = { typeTrajet: 'PONCTUEL', natureTrajet: 'ALLERSIMPLE' } as const;
const ABOUT_KIND: readonly Question[] = ['TravelTypeSelector', 'PageNatureTrajet'];

export class _EditTravelState {
  /** None until the trip has come: nothing can be changed about one that is not there. */
  wizard: Wizard | undefined;
  readonly #page: Page<'EditTravel'>;
  readonly #isNewest = createTravelProvider.init();

  constructor(page: Page<'EditTravel'>) {
    this.#page = page;
    makeAutoObservable(this, { wizard: observableRef }, { autoBind: true });
    void this.load();
  }

  private async load(): Promise<void> {
    const loaded = await act(this.#page, 'load', () => repository.getTrajetById(this.#page.needs), {
      wait: false,
      failed: error => {
        void saying(t('Une erreur est survenue.'))(error);
        nav.close(this.#page);
      },
    });
    if (loaded) this.begin(loaded.answer);
  }
  private begin(published: Travel): void {
    createTravelProvider.setTrajetType(ONCE.typeTrajet);
    createTravelProvider.setStartHour(published.dateHeureDepart);
    const wizard = new Wizard(this.#page, { order: () => this.order, needsRoads: true, needsAllSeats: true });
    wizard.trip.change(published);
    wizard.trip.answer(ONCE);
    this.wizard = wizard;
  }

  private get order(): Question[] {
    const { departPlace, arrivalPlace } = this.wizard?.trip ?? {};
    const questions = questionsOf({
      type: ONCE.typeTrajet,
      nature: ONCE.natureTrajet,
      hasEnds: departPlace !== undefined && arrivalPlace !== undefined,
      wantToEdit: createTravelProvider.wantToEdit,
      genre: profileProvider.preferences?.genre,
    });
    return questions.filter(question => !ABOUT_KIND.includes(question));
  }

  close(): void {
    nav.close(this.#page);
  }

  async update(): Promise<void> {
    if (!isAhead(this.wizard!)) return;
    const { id, conducteur } = this.#page.needs;
    const { published, travel } = this.wizard!.trip;
    const changed = withDays(published!, travel);
    const way = repository.getTransportWayString(await repository.getCurrentUserType());
    const request = TravelUpdateRequest.toJson(buildRequest(changed, conducteur, way));
    await send(this.#page, change, request, {
      closable: false,
      failed: saying(t('Une erreur est survenue.\nVeuillez réessayer.')),
      taken: () => {
        researchProvider.patch(id, changed);
        // On a slow line the driver may have a new trip in hand by now.
        if (this.#isNewest()) createTravelProvider.reset();
      },
      succeeded: () => void nav.replace(this.#page, 'TravelEditSuccessPage', {}, 'instant'),
    });
    // The changes may stand also where the reply was lost.
    void researchProvider.reread(id);
  }
}
