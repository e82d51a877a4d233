// What the about page does: opens the platform's pages, and deletes the driver's account.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { goToSignIn } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { session } from '../../services/session';

export class _AboutPageState {
  /** The driver is asked whether the account is really to go. */
  isAsking = false;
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
    // Once the account is gone its session ends too, wherever the driver is by then.
    const remove = async () => {
      await repository.deleteUserAccount();
      void showMessage(t('Votre compte a été supprimé.'));
      // Nobody can sign in with it any more, by fingerprint either.
      await repository.forgetSignIn();
      await session.end();
      goToSignIn();
    };
    await act(this.#page, 'delete', remove, {
      wait: t('Suppression du compte en cours ...'),
      failed: error => {
        console.warn(String(error));
        return showMessage(t('Une erreur est survenue.'));
      },
    });
  }
}
