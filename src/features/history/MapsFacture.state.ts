// The way of a ride between the two places of its invoice.
import { makeAutoObservable, observableRef } from 'mobx';
import { getWay } from '../../data/maps';
import { Camera } from '../../flow/camera';
import type { Place } from '../../lib/distance';

export class _MapsFactureState {
  readonly camera: Camera;
  polylineCoordinates: readonly Place[] = [];

  constructor(depart: Place, arrive: Place) {
    this.camera = new Camera({ centre: depart, zoom: 8 });
    makeAutoObservable(this, { camera: false, polylineCoordinates: observableRef }, { autoBind: true });
    // Waits for the map.
    this.camera.frame([depart, arrive], 40);
    void this.setPolylines(depart, arrive);
  }

  /** Without a way the two places are still shown. */
  async setPolylines(depart: Place, arrive: Place): Promise<void> {
    try {
      this.draw(await getWay(arrive, depart));
    } catch (error) {
      console.warn(`The way of an invoice is not shown. ${String(error)}`);
    }
  }

  private draw(points: readonly Place[]): void {
    this.polylineCoordinates = points;
  }
}
