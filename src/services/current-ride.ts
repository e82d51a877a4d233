// The driver's ride in progress: the platform's word, what its own screen has read since, or what the phone remembers.
import { makeAutoObservable, observableRef, observableStruct } from 'mobx';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { clock } from '../phone/clock';
import type { DemandeCourse } from '../records/ride';
import { session } from './session';

class CurrentRide {
  /** Null without one, undefined until that is known. */
  ride: DemandeCourse | null | undefined;
  /** Whether the platform has answered since it was last asked. */
  isConfirmed = false;
  /** Why it has not, when the last question has failed. */
  failure: unknown;
  #asked = {};
  /** Until a home screen makes it its own. */
  #ahead: Promise<void> | undefined;

  constructor() {
    makeAutoObservable(this, { ride: observableStruct, failure: observableRef }, { autoBind: true });
    session.whenEnding(this.forget);
  }

  /** Before there is a home screen, which then shows it at once. */
  prefetch(): void {
    this.#ahead = this.read();
    clock.after(5000, () => (this.#ahead = undefined));
  }
  /** Asks the platform: until it answers, unless there is a ride, which its own screen reads. */
  async ask(): Promise<void> {
    const reading = this.#ahead ?? this.read();
    this.#ahead = undefined;
    await reading;
  }

  private async read(): Promise<void> {
    const asked = (this.#asked = {});
    this.isConfirmed = false;
    this.failure = undefined;
    void this.recall();
    try {
      const ride = await repository.getCurrentCourse({ conducteur: session.user?.id ?? 0 });
      if (asked === this.#asked) this.keep(ride, true);
    } catch (error) {
      console.warn(`The ride in progress is not known. ${String(error)}`);
      if (asked !== this.#asked) return;
      this.failure = error;
      const again = () => asked === this.#asked && !this.ride && void this.ask();
      // Whoever has asked too often would go on doing so: the home screen asks again within a minute.
      if (error instanceof HttpFailure && error.isLost && error.status !== 429) clock.after(5000, again);
    }
  }
  private async recall(): Promise<void> {
    const asked = this.#asked;
    const kept = await repository.fetchCurrentRide();
    if (asked === this.#asked && this.ride === undefined) this.show(kept);
  }
  private keep(ride: DemandeCourse | undefined, isConfirmed = this.isConfirmed): void {
    this.show(ride);
    this.isConfirmed = isConfirmed;
    void repository.saveCurrentRide(this.ride ?? undefined);
  }
  private show(ride: DemandeCourse | undefined): void {
    this.ride = ride?.id === undefined ? null : ride;
  }
  private forget(): void {
    this.#asked = {};
    this.#ahead = this.ride = this.failure = undefined;
    this.isConfirmed = false;
  }

  /**
   * A ride of the driver's has changed: it is current while it goes on. One planned for later is from their arrival on, and one
   * accepted during another from the end of that one on, or once the platform says so.
   */
  follow(ride: DemandeCourse): void {
    const isCurrent = this.ride?.id === ride.id;
    if (ride.statut === 'TERMINEE' || ride.statut === 'ANNULEE') return this.end(ride.id);
    const isForLater = ride.planifier && !ride.debutAttente;
    if (isCurrent || !(this.ride || isForLater)) this.change(ride);
  }
  /** It is no longer the driver's, also where no reading gets through to say so. */
  end(id: number | undefined): void {
    if (this.ride?.id === id) this.change(undefined);
  }
  private change(ride: DemandeCourse | undefined): void {
    // An answer that is on its way may have left before the beginning or the end: the next home screen asks anew.
    if (ride?.id !== this.ride?.id) this.#asked = {};
    this.keep(ride);
  }
}

export const currentRide = new CurrentRide();
