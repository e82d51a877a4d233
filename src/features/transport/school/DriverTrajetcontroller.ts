// The school trip that a page shows, kept in step with the platform, and what the driver does on it.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../../data/repository';
import { isResting, send } from '../../../flow/errand';
import { orSignInAgain, saying } from '../../../flow/errors';
import { RecordFollower } from '../../../flow/follow-record';
import { showMessage } from '../../../flow/messages';
import type { Page } from '../../../flow/page';
import { keepPlaces } from '../../../lib/keep-places';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { clock } from '../../../phone/clock';
import type { DriverTravel, EnfantEtapes, KidTravel, KidTravelOne } from '../../../records/school';
import { POSITION, workWhile } from '../../../services/at-work';
import { childStep, hasBegun, schoolStart } from '../../../services/errands/transport';
import { nextStep } from './child-steps';
import type { ChildStep } from './child-steps';

/** So often the trip is read again, in ms. */
export const PACE = 5000;
/** The trip may be started from two hours before its departure until the minute before. */
const EARLIEST = 120;

/** Whether a trip waits to be started, and its hour is near enough. */
export function isDue({ statut, date_depart: day, heure_depart = '' }: DriverTravel, now: number): boolean {
  const [, hour, minute] = /^\s*(\d+)\s*:\s*(\d+)/.exec(heure_depart) ?? [];
  if (statut !== 'ATTENTE' || !day || !minute) return false;
  const departure = Stamp.of(day.year, day.month, day.day, Number(hour), Number(minute));
  const ahead = Math.trunc((departure.instant - now) / 60_000);
  return ahead >= 1 && ahead <= EARLIEST;
}

export class DriverTrajetcontroller {
  readonly follower: RecordFollower<DriverTravel>;
  /** Of one booking. */
  readonly childrenInPlace = keepPlaces<KidTravelOne>();
  readonly #bookingsInPlace = keepPlaces<KidTravel>();
  readonly #stepsInPlace = keepPlaces<EnfantEtapes>();
  readonly #page: Page;

  constructor(page: Page<'DriverTrajetDetails'>) {
    const { trip } = page.needs;
    this.#page = page;
    this.follower = new RecordFollower(page, trip, () => repository.getOneTripInfo({ tripId: trip.id ?? 0 }));
    makeAutoObservable(this, { follower: false, childrenInPlace: false }, { autoBind: true });
    this.follower.follow({}, PACE);
    workWhile(() => this.curentDriverTravel.statut === 'ENCOURS', POSITION, page.signal);
  }

  get curentDriverTravel(): DriverTravel {
    return this.follower.record;
  }
  get bookings(): readonly KidTravel[] {
    return this.#bookingsInPlace(this.curentDriverTravel.reservation);
  }
  get children(): readonly EnfantEtapes[] {
    return this.#stepsInPlace(this.curentDriverTravel.enfant_etapes);
  }
  child(id: number | undefined): EnfantEtapes | undefined {
    return this.children.find(child => child.id === id);
  }
  step(id: number | undefined): ChildStep | undefined {
    return nextStep(this.curentDriverTravel, this.child(id));
  }
  /** By the hour that the phone shows, or by the platform's: nobody waits in vain because one of them is wrong. */
  get isDue(): boolean {
    return [this.follower.second, clock.now()].some(now => isDue(this.curentDriverTravel, now));
  }
  /** The button rests until the trip shows what was done, and the driver has read it. */
  get isStarted(): boolean {
    return isResting(schoolStart, { trip: this.id });
  }
  isTaken(child = 0): boolean {
    return isResting(childStep, { trip: this.id, child });
  }

  async startTripDriverTravel(): Promise<void> {
    await send(
      this.#page,
      schoolStart,
      { trip: this.id },
      {
        shows: () => hasBegun(this.curentDriverTravel),
        taken: this.follower.renew,
        failed: orSignInAgain(saying(t('Une erreur est survenue. Veuillez réessayer.'))),
      },
    );
  }
  async takeStep({ mark, done, explained }: ChildStep, child = 0): Promise<void> {
    const { firstname = '' } = this.child(child) ?? {};
    await send(
      this.#page,
      childStep,
      { trip: this.id, child, mark, firstname },
      {
        shows: () => this.child(child)?.[mark] !== undefined,
        taken: this.follower.renew,
        succeeded: () => showMessage(t(done), 'success'),
        failed: orSignInAgain(saying(t('Une erreur est survenue. Veuillez réessayer.'), ...explained)),
      },
    );
  }

  private get id(): number {
    return this.curentDriverTravel.id ?? 0;
  }
}
