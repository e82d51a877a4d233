// The two ways out of an account: the driver signs out of this phone, or has the platform delete the account.
import { makeAutoObservable } from 'mobx';
import { repository } from '../data/repository';
import { deletion } from '../services/errands/sign-in';
import { session } from '../services/session';
import { send } from '../flow/errand';
import { goToSignIn } from '../flow/home';
import type { Page } from '../flow/page';

export class SignOut {
  isAsking = false;
  /** Whether the next sign-in may be by fingerprint. */
  isKept = false;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  ask(): void {
    this.isAsking = true;
    this.isKept = false;
  }
  close(): void {
    this.isAsking = false;
  }
  toggle(): void {
    this.isKept = !this.isKept;
  }
  async confirm(): Promise<void> {
    this.close();
    if (!this.isKept) await repository.forgetSignIn();
    await session.end();
    goToSignIn();
  }
}

/** What a page says of it, in its own words. */
interface Told {
  wait: () => string;
  succeeded: () => unknown;
  failed: (error: unknown) => unknown;
}

export class AccountDeletion {
  isAsking = false;
  readonly #page: Page;
  readonly #told: Told;

  constructor(page: Page, told: Told) {
    this.#page = page;
    this.#told = told;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  ask(): void {
    this.isAsking = true;
  }
  close(): void {
    this.isAsking = false;
  }
  async confirm(): Promise<void> {
    this.close();
    const { wait, succeeded, failed } = this.#told;
    await send(this.#page, deletion, undefined, { wait: wait(), failed, taken: succeeded });
  }
}
