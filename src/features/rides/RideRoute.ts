// What the map of a ride shows besides the driver: where it begins and ends, and the way between.
import { makeAutoObservable, observableRef } from 'mobx';
import { getWay } from '../../data/maps';
import { Camera } from '../../flow/camera';
import type { Page } from '../../flow/page';
import { after } from '../../flow/repeat';
import type { Place } from '../../lib/distance';
import type { DemandeCourse } from '../../records/ride';

export class RideRoute {
  readonly depart: Place;
  readonly arrivee: Place;
  readonly camera: Camera;
  routePoints: readonly Place[] = [];
  readonly #page: Page;

  /** Without a way of its own, the ride is shown on the roads. */
  constructor(page: Page, { departLat, departLng, arriveeLat, arriveeLng }: DemandeCourse, way?: readonly Place[]) {
    this.#page = page;
    this.depart = { latitude: departLat, longitude: departLng };
    this.arrivee = { latitude: arriveeLat, longitude: arriveeLng };
    this.camera = new Camera({ centre: this.depart, zoom: 13 });
    this.camera.frame([this.depart, this.arrivee]);
    makeAutoObservable(
      this,
      { depart: false, arrivee: false, camera: false, routePoints: observableRef },
      { autoBind: true },
    );
    if (way) this.take(way);
    else void this.setPolylines();
  }

  /** The road has gaps in its network: the way is asked for until it comes. */
  private async setPolylines(): Promise<void> {
    try {
      this.take(await getWay(this.arrivee, this.depart));
    } catch (error) {
      console.warn(`The way of the ride is not shown yet. ${String(error)}`);
      after(this.#page, 15_000, this.setPolylines);
    }
  }
  private take(points: readonly Place[]): void {
    this.routePoints = points;
  }
}
