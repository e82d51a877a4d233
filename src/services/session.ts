// The one place that starts and ends a driver's session, and with it everything that belongs to the driver.
import { makeAutoObservable, observableRef } from 'mobx';
import { http, initHttpClient } from '../data/http';
import { remembered } from '../data/store/remembered';
import { preferences } from '../phone/store';
import type { User } from '../records/account';

class Session {
  user: User | undefined;
  /** Leads the driver out when a sign-out in another window, or the end of the account, has ended it; the app hands it over. */
  endedElsewhere: () => void = () => undefined;
  readonly #endings = new Set<(signedIn?: number) => unknown>();
  #ending = false;
  #life = new AbortController();

  constructor() {
    makeAutoObservable(this, { user: observableRef, endedElsewhere: false, signal: false }, { autoBind: true });
  }

  get signedIn(): boolean {
    return this.user !== undefined;
  }

  /** Aborted at the end of this session, or when one begins: an answer belongs to the session that asked. */
  get signal(): AbortSignal {
    return this.#life.signal;
  }

  /** Reads the stored session when the app starts, and follows it from then on; an unreadable one is no session. */
  async restore(): Promise<void> {
    initHttpClient('');
    preferences.watch(key => {
      if (key === 'user') void this.reread();
    });
    const user = await remembered.fetchUser();
    if (!user?.tokenSalt) return;
    initHttpClient(user.tokenSalt);
    this.setUser(user);
  }

  /** Signs the driver in: every later request carries the new token. */
  async start(user: User): Promise<void> {
    // Somebody else may have left something, also in a session that was refused or cannot be read any more.
    const before = (await remembered.fetchUser())?.id ?? (await remembered.whoseWordsWait());
    await (before === user.id ? this.close() : this.end());
    initHttpClient(user.tokenSalt);
    await remembered.saveUserData(user);
    await remembered.logUser();
    this.setUser(user);
  }

  /**
   * Registers what must stop or be emptied with the session; it may still use the driver's id and token. It is given the driver
   * who has signed in meanwhile in another window, if any.
   */
  whenEnding(run: (signedIn?: number) => unknown): void {
    this.#endings.add(run);
  }

  /** Signs the driver out: no query, no token and no data of theirs stay behind. */
  async end(): Promise<void> {
    await this.close();
    await remembered.logOutUser();
  }

  /** The platform has ended it: what its driver has written is there again when they sign in, and gone when somebody else does. */
  async lapse(): Promise<void> {
    const id = this.user?.id;
    if (id === undefined) return this.end();
    await this.close();
    await remembered.turnOutUser(id);
  }

  /** Whether a refused token is the one of the session that runs now, and goes on. */
  isCurrent(token: string | undefined): boolean {
    return this.signedIn && !this.#ending && token === http.token;
  }

  /** The stored record has changed: refreshed, edited, or removed by a sign-out in another window. */
  private async reread(): Promise<void> {
    const user = await remembered.fetchUser();
    if (!this.signedIn) return;
    if (user?.tokenSalt && user.id === this.user?.id) {
      initHttpClient(user.tokenSalt);
      this.setUser(user);
    } else {
      await this.close(user?.tokenSalt ? user.id : undefined);
      this.endedElsewhere();
    }
  }

  private async close(signedIn?: number): Promise<void> {
    this.#ending = true;
    // One that fails holds none of the others back.
    const results = await Promise.allSettled([...this.#endings].map(async run => run(signedIn)));
    for (const result of results) if (result.status === 'rejected') console.warn('Ending the session:', result.reason);
    initHttpClient('');
    this.setUser(undefined);
    this.#ending = false;
  }

  private setUser(user: User | undefined): void {
    if (user?.id !== this.user?.id) {
      this.#life.abort();
      this.#life = new AbortController();
    }
    this.user = user;
  }
}

export const session = new Session();
