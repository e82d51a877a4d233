// The two ways out of an account: the driver signs out of this phone, or has the platform delete the account.
import { makeAutoObservable } from 'mobx';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { session } from '../services/session';
import { act } from './act';
import { goToSignIn } from './home';
import type { Page } from './page';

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

/** Whether the platform knows nobody by this session any more. */
const isAccountGone = () =>
  repository.checkAccountValidate().then(
    () => false,
    (error: unknown) => error instanceof HttpFailure && (error.asksForSignIn || error.status === 404),
  );

/** What a page says of it, in its own words. */
interface Told {
  wait: () => string;
  succeeded: () => unknown;
  failed: (error: unknown) => unknown;
}

export class AccountDeletion {
  /** The driver is asked whether the account is really to go. */
  isAsking = false;
  /** A reply was lost: the account may have gone all the same. */
  #isUnsure = false;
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
    await act(this.#page, 'delete', this.deleteAtPlatform, {
      wait: this.#told.wait(),
      failed: this.#told.failed,
      succeeded: this.endSession,
    });
  }

  private async deleteAtPlatform(): Promise<void> {
    try {
      await repository.deleteUserAccount();
    } catch (error) {
      this.#isUnsure ||= error instanceof HttpFailure && error.isLost;
      if (!this.#isUnsure || !(await isAccountGone())) throw error;
    }
  }

  /** The session ends with its account, wherever the driver is by then. */
  private async endSession(): Promise<void> {
    void this.#told.succeeded();
    // Nobody can sign in with it any more, by fingerprint either.
    await repository.forgetSignIn();
    await session.end();
    goToSignIn();
  }
}
