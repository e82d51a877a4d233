// The way on the roads from one place to another, with the map that shows it.
import { makeAutoObservable, reaction } from 'mobx';
import { getWay } from '../data/maps';
import type { Place } from '../lib/distance';
import { Camera } from '../flow/camera';
import type { Page } from '../flow/page';
import { Reading } from '../flow/reading';
import { MapUtils, MapUtilsOne } from '../services/MapUtils';

type Ends = readonly [depart: Place, arrivee: Place];
interface Options {
  /** A way that is known already: it is drawn as it is. */
  known?: readonly Place[] | undefined;
  margin?: number;
}

export class Way {
  readonly camera: Camera;
  readonly #ends: () => Ends;
  readonly #known: readonly Place[] | undefined;
  /** The road has gaps in its network: the way is asked for until it comes. */
  readonly #found: Reading<readonly Place[]> | undefined;

  /** The ends may change while the page is open. */
  constructor(page: Page, ends: () => Ends, { known, margin }: Options = {}) {
    this.#ends = ends;
    this.#known = known;
    this.camera = new Camera({ centre: ends()[0], zoom: 13 });
    makeAutoObservable(this, { camera: false }, { autoBind: true });
    if (!known) this.#found = new Reading(page, () => getWay(this.arrivee, this.depart), 15_000);
    const show = () => this.camera.showAll([...this.#ends()], margin);
    show();
    const follow = () => {
      show();
      void this.#found?.load();
    };
    reaction(() => JSON.stringify(this.#ends()), follow, { signal: page.signal });
  }

  get depart(): Place {
    return this.#ends()[0];
  }
  get arrivee(): Place {
    return this.#ends()[1];
  }
  get points(): readonly Place[] {
    return this.#known ?? this.#found?.answer ?? [];
  }

  /** In the phone's own map app: as long as the ride goes on, from where its driver is. */
  navigate(isOver: boolean, driver?: Place): void {
    const { depart, arrivee } = this;
    const way = [depart.latitude, depart.longitude, arrivee.latitude, arrivee.longitude] as const;
    if (isOver) MapUtilsOne.openMap(...way);
    else if (driver) MapUtils.openMap(driver.latitude, driver.longitude, ...way);
  }
}
