// Where the phone is.
import { makeAutoObservable } from 'mobx';
import { showMessage } from '../flow/messages';
import type { Place } from '../lib/distance';
import { settings } from '../lib/settings';
import { t } from '../lib/translation';
import { isLocationOff, permissions } from '../phone/permissions';
import { position } from '../phone/position';

export class AppProvider {
  /** A place from the settings until the phone has told its position. */
  currentPlace: Place = settings.startPlace;
  #following = false;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
  }

  /** Reads the position, and again whenever the location service is switched on; a repeated call watches no second time. */
  async initCoord(): Promise<void> {
    if (!this.#following) permissions.watch('positionService', this.setCurrentUserLocation);
    this.#following = true;
    void this.setCurrentUserLocation();
  }

  private async setCurrentUserLocation(): Promise<void> {
    if (await isLocationOff()) return void showMessage(t('Activez la localisation de votre téléphone.'), 'warning');
    try {
      this.currentPlace = await position.current();
    } catch (error) {
      console.warn(`The position is not known. ${String(error)}`);
    }
  }
}

export const appProvider = new AppProvider();
