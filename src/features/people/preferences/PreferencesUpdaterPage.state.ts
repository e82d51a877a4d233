// The questions on travel habits, one tap each; after the last one the platform is told all answers at once.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../../data/repository';
import { act, isActing, showActing } from '../../../flow/act';
import { atWork, saying } from '../../../flow/errors';
import { showMessageThen } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { userProvider } from '../../../holders/UserProvider';
import { t } from '../../../lib/translation';
import { steps } from '../../../lib/travel-preferences';

type Answers = Parameters<typeof repository.addUserPreferences>[0];

export class _PreferencesUpdaterPageState {
  currentPage = 0;
  /** The platform has the answers: nothing more is sent, and the page closes with its message. */
  isSaved = false;
  #answers: Partial<Answers> = {};
  readonly #page: Page<'PreferencesUpdaterPage'>;

  constructor(page: Page<'PreferencesUpdaterPage'>) {
    this.#page = page;
    // Whoever left while their answers are on the way would be asked all of them again.
    page.onBack = () => (this.isSaved || isActing(page)) && (this.leave(), true);
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get asked() {
    return steps[this.currentPage]!;
  }

  answer(answer: string): void {
    this.#answers = { ...this.#answers, [this.asked]: answer };
    if (this.currentPage < steps.length - 1) this.currentPage++;
    else if (!this.isSaved) void this.save();
  }

  leave(): void {
    if (!showActing(this.#page, 'save')) nav.close(this.#page, this.isSaved);
  }

  private async save(): Promise<void> {
    const saving = act(this.#page, 'save', this.send, {
      failed: atWork(saying(t('Une erreur est survenue lors de la mise à jour des préférences.'))),
      succeeded: this.finish,
    });
    // Whoever has asked for the answers goes on with them, also when a ride closes the page.
    this.#page.outcome = saving.then(() => this.isSaved);
    await saving;
  }
  private async send(): Promise<void> {
    const preferences = await repository.addUserPreferences(this.#answers as Answers);
    await repository.saveUserPrefs(preferences);
    userProvider.complete({ preference: true });
    await userProvider.checkAccountValidate();
  }
  private finish(): void {
    this.isSaved = true;
    void repository.setCurrentAccount();
    showMessageThen(t('Préférences mis à jour avec succès'), 'success', this.leave);
  }
}
