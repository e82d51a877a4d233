// The questions on travel habits, one tap each; after the last one the platform is told all answers at once.
import { makeAutoObservable, when } from 'mobx';
import { repository } from '../../../data/repository';
import { isSending, send } from '../../../flow/errand';
import { orSignInAgain, sayingPlainly } from '../../../flow/errors';
import { showMessage } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { userProvider } from '../../../holders/UserProvider';
import { t } from '../../../lib/translation';
import { steps } from '../../../lib/travel-preferences';
import { habits } from '../../../services/errands/people';

type Answers = Parameters<typeof repository.addUserPreferences>[0];

export class _PreferencesUpdaterPageState {
  currentPage = 0;
  isSaved = false;
  #answers: Partial<Answers> = {};
  readonly #page: Page<'PreferencesUpdaterPage'>;

  constructor(page: Page<'PreferencesUpdaterPage'>) {
    this.#page = page;
    page.onBack = () => this.isSaved && (this.leave(), true);
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get asked() {
    return steps[this.currentPage]!;
  }

  answer(answer: string): void {
    this.#answers = { ...this.#answers, [this.asked]: answer };
    if (this.currentPage < steps.length - 1) this.currentPage++;
    else void this.save();
  }

  leave(): void {
    nav.close(this.#page, this.isSaved);
  }

  private async save(): Promise<void> {
    const saving = send(this.#page, habits, this.#answers as Answers, {
      // Whoever left while their answers are on the way would be asked all of them again.
      closable: false,
      failed: orSignInAgain(sayingPlainly(t('Une erreur est survenue lors de la mise à jour des préférences.'))),
      taken: async preferences => {
        this.isSaved = true;
        userProvider.complete({ preference: true });
        if (preferences) await repository.saveUserPrefs(preferences);
        await repository.setCurrentAccount();
        await userProvider.checkAccountValidate();
      },
      succeeded: async () => {
        await showMessage(t('Préférences mis à jour avec succès'));
        this.leave();
      },
    });
    // Whoever has asked for the answers goes on with them, also when a ride closes the page.
    this.#page.outcome = when(() => this.isSaved || !isSending(habits, {})).then(() => this.isSaved);
    await saving;
  }
}
