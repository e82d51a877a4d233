// Radars and alerts around the driver.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../data/repository';
import { Camera } from '../../flow/camera';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import { appProvider } from '../../holders/AppProvider';
import { placeAt } from '../../lib/distance';
import type { Place } from '../../lib/distance';
import { position } from '../../phone/position';
import type { RadarModel } from '../../records/ride';

const ZOOM = 13;

/** Within the map's bounds, whatever was reported. */
const onEarth = ({ latitude, longitude }: Place): Place => ({
  latitude: Math.max(-90, Math.min(90, latitude)),
  longitude: ((((longitude + 180) % 360) + 360) % 360) - 180,
});

export class _RadarMapScreenState {
  readonly camera: Camera;
  readonly #radars: Reading<RadarModel[]>;

  constructor(page: Page<'RadarMapScreen'>) {
    this.#radars = new Reading(page, repository.getListRadar);
    this.camera = new Camera({ centre: appProvider.currentPlace, zoom: ZOOM });
    makeAutoObservable(this, { camera: false }, { autoBind: true, deep: false });
    void this.getCurrentLocation();
  }

  get reports(): { radar: RadarModel; at: Place }[] {
    const reports = (this.#radars.answer ?? []).flatMap(radar => {
      const at = placeAt(radar.latitude, radar.longitude);
      return at ? { radar, at: onEarth(at) } : [];
    });
    // A card rises above its place: the dot of one further north must lie on it, and take its own taps.
    return reports.toSorted((a, b) => a.at.latitude - b.at.latitude);
  }

  private async getCurrentLocation(): Promise<void> {
    try {
      const centre = onEarth(await position.current());
      // A map that is not there yet begins here, without a move.
      if (this.camera.isReady) this.camera.moveTo(centre, ZOOM);
      else this.camera.view = { ...this.camera.view, centre };
    } catch (error) {
      console.warn(`Error getting location: ${String(error)}`);
    }
  }
}
