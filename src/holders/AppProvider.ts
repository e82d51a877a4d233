// Whether somebody is signed in, and where the phone is.
import { makeAutoObservable } from 'mobx';
import { showMessage } from '../flow/messages';
import type { Place } from '../lib/distance';
import { settings } from '../lib/settings';
import { t } from '../lib/translation';
import { permissions } from '../phone/permissions';
import type { Allowed } from '../phone/permissions';
import { position } from '../phone/position';
import { Lieu } from '../records/trip';
import { session } from '../services/session';

export class AppProvider {
  /** A place from the settings until the phone has told its position. */
  currentPlace = Lieu.fromJson({ nom: '', ...settings.startPlace });
  /** Whether the phone's location service is on; browsers do not tell. */
  serviceStatus: Allowed | undefined;
  #following = false;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
  }

  get isLoggedIn(): boolean {
    return session.signedIn;
  }

  get place(): Place {
    const { latitude = 0, longitude = 0 } = this.currentPlace;
    return { latitude, longitude };
  }

  /** Reads the position, and again whenever the location service is switched on; a repeated call watches no second time. */
  async initCoord(): Promise<void> {
    if (!this.#following) permissions.watch('positionService', this.setCurrentUserLocation);
    this.#following = true;
    this.setCurrentUserLocation(await permissions.query('positionService'));
  }

  setCurrentUserLocation(service: Allowed): void {
    this.serviceStatus = service;
    if (service === 'denied') void showMessage(t('Activez la localisation de votre téléphone.'), 'warning');
    else this.getMyPosition().catch(error => console.warn(`The position is not known. ${String(error)}`));
  }

  /** Asks for the permission where needed; fails when the driver refuses it. */
  async getMyPosition(): Promise<void> {
    if (this.serviceStatus === 'denied') return;
    const { latitude, longitude } = await position.current();
    this.currentPlace = Lieu.fromJson({ nom: '', latitude, longitude });
  }
}

export const appProvider = new AppProvider();
