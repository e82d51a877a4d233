// The school trip that a page shows, kept in step with the platform, and what the driver does on it.
import { makeAutoObservable, observable } from 'mobx';
import { repository } from '../../../data/repository';
import { atWork, saying } from '../../../flow/errors';
import { RecordFollower } from '../../../flow/follow-record';
import { showMessage } from '../../../flow/messages';
import type { Page } from '../../../flow/page';
import { after } from '../../../flow/repeat';
import { Steps } from '../../../flow/steps';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { update } from '../../../phone/update';
import type { DriverTravel, EnfantEtapes } from '../../../records/school';
import { POSITION, workWhile } from '../../../services/at-work';
import { nextStep } from './child-steps';
import type { ChildStep } from './child-steps';

const PACE = 5000;
/** The trip may be started from two hours before its departure until the minute before. */
const EARLIEST = 120;

const isOver = ({ statut = '' }: DriverTravel) => ['TERMINEE', 'ANNULEE'].includes(statut);

/** When a trip leaves, by its day and its time; none when one of them cannot be read. */
function departureOf({ date_depart: day, heure_depart = '' }: DriverTravel): Stamp | undefined {
  const [, hour, minute] = /^\s*(\d+)\s*:\s*(\d+)/.exec(heure_depart) ?? [];
  return day && minute ? Stamp.of(day.year, day.month, day.day, Number(hour), Number(minute)) : undefined;
}
export function canStart(trip: DriverTravel, now: number): boolean {
  const departure = departureOf(trip);
  if (trip.statut !== 'ATTENTE' || !departure) return false;
  const minutes = Math.trunc((departure.instant - now) / 60_000);
  return minutes >= 1 && minutes <= EARLIEST;
}

export class DriverTrajetcontroller {
  readonly follower: RecordFollower<DriverTravel>;
  readonly #steps: Steps<DriverTravel>;
  /** Whose step the platform has taken, as long as the trip has not been read again: nothing is told twice. */
  readonly #taken = observable.set<number | 'trip'>();
  readonly #page: Page;

  constructor(page: Page<'DriverTrajetDetails'>) {
    const { trip } = page.needs;
    this.#page = page;
    // A new version of the app waits: it would begin on the home screen.
    page.untilClosed(update.hold());
    this.follower = new RecordFollower(page, trip, {
      read: () => repository.getOneTripInfo({ tripId: trip.id ?? 0 }),
      isOver,
    });
    this.#steps = new Steps(page, this.follower, () => [...this.#taken].join());
    makeAutoObservable(this, { follower: false }, { autoBind: true });
    this.follower.follow({}, PACE);
    workWhile(() => this.curentDriverTravel.statut === 'ENCOURS', POSITION, page.signal);
  }

  get curentDriverTravel(): DriverTravel {
    return this.follower.record;
  }
  get children(): readonly EnfantEtapes[] {
    return this.curentDriverTravel.enfant_etapes ?? [];
  }
  /** As far as the trip tells of them. */
  child(id: number | undefined): EnfantEtapes | undefined {
    return this.children.find(child => child.id === id);
  }
  step(id: number | undefined): ChildStep | undefined {
    return nextStep(this.curentDriverTravel, this.child(id));
  }
  get canStart(): boolean {
    return canStart(this.curentDriverTravel, this.follower.second);
  }
  isTaken(of: number | 'trip' = 0): boolean {
    return this.#taken.has(of);
  }

  async startTripDriverTravel(): Promise<void> {
    if (this.isTaken('trip')) return;
    await this.#steps.take({
      call: () => repository.kidwayStartTrip({ id: this.id }),
      isDone: ({ statut }) => statut !== 'ATTENTE',
      closable: true,
      succeeded: () => this.take('trip'),
      failed: atWork(saying(t('Une erreur est survenue. Veuillez réessayer.'))),
    });
  }
  async takeStep({ call, mark, done, explained }: ChildStep, child = 0): Promise<void> {
    if (this.isTaken(child)) return;
    await this.#steps.take({
      // Two children may wait side by side, and each of their parents is to hear it.
      name: `child ${child}`,
      call: () => call(this.id, child),
      isDone: () => this.child(child)?.[mark] !== undefined,
      closable: true,
      succeeded: () => {
        void showMessage(t(done), 'success');
        this.take(child);
      },
      failed: atWork(saying(t('Une erreur est survenue. Veuillez réessayer.'), ...explained)),
    });
  }

  private get id(): number {
    return this.curentDriverTravel.id ?? 0;
  }
  private take(of: number | 'trip'): void {
    this.#taken.add(of);
    void this.confirm(of);
  }
  /** Reads the trip until it has come: it may no longer offer what is done. */
  private async confirm(of: number | 'trip'): Promise<void> {
    if (await this.follower.read()) this.release(of);
    else after(this.#page, 2000, () => void this.confirm(of));
  }
  private release(of: number | 'trip'): void {
    this.#taken.delete(of);
  }
}
