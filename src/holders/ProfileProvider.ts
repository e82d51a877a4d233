// What the phone keeps of the driver's profile, always as it was last stored.
import { makeAutoObservable } from 'mobx';
import { repository } from '../data/repository';
import { Latest } from '../flow/latest';
import { preferences } from '../phone/store';
import type { AutoMoto, Preferences, User } from '../records/account';
import { session } from '../services/session';

const followed = ['auto', 'preferences', 'currentAccount'];

interface Kept {
  currentAccount: string;
  preferences: Preferences | undefined;
  autoMoto: AutoMoto | undefined;
}

export class ProfileProvider implements Kept {
  currentAccount = '';
  preferences: Preferences | undefined;
  autoMoto: AutoMoto | undefined;
  readonly #reading = new Latest();
  #following = false;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
    session.whenEnding(() => {
      this.#reading.drop();
      this.take({ currentAccount: '', preferences: undefined, autoMoto: undefined });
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
      const [currentAccount, preferences, autoMoto] = await Promise.all([
        repository.getCurrentAccount(),
        repository.fetchUserPrefs(),
        repository.fetchUserAuto(),
      ]);
      return { currentAccount, preferences, autoMoto };
    };
    await this.#reading.take(read, this.take);
  }

  private take(kept: Kept): void {
    Object.assign(this, kept);
  }
}

export const profileProvider = new ProfileProvider();
