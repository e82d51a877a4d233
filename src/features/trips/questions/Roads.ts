// The roads from one place to another, of which the driver chooses one.
import { makeAutoObservable } from 'mobx';
import { getDirections } from '../../../data/maps';
import type { PolyAndPoints } from '../../../data/maps';
import { Latest } from '../../../flow/latest';
import type { Place } from '../../../lib/distance';
import { clock } from '../../../phone/clock';

/** For how long a driver waits for roads at most, in ms: without them the trip can be published all the same. */
const LONGEST = 15_000;

export class Roads {
  options: readonly PolyAndPoints[] = [];
  selected = 0;
  isComing = false;
  readonly #newest = new Latest();
  #ends = '';
  #stopClock = () => {};

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
  }

  get points(): readonly Place[] {
    return this.options[this.selected]?.polyCoor ?? [];
  }

  select(index: number): void {
    this.selected = index;
  }

  /** Asks for the roads between two places, unless they are there. */
  async find(from: Place, to: Place): Promise<void> {
    const ends = JSON.stringify([from.latitude, from.longitude, to.latitude, to.longitude]);
    if (ends === this.#ends && (this.isComing || this.options.length)) return;
    this.#ends = ends;
    this.options = [];
    this.isComing = true;
    this.#stopClock();
    this.#stopClock = clock.after(LONGEST, this.giveUp);
    const ask = () =>
      getDirections(to, from).catch((error: unknown) => {
        console.warn(`No road is offered. ${String(error)}`);
        return [];
      });
    await this.#newest.take(ask, this.take);
  }
  private giveUp(): void {
    this.#newest.drop();
    this.take([]);
  }
  private take(options: readonly PolyAndPoints[]): void {
    this.#stopClock();
    this.options = options;
    this.selected = 0;
    this.isComing = false;
  }
}
