// Signing up in three steps: a free phone number, a free e-mail address, then a password and the terms of use.
import { makeAutoObservable } from 'mobx';
import { ErrorUtils, failureText } from '../../flow/errors';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { Entry } from '../../flow/entry';
import { isSendingFrom, send } from '../../flow/errand';
import { keepTyped } from '../../flow/keep-typed';
import { messages, showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { PhoneEntry } from '../../flow/phone-entry';
import { EmailValidator } from '../../lib/email';
import { passwordRules } from '../../lib/password';
import { t } from '../../lib/translation';
import { signUp } from '../../services/errands/sign-in';
import { enterApp } from './enter-app';
import { NewPassword } from './NewPassword';
import { refuse } from '../../flow/refuse';

type Step = 1 | 2 | 3;

export class _SignupPageState {
  currentStep: Step = 1;
  readonly phone = new PhoneEntry();
  readonly name = new Entry();
  readonly firstname = new Entry();
  readonly email = new Entry();
  readonly password = new NewPassword(passwordRules);
  userAgreed = false;
  isReadingTerms = false;
  readonly #page: Page<'SignupPage'>;
  /** What was typed is no longer to be there again. */
  readonly #forget: () => void;

  constructor(page: Page<'SignupPage'>) {
    this.#page = page;
    makeAutoObservable(
      this,
      { phone: false, name: false, firstname: false, email: false, password: false },
      { autoBind: true },
    );
    // The back key leads from the last step to the first one, the button beside "Suivant" to the one before.
    page.onBack = () => {
      const isLeaving = this.currentStep === 1;
      // The next one to sign up on this phone may be somebody else.
      if (isLeaving && !isSendingFrom(page)) this.#forget();
      this.currentStep = 1;
      return !isLeaving;
    };
    void this.phone.followSim(page);
    const { phone, name, firstname, email } = this;
    this.#forget = keepTyped(page, 'sign-up', { phone, name, firstname, email });
  }

  goToPrevStep(): void {
    if (this.currentStep > 1) this.currentStep = (this.currentStep - 1) as Step;
  }

  async submitPhone(): Promise<void> {
    const { number, indicatif, prefixFault } = this.phone;
    if (!number.text) return refuse(number, t('Veuillez entrer votre numéro de téléphone'));
    if (prefixFault) return refuse(number, prefixFault);
    await this.claim(number, 2, () => repository.verifyUserExists({ phoneCode: indicatif, tel: number.text }), {
      wait: t('Vérification en cours...'),
      taken: t('Ce numéro de téléphone est déjà utilisé.'),
      failed: t('Une erreur est survenue lors de la vérification de votre numéro de téléphone.'),
    });
  }

  async submitInfo(): Promise<void> {
    const { name, firstname, email } = this;
    if (!name.text) return refuse(name, t('Veuillez entrer votre nom'));
    if (!firstname.text) return refuse(firstname, t('Veuillez entrer votre prénom'));
    if (!email.text) return refuse(email, t('Veuillez entrer votre email'));
    if (!EmailValidator.validate(email.text.trim())) {
      return refuse(email, t('Veuillez entrer une adresse email valide.'));
    }
    await this.claim(email, 3, () => repository.verifyEmailExists({ email: email.text }), {
      wait: t("Vérification de l'email en cours..."),
      taken: t('Cette adresse email est déjà utilisée.'),
      failed: t('Une erreur est survenue lors de la vérification de votre email.'),
    });
  }

  submitPassword(): void {
    const { entry, confirmation, isStrong, isConfirmed } = this.password;
    if (!entry.text) return refuse(entry, t('Veuillez entrer un mot de passe'));
    if (!isStrong) return refuse(entry, t('Le mot de passe ne respecte pas les critères requis'));
    if (!confirmation.text) return refuse(confirmation, t('Veuillez confirmer le mot de passe'));
    if (!isConfirmed) return refuse(confirmation, t('Les mots de passe ne sont pas identiques'));
    messages.clearError();
    this.isReadingTerms = true;
  }

  agree(isAgreed: boolean): void {
    this.userAgreed = isAgreed;
  }
  closeTerms(): void {
    this.isReadingTerms = false;
  }
  refuseTerms(): void {
    this.agree(false);
    this.closeTerms();
  }
  async acceptTerms(): Promise<void> {
    this.closeTerms();
    await this.register();
  }

  private async register(): Promise<void> {
    const form = {
      lastname: this.name.text.trim(),
      firstname: this.firstname.text.trim(),
      email: this.email.text.trim(),
      tel: this.phone.number.text,
      indicatifTel: this.phone.indicatif,
      password: this.password.text,
    };
    const { account } = this;
    await send(this.#page, signUp, form, {
      failed: error => showMessage(ErrorUtils.handleSigninError(error), 'error'),
      taken: this.#forget,
      succeeded: async user => {
        // Whoever only goes back to an earlier step has an account all the same, and comes in.
        if (!user || this.account !== account) {
          return void showMessage(t("{thing} : c'est fait.", { thing: signUp.thing(form) }), 'success', 5);
        }
        await enterApp(user, 'REGISTER');
      },
    });
  }

  /** Goes on with a number or an address once the platform knows nobody else by it. */
  private async claim(
    entry: Entry,
    next: Step,
    ask: () => Promise<{ exist: boolean }>,
    texts: { wait: string; taken: string; failed: string },
  ): Promise<void> {
    const stands = this.watchStep();
    // A corrected entry is another question, which does not wait for the answer to the old one.
    const found = await act(this.#page, this.entries, ask, {
      wait: texts.wait,
      failed: error => {
        console.warn(String(error));
        if (stands()) void showMessage(failureText(error, { otherwise: texts.failed }));
      },
    });
    if (!found || !stands()) return;
    if (found.answer.exist) refuse(entry, texts.taken);
    else this.currentStep = next;
  }

  /** What the platform knows an account by. */
  private get account(): string {
    return [this.phone.indicatif, this.phone.number.text, this.email.text].join('\n');
  }
  /** The step, and what the platform is asked about. */
  private get entries(): string {
    return `${this.currentStep}\n${this.account}`;
  }
  /** Tells later on whether the driver is still at this step with the same entries: only then does an answer count. */
  private watchStep(): () => boolean {
    const before = this.entries;
    return () => this.#page.open && this.entries === before;
  }
}
