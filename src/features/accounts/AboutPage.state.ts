// What the about page does: opens the platform's pages, and deletes the driver's account.
import { makeAutoObservable } from 'mobx';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { failureText } from '../../flow/errors';
import { goToSignIn } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { session } from '../../services/session';

/** Whether the platform knows nobody by this session any more. */
const isAccountGone = () =>
  repository.checkAccountValidate().then(
    () => false,
    (error: unknown) => error instanceof HttpFailure && (error.asksForSignIn || error.status === 404),
  );

export class _AboutPageState {
  /** The driver is asked whether the account is really to go. */
  isAsking = false;
  /** A reply was lost: the account may have gone all the same. */
  #isUnsure = false;
  readonly #page: Page<'AboutPage'>;

  constructor(page: Page<'AboutPage'>) {
    this.#page = page;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  askToDelete(): void {
    this.isAsking = true;
  }
  closeQuestion(): void {
    this.isAsking = false;
  }

  async deleteAccount(): Promise<void> {
    this.closeQuestion();
    await act(this.#page, 'delete', this.deleteAtPlatform, {
      wait: t('Suppression du compte en cours ...'),
      failed: error => {
        console.warn(String(error));
        return showMessage(failureText(error, {}));
      },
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
    void showMessage(t('Votre compte a été supprimé.'));
    // Nobody can sign in with it any more, by fingerprint either.
    await repository.forgetSignIn();
    await session.end();
    goToSignIn();
  }
}
