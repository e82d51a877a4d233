// The two steps of a password reset: the code that was sent, then the new password.
import { makeAutoObservable, observableRef } from 'mobx';
import { isResting, send } from '../../flow/errand';
import { goToSignIn } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { refuse } from '../../flow/refuse';
import { after } from '../../flow/repeat';
import { strictPasswordRules } from '../../lib/password';
import { t } from '../../lib/translation';
import { passwordReset } from '../../services/errands/sign-in';
import { forgetAwaitedCode } from './awaited-code';
import { _ModernVerificationStepState } from './ModernVerificationStep.state';
import { NewPassword } from './NewPassword';
import { tellFailure } from './recovery';

export class _ResetPasswordStepsPageState {
  step: _ModernVerificationStepState | NewPassword;
  isChanging = false;
  readonly #page: Page<'ResetPasswordStepsPage'>;

  constructor(page: Page<'ResetPasswordStepsPage'>) {
    this.#page = page;
    this.step = this.newVerification(page.needs.sentAt);
    page.untilClosed(forgetAwaitedCode);
    makeAutoObservable(this, { step: observableRef }, { autoBind: true });
    page.onBack = () => {
      if (!(this.step instanceof NewPassword) || this.isChanging) return false;
      this.goToPreviousStep();
      return true;
    };
  }

  goToPreviousStep(): void {
    if (this.isChanging) return;
    // The new password stands already.
    if (isResting(passwordReset, {})) goToSignIn();
    else if (this.step instanceof NewPassword) this.change(this.newVerification());
    else nav.close(this.#page);
  }

  async confirm(password: NewPassword): Promise<void> {
    const broken = password.rules.filter(rule => !password.keeps(rule));
    if (broken.length) {
      const isOnlyUnconfirmed = broken.length === 1 && !password.isConfirmed;
      const entry = isOnlyUnconfirmed ? password.confirmation : password.entry;
      return refuse(entry, t('Veuillez entrer un mot de passe valide'));
    }
    const { telephone, indicatif } = this.#page.needs;
    const given = { telephone, indicatif, newPassword: password.text };
    await send(this.#page, passwordReset, given, { failed: tellFailure(404), succeeded: this.finish });
  }
  private async finish(): Promise<void> {
    await showMessage(t('Mot de passe réinitialisé avec succès'));
    if (this.#page.open) goToSignIn();
  }

  private newVerification(sentAt?: number): _ModernVerificationStepState {
    const goOn = () => this.change(new NewPassword(strictPasswordRules));
    return new _ModernVerificationStepState(this.#page, goOn, sentAt);
  }
  private change(step: this['step']): void {
    this.step = step;
    this.isChanging = true;
    after(this.#page, 700, () => (this.isChanging = false));
  }
}
