// The roads from one place to another, of which the driver chooses one on their map.
import { makeAutoObservable } from 'mobx';
import { getDirections } from '../../../data/maps';
import type { PolyAndPoints } from '../../../data/maps';
import { Camera } from '../../../flow/camera';
import { Latest } from '../../../flow/latest';
import type { Place } from '../../../lib/distance';
import { settings } from '../../../lib/settings';
import { clock } from '../../../phone/clock';

/** For how long a driver waits for roads at most, in ms: without them the trip can be published all the same. */
const LONGEST = 15_000;
/** In degrees. */
const AROUND = 0.05;
/** In px. */
const MARGIN = 50;

/** Two corners of the map that shows a road, with something around it. */
export function boxAround(points: readonly Place[]): Place[] {
  const latitudes = points.map(({ latitude }) => latitude);
  const longitudes = points.map(({ longitude }) => longitude);
  const [south, north] = [Math.min(...latitudes), Math.max(...latitudes)];
  const [west, east] = [Math.min(...longitudes), Math.max(...longitudes)];
  return [
    { latitude: south - AROUND, longitude: west - AROUND },
    { latitude: north + AROUND, longitude: east + AROUND },
  ];
}

export class Roads {
  options: readonly PolyAndPoints[] = [];
  selected = 0;
  isComing = false;
  readonly camera = new Camera({ centre: settings.startPlace, zoom: 10 });
  readonly #newest = new Latest();
  #ends = '';
  #stopClock = () => {};

  constructor() {
    makeAutoObservable(this, { camera: false }, { autoBind: true, deep: false });
  }

  get points(): readonly Place[] {
    return this.options[this.selected]?.polyCoor ?? [];
  }

  select(index: number): void {
    this.selected = index;
    if (this.points.length) this.camera.showAll(boxAround(this.points), MARGIN);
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
    await this.#newest.ask(ask, this.showRoads);
  }
  private giveUp(): void {
    this.#newest.drop();
    this.showRoads([]);
  }
  private showRoads(options: readonly PolyAndPoints[]): void {
    this.#stopClock();
    this.options = options;
    this.isComing = false;
    this.select(0);
  }
}
