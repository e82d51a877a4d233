// What the phone keeps of the driver's profile, always as it was last stored.
import { makeAutoObservable } from 'mobx';
import { repository } from '../data/repository';
import { Reading } from '../flow/reading';
import { preferences } from '../phone/store';
import type { AutoMoto, Permis, Preferences } from '../records/account';
import { session } from '../services/session';

const followed = ['auto', 'preferences', 'permis', 'currentAccount'];

async function readKept() {
  const [currentAccount, preferences, autoMoto, permis] = await Promise.all([
    repository.getCurrentAccount(),
    repository.fetchUserPrefs(),
    repository.fetchUserAuto(),
    repository.fetchPermisLocal(),
  ]);
  return { currentAccount, preferences, autoMoto, permis };
}

export class ProfileProvider {
  readonly #kept = new Reading(session, readKept);
  #following = false;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get currentAccount(): string {
    return this.#kept.answer?.currentAccount ?? '';
  }
  get preferences(): Preferences | undefined {
    return this.#kept.answer?.preferences;
  }
  get autoMoto(): AutoMoto | undefined {
    return this.#kept.answer?.autoMoto;
  }
  /** A car's, until that is known. */
  get vehicleClass(): string {
    return this.autoMoto?.type || 'BASIC';
  }
  get permis(): Permis | undefined {
    return this.#kept.answer?.permis;
  }

  /** Reads what is stored, and follows it from then on: nobody needs to ask for a refresh after a change. */
  async init(): Promise<void> {
    if (!this.#following) preferences.watch(key => void (followed.includes(key) && this.refresh()));
    this.#following = true;
    await this.refresh();
  }

  refresh(): Promise<void> {
    return this.#kept.renew();
  }
}

export const profileProvider = new ProfileProvider();
