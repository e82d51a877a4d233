// What the phone keeps of the driver's profile, always as it was last stored.
import { makeAutoObservable } from 'mobx';
import { repository } from '../data/repository';
import { Latest } from '../flow/latest';
import { preferences } from '../phone/store';
import type { AutoMoto, Permis, Preferences, User } from '../records/account';
import { session } from '../services/session';

const followed = ['auto', 'preferences', 'permis', 'currentAccount'];

interface Kept {
  currentAccount: string;
  preferences: Preferences | undefined;
  autoMoto: AutoMoto | undefined;
  /** Driving licence and insurance. */
  permis: Permis | undefined;
}

export class ProfileProvider implements Kept {
  currentAccount = '';
  preferences: Preferences | undefined;
  autoMoto: AutoMoto | undefined;
  permis: Permis | undefined;
  readonly #reading = new Latest();
  #following = false;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
    session.whenEnding(() => {
      this.#reading.drop();
      this.take({ currentAccount: '', preferences: undefined, autoMoto: undefined, permis: undefined });
    });
  }

  get user(): User | undefined {
    return session.user;
  }

  /** Reads what is stored, and follows it from then on: nobody needs to ask for a refresh after a change. */
  async init(): Promise<void> {
    if (!this.#following) preferences.watch(key => void (followed.includes(key) && this.refresh()));
    this.#following = true;
    await this.refresh();
  }

  async refresh(): Promise<void> {
    const read = async (): Promise<Kept> => {
      const [currentAccount, preferences, autoMoto, permis] = await Promise.all([
        repository.getCurrentAccount(),
        repository.fetchUserPrefs(),
        repository.fetchUserAuto(),
        repository.fetchPermisLocal(),
      ]);
      return { currentAccount, preferences, autoMoto, permis };
    };
    await this.#reading.take(read, this.take);
  }

  private take(kept: Kept): void {
    Object.assign(this, kept);
  }
}

export const profileProvider = new ProfileProvider();
