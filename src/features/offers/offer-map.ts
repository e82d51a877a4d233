// What the map of a ride offer shows: the ends of the ride, pulled apart where they would hide each other, and the way.
import { makeAutoObservable, observableRef } from 'mobx';
import { getWay } from '../../data/maps';
import { Camera } from '../../flow/camera';
import { metresBetween } from '../../lib/distance';
import type { Place } from '../../lib/distance';
import type { OfferData } from '../../records/offer';

const offset = (metres: number) => (metres < 200 ? 0.0008 : metres < 500 ? 0.0005 : metres < 1000 ? 0.0003 : 0);

/** The pickup to the north-east, the destination to the south-west. */
export function apart(depart: Place, arrivee: Place): [Place, Place] {
  const by = offset(metresBetween(depart, arrivee));
  return [
    { latitude: depart.latitude + by, longitude: depart.longitude + by },
    { latitude: arrivee.latitude - by, longitude: arrivee.longitude - by },
  ];
}

export class OfferMap {
  readonly camera: Camera;
  readonly ends: [depart: Place, arrivee: Place];
  way: Place[] = [];

  constructor({ latDepart, lngDepart, latArrivee, lngArrivee }: OfferData) {
    const depart = { latitude: latDepart, longitude: lngDepart };
    const arrivee = { latitude: latArrivee, longitude: lngArrivee };
    this.ends = apart(depart, arrivee);
    this.camera = new Camera({ centre: depart, zoom: 13 });
    this.camera.showAll(this.ends, 60);
    makeAutoObservable(this, { camera: false, ends: false, way: observableRef });
    getWay(arrivee, depart).then(
      way => this.setPolylines(way),
      error => console.warn(`The way of a ride offer is not shown. ${String(error)}`),
    );
  }

  private setPolylines(way: Place[]): void {
    this.way = way;
  }
}
