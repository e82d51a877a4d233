// Follows a ride for the page that shows it: reads it every second until it is over.
import { makeAutoObservable, observable, observableStruct } from 'mobx';
import { repository } from '../../data/repository';
import { nextSecond } from '../../lib/ride-clocks';
import { clock } from '../../phone/clock';
import type { DemandeCourse } from '../../records/ride';
import type { Page } from '../../flow/page';
import { every } from '../../flow/repeat';

export const isOver = ({ statut }: DemandeCourse): boolean => statut === 'TERMINEE' || statut === 'ANNULEE';
/** Up to when its clocks ran; a ride taken over from another driver may still carry the date on which that one cancelled. */
export const cancelledAt = ({ statut, dateAnnulation }: DemandeCourse): string | undefined =>
  statut === 'ANNULEE' ? dateAnnulation : undefined;

interface Work {
  /** Each second of a ride that was not over when it was last read. */
  tick(): void;
  /** Once, a second at most after the ride was found to be over; from then on it is read no more. */
  end(): void;
}

export class RideFollower {
  /** The ride as last read; what a reading leaves as it was does not count as changed, and is not drawn again. */
  readonly ride: DemandeCourse;
  isRead = false;
  /** The moment that clocks of the ride show, in milliseconds since 1970: whole seconds apart. */
  second = clock.now();
  readonly #page: Page;
  /** Readings are numbered: on a slow network an older one may answer last. */
  #asked = 0;
  #taken = 0;
  #underWay = 0;
  #isLost = false;

  constructor(page: Page, ride: DemandeCourse) {
    this.#page = page;
    const fields = Object.fromEntries(Object.keys(ride).map(field => [field, observableStruct]));
    this.ride = observable({ ...ride }, fields);
    makeAutoObservable(this, { ride: false }, { autoBind: true });
  }

  follow({ tick, end }: Work): void {
    const stop = every(this.#page, 1000, () => {
      if (isOver(this.ride)) {
        stop();
        end();
        return;
      }
      this.count();
      tick();
      // No more than one at a time, or a slow network would never get rid of them.
      if (this.#underWay === 0) void this.read();
    });
  }

  /** Reads the ride now, and tells whether an answer has come. */
  async read(): Promise<boolean> {
    const number = ++this.#asked;
    this.#underWay++;
    try {
      this.take(await repository.getDemandeCourse({ courseId: this.ride.id ?? 0 }), number);
      this.#isLost = false;
      return true;
    } catch (error) {
      if (!this.#isLost) console.warn(`The ride stays as it was last read. ${String(error)}`);
      this.#isLost = true;
      return false;
    } finally {
      this.#underWay--;
    }
  }

  private take(ride: DemandeCourse, number: number): void {
    // A ride that is over never comes back.
    if (!this.#page.open || number < this.#taken || (isOver(this.ride) && !isOver(ride))) return;
    this.#taken = number;
    Object.assign(this.ride, ride);
    this.isRead = true;
  }
  private count(): void {
    this.second = nextSecond(this.second, clock.now());
  }
}
