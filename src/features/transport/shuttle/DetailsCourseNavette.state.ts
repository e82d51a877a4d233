// What the page of an airport ride shows around it: the way on the map, and where the driver is.
import { makeAutoObservable, observableRef } from 'mobx';
import { Camera } from '../../../flow/camera';
import { sharePosition } from '../../../tasks/follow-position';
import type { Page } from '../../../flow/page';
import { Way } from '../../../tasks/way';
import { appProvider } from '../../../holders/AppProvider';
import { placeAt } from '../../../lib/distance';
import type { Place } from '../../../lib/distance';
import type { Fix } from '../../../phone/position';
import type { KidLieu } from '../../../records/school';
import type { AeroportTravel } from '../../../records/shuttle';
import { Aeroporttrajetcontroller } from './Aeroporttrajetcontroller';

export const SHEET = [0.5, 0.9] as const;
/** Up to this height there is room for a button above it. */
const LOW = 0.53;

const placeOf = (place: KidLieu | undefined) => placeAt(place?.lat, place?.lng);
function endsOf({ lieuDepart, lieuArrive }: AeroportTravel): [Place, Place] | undefined {
  const [depart, arrivee] = [placeOf(lieuDepart), placeOf(lieuArrive)];
  return depart && arrivee && [depart, arrivee];
}

export class _DetailsCourseNavetteState {
  readonly ride: Aeroporttrajetcontroller;
  readonly way: Way | undefined;
  readonly camera: Camera;
  currentFix: Fix | undefined;
  isSheetLow = true;

  constructor(page: Page<'DetailsCourseNavette'>) {
    const { travelRequest } = page.needs;
    const ends = endsOf(travelRequest);
    this.ride = new Aeroporttrajetcontroller(page);
    // The customer, or the office, may change where it goes.
    this.way = ends && new Way(page, () => endsOf(this.ride.currentCourseAeroport) ?? ends);
    const centre = placeOf(travelRequest.lieuDepart) ?? appProvider.currentPlace;
    this.camera = this.way?.camera ?? new Camera({ centre, zoom: 13 });
    makeAutoObservable(this, { ride: false, way: false, camera: false, currentFix: observableRef }, { autoBind: true });
    if (!this.ride.follower.isOver) sharePosition(page, 'navette', fix => (this.currentFix = fix));
  }

  resize(size: number): void {
    this.isSheetLow = size <= LOW;
  }

  openItineraire(): void {
    this.way?.navigate(this.ride.follower.isOver, this.currentFix);
  }
}
