// Where exactly passengers get on or off: typed, or found on the map.
import { makeAutoObservable } from 'mobx';
import { Camera } from '../../../flow/camera';
import { Entry } from '../../../flow/entry';
import type { Place } from '../../../lib/distance';
import { settings } from '../../../lib/settings';
import type { Lieu } from '../../../records/trip';

const ZOOM = 15;
const BEARING = 20;

/** Where a place lies, if that is known: one that was only typed lies at 0, 0. */
export function whereIs({ latitude, longitude }: Lieu = {}): Place | undefined {
  const isKnown = latitude !== undefined && longitude !== undefined && (latitude !== 0 || longitude !== 0);
  return isKnown ? { latitude, longitude } : undefined;
}

export class ExactPlace {
  readonly text = new Entry();
  readonly camera = new Camera({ centre: settings.startPlace, zoom: ZOOM });
  pin: Place | undefined;
  /** What was found on the map keeps its name, whatever is typed afterwards; what was only typed before goes by its text. */
  found: Lieu | undefined;

  constructor() {
    makeAutoObservable(this, { text: false, camera: false }, { autoBind: true, deep: false });
  }

  get chosen(): Lieu {
    const { found } = this;
    const nom = this.text.text;
    return found && (whereIs(found) || found.nom === nom) ? found : { nom, latitude: 0, longitude: 0 };
  }

  /** Takes over what was chosen for a trip before; without a point of its own the map begins at the town. */
  takeOver(place: Lieu | undefined, town: Lieu | undefined): void {
    this.pin = undefined;
    this.found = place;
    this.text.type(place?.nom ?? '');
    this.look(whereIs(place) ?? whereIs(town));
  }
  /** The map begins without a pin for whoever comes from the question about the town; the point stays. */
  unpin(): void {
    this.pin = undefined;
  }
  /** Another town was chosen: the former point would send passengers to the wrong one. */
  moveTo(town: Lieu): void {
    this.takeOver(undefined, town);
  }
  mark(at: Place): void {
    this.pin = at;
    this.look(at);
  }
  name(place: Lieu): void {
    this.found = place;
    this.text.type(place.nom ?? '');
  }
  private look(at: Place | undefined): void {
    if (at) this.camera.moveTo(at, ZOOM, BEARING);
  }
}
