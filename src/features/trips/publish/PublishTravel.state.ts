// The answers about a new carpool trip, kept over a reload, and its way to the platform: one tap publishes it once.
import { makeAutoObservable, reaction } from 'mobx';
import { repository } from '../../../data/repository';
import { send } from '../../../flow/errand';
import { saying } from '../../../flow/errors';
import { showMessage } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import { profileProvider } from '../../../holders/ProfileProvider';
import { tripsProvider } from '../../../holders/TripsProvider';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { Lieu, Travel } from '../../../records/trip';
import { errands } from '../../../services/errands/errands';
import { publication } from '../../../services/errands/trips';
import { isAhead } from '../questions/ahead';
import { completeTrip } from '../questions/complete-trip';
import { questionsOf } from '../questions/order';
import type { Question } from '../questions/order';
import { longDate } from '../questions/times';
import { Wizard } from '../questions/Wizard';
import { forgetAnswers, keepAnswers, restoreAnswers } from './kept-answers';

export class _PublishTravelState {
  readonly wizard: Wizard;
  readonly #page: Page<'PublishTravel'>;
  readonly #isNewest = createTravelProvider.init();

  constructor(page: Page<'PublishTravel'>) {
    this.#page = page;
    this.wizard = new Wizard(page, {
      order: this.#order,
      onNext: () => keepAnswers(this.wizard.trip),
      onLeave: () => forgetAnswers(this.wizard.trip),
    });
    makeAutoObservable(this, { wizard: false }, { autoBind: true });
    void this.restore();
  }

  /** From then on a longer answer is kept while it is typed, not only with its question. */
  private async restore(): Promise<void> {
    const { trip } = this.wizard;
    await restoreAnswers(trip);
    reaction(
      () => trip.comment.text,
      () => keepAnswers(trip),
      { signal: this.#page.signal },
    );
  }

  #order = (): Question[] => {
    const { trajetType, trajetNature, wantToEdit } = createTravelProvider;
    // The first question is asked before there is a wizard.
    const { departPlace, arrivalPlace } = this.wizard?.trip ?? {};
    return questionsOf({
      type: trajetType,
      nature: trajetNature,
      hasEnds: departPlace !== undefined && arrivalPlace !== undefined,
      wantToEdit,
      genre: profileProvider.preferences?.genre,
    });
  };

  async publish(): Promise<void> {
    // One that may stand already is looked up in any case.
    if (!errands.open(publication, {}) && !isAhead(this.wizard)) return;
    const { trip } = this.wizard;
    const way = repository.getTransportWayString(await repository.getCurrentUserType());
    const travel = Travel.toJson(completeTrip(trip.travel, way));
    await send(this.#page, publication, travel, {
      closable: false,
      failed: saying(t('Une erreur est survenue.\nVeuillez réessayer.')),
      taken: (_, published) => {
        forgetAnswers(trip);
        void tripsProvider.loadTrips();
        void this.tellPassengers(Travel.fromJson(published));
        // The driver may have another trip in hand by now.
        if (this.#isNewest()) createTravelProvider.reset();
      },
      succeeded: (_, published) => {
        const isSame = JSON.stringify(published) === JSON.stringify(travel);
        if (isSame) void nav.replace(this.#page, 'TravelPublishSuccessPage', {}, 'instant');
        else this.showFirst(Travel.fromJson(published).dateHeureDepart!);
      },
    });
  }
  /** An earlier try has arrived, though its reply was lost, and the driver has changed the trip since. */
  private showFirst(date: Stamp): void {
    const text = t(
      "Votre trajet du {date} était déjà publié, tel que vous l'aviez envoyé la première fois. Ouvrez-le pour le modifier.",
      { date: longDate(date) },
    );
    void showMessage(text, 'warning', 6);
    void nav.replace(this.#page, 'Trajets', { date }, 'instant');
  }

  private async tellPassengers({ typeTrajet, lieuDepart, lieuArrivee, ...dates }: Partial<Travel>): Promise<void> {
    try {
      await repository.createAlertePassager({
        lieuDepart: Lieu.toJson(lieuDepart ?? {}),
        lieuArrivee: Lieu.toJson(lieuArrivee ?? {}),
        ...(typeTrajet === 'REGULIER'
          ? { periode: dates.regulierDepartAller?.map(date => date.toIso()) }
          : { dateHeureDepart: dates.dateHeureDepart?.toIso() }),
      });
    } catch (error) {
      console.warn(`Passengers who wait for such a trip were not told. ${String(error)}`);
    }
  }
}
