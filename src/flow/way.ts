// The way on the roads from one place to another, with the map that shows it.
import { makeAutoObservable, observableRef, reaction } from 'mobx';
import { getWay } from '../data/maps';
import type { Place } from '../lib/distance';
import { Camera } from './camera';
import { Latest } from './latest';
import type { Page } from './page';
import { after } from './repeat';

type Ends = readonly [depart: Place, arrivee: Place];
interface Options {
  /** A way that is known already: it is drawn as it is. */
  known?: readonly Place[] | undefined;
  /** Around the ends, in px. */
  margin?: number;
}

export class Way {
  readonly camera: Camera;
  points: readonly Place[] = [];
  readonly #page: Page;
  readonly #ends: () => Ends;
  readonly #newest = new Latest();

  /** The ends may change while the page is open. */
  constructor(page: Page, ends: () => Ends, { known, margin }: Options = {}) {
    this.#page = page;
    this.#ends = ends;
    this.camera = new Camera({ centre: ends()[0], zoom: 13 });
    makeAutoObservable(this, { camera: false, points: observableRef }, { autoBind: true });
    if (known) this.take(known);
    const show = () => {
      this.camera.frame([...this.#ends()], margin);
      if (!known) void this.ask();
    };
    show();
    reaction(() => JSON.stringify(this.#ends()), show, { signal: page.signal });
  }

  get depart(): Place {
    return this.#ends()[0];
  }
  get arrivee(): Place {
    return this.#ends()[1];
  }

  /** The road has gaps in its network: the way is asked for until it comes. */
  private async ask(): Promise<void> {
    const [depart, arrivee] = this.#ends();
    try {
      await this.#newest.take(() => getWay(arrivee, depart), this.take, this.#page.signal);
    } catch (error) {
      console.warn(`A way is not shown yet. ${String(error)}`);
      after(this.#page, 15_000, this.ask);
    }
  }
  private take(points: readonly Place[]): void {
    this.points = points;
  }
}
