// The road that the driver chooses, shown whole on the map.
import { makeAutoObservable, reaction } from 'mobx';
import { Camera } from '../../../flow/camera';
import type { Place } from '../../../lib/distance';
import { settings } from '../../../lib/settings';
import type { Roads } from './Roads';
import type { Wizard } from './Wizard';

/** Around the road, in degrees at most: within a town it would be lost in the map. */
const AROUND = 0.05;
/** In px. */
const MARGIN = 50;

/** The corners of the map that shows a road. */
function cornersOf(points: readonly Place[]): Place[] {
  const latitudes = points.map(({ latitude }) => latitude);
  const longitudes = points.map(({ longitude }) => longitude);
  const [south, north] = [Math.min(...latitudes), Math.max(...latitudes)];
  const [west, east] = [Math.min(...longitudes), Math.max(...longitudes)];
  const around = Math.min(AROUND, Math.max(north - south, east - west) / 5 + 0.001);
  return [
    { latitude: south - around, longitude: west - around },
    { latitude: north + around, longitude: east + around },
  ];
}

export class RouteSelectionWidgetState {
  readonly camera = new Camera({ centre: settings.startPlace, zoom: 10 });
  readonly #wizard: Wizard;

  constructor(wizard: Wizard) {
    this.#wizard = wizard;
    makeAutoObservable(this, { camera: false }, { autoBind: true });
    const show = (points: readonly Place[]) => {
      if (points.length) this.camera.frame(cornersOf(points), MARGIN);
    };
    reaction(() => this.roads.points, show, { fireImmediately: true, signal: wizard.page.signal });
  }

  get roads(): Roads {
    return this.#wizard.trip.roads;
  }
  select(index: number): void {
    this.roads.select(index);
  }

  confirm(): void {
    const { trip, goToNext } = this.#wizard;
    trip.answer({ coord: this.roads.points.map(({ latitude, longitude }) => ({ lat: latitude, lng: longitude })) });
    goToNext();
  }
}
