// The answers about a new carpool trip, kept over a reload, and its way to the platform: one tap publishes it once.
import { makeAutoObservable, reaction } from 'mobx';
import type { Slot } from '../../../data/operations/carpool';
import { repository } from '../../../data/repository';
import { HttpFailure } from '../../../data/http';
import { act } from '../../../flow/act';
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
import { completeTrip } from '../questions/complete-trip';
import { questionsOf } from '../questions/order';
import type { Question } from '../questions/order';
import { longDate } from '../questions/times';
import { Wizard } from '../questions/Wizard';
import { forgetAnswers, keepAnswers, restoreAnswers, whileSending } from './kept-answers';

/** A publication without a reply: it may stand all the same. */
interface Unsure {
  written: string;
  slot: Slot;
}

/** The trip stands as it was sent first, and the driver has changed it since. */
class Changed extends Error {
  readonly slot: Slot;
  constructor(slot: Slot) {
    super('The trip was published before it was changed');
    this.slot = slot;
  }
}

export class _PublishTravelState {
  readonly wizard: Wizard;
  readonly #page: Page<'PublishTravel'>;
  readonly #isNewest = createTravelProvider.init();
  #unsure: Unsure | undefined;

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
    await act(this.#page, 'publish', () => whileSending(this.wizard.trip, this.send), {
      closable: false,
      failed(error) {
        if (!(error instanceof Changed)) return saying(t('Une erreur est survenue.\nVeuillez réessayer.'))(error);
        const date = longDate(Stamp.parse(error.slot.dateHeureDepart)!);
        return showMessage(t('STOP ! Trajet déjà programmé pour le {date}.', { date }), 'error', 5);
      },
      succeeded: () => {
        if (this.#page.open) void nav.replace(this.#page, 'TravelPublishSuccessPage', {}, 'instant');
        else void showMessage(t('Votre trajet a été publié avec succès'), 'success');
      },
    });
  }

  /** Once the platform has the trip, everything that follows happens here: the page may have closed meanwhile. */
  private async send(): Promise<void> {
    const way = repository.getTransportWayString(await repository.getCurrentUserType());
    const trip = completeTrip(this.wizard.trip.travel, way);
    const written = JSON.stringify(Travel.toJson(trip));
    if (!(await this.stands(written))) await this.create(trip, written);
    this.#unsure = undefined;
    // On a slow line the phone may close the app before the passengers have been told.
    forgetAnswers(this.wizard.trip);
    void tripsProvider.loadTrips();
    await this.tellPassengers(trip);
    // On a slow line the driver may have another trip in hand by now.
    if (this.#isNewest()) createTravelProvider.reset();
  }

  private async create(trip: Partial<Travel>, written: string): Promise<void> {
    try {
      await repository.publishTravel(trip);
    } catch (error) {
      const { slot } = this.wizard.trip;
      const isRefused = error instanceof HttpFailure && !error.isLost;
      if (slot && !isRefused) this.#unsure = { written, slot };
      throw error;
    }
  }
  /** Whether the platform has this trip already: then its time is taken. */
  private async stands(written: string): Promise<boolean> {
    if (!this.#unsure) return false;
    const { slot } = this.#unsure;
    const { Done: isFree } = await repository.checkIfTrajetExiste(slot);
    if (isFree) return false;
    if (written === this.#unsure.written) return true;
    // Told once, the driver may want a further trip at another time.
    if (JSON.stringify(slot) !== JSON.stringify(this.wizard.trip.slot)) this.#unsure = undefined;
    throw new Changed(slot);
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
