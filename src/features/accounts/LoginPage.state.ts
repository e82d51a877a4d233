// Signing in: by phone number and password, and later on by the phone's own check of the driver.
import { makeAutoObservable } from 'mobx';
import { ErrorUtils } from '../../flow/errors';
import { signInClient } from '../../data/operations/sign-in';
import { remembered } from '../../data/store/remembered';
import { act } from '../../flow/act';
import { Entry } from '../../flow/entry';
import { showMessage } from '../../flow/messages';
import type { Tone } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { PhoneEntry } from '../../flow/phone-entry';
import type { TYPE_OF_START } from '../../lib/kinds';
import { t } from '../../lib/translation';
import { fingerprint } from '../../phone/fingerprint';
import { rememberedSignIn } from '../../services/remembered-sign-in';
import { enterApp } from './enter-app';
import { refuse } from '../../flow/refuse';

interface SignIn {
  username: string;
  indicatifTel: string;
  password: string;
}

export class _LoginPageState {
  readonly phone = new PhoneEntry();
  readonly password = new Entry();
  isRemembered = false;
  /** What the last request was made of. */
  private asked = '';
  readonly #page: Page<'LoginPage'>;

  constructor(page: Page<'LoginPage'>) {
    this.#page = page;
    makeAutoObservable(this, { phone: false, password: false }, { autoBind: true });
    void this.phone.followSim(page);
    void rememberedSignIn.exists().then(isRemembered => (this.isRemembered = isRemembered));
  }

  async signIn(): Promise<void> {
    const { phone, password } = this;
    const empty = [phone.number, password].find(entry => !entry.text.trim());
    if (empty) return refuse(empty, t('Veuillez remplir tous les champs.'), 'plain');
    if (phone.prefixFault) return refuse(phone.number, phone.prefixFault);
    if (password.text.length < 8) {
      return refuse(password, t('Le mot de passe doit contenir au minimum 8 caractères.'), 'plain');
    }
    const [tel, indicatif, secret] = [phone.number.text, phone.indicatif, password.text];
    await this.send({ username: tel.trim(), indicatifTel: indicatif, password: secret }, 'REGISTER', 'error', () =>
      rememberedSignIn.remember(tel, indicatif, secret),
    );
  }

  async authenticateByBio(): Promise<void> {
    if (!(await fingerprint.supported())) {
      void showMessage(t('Fonctionnalité non disponible sur votre téléphone'), 'error');
      return;
    }
    const recalled = await act(this.#page, 'fingerprint', rememberedSignIn.recall, {
      wait: false,
      failed: error => {
        console.warn('The phone cannot check the driver.', String(error));
        return showMessage(t('Une erreur est survenue. Veuillez réessayer !'), 'error');
      },
    });
    if (!recalled) return;
    if (!recalled.answer) {
      void showMessage(t("Échec de l'authentification !"), 'error');
      return;
    }
    const [tel, indicatifTel] = await Promise.all([remembered.getTel(), remembered.getCodeContry()]);
    await this.send({ username: tel.trim(), indicatifTel, password: recalled.answer }, 'CODEPARRAINAGE', 'plain');
  }

  private async send(body: SignIn, withCode: TYPE_OF_START, tone: Tone, remember?: () => Promise<void>) {
    // A corrected entry is another sign-in: it does not wait for the old one, whose answer no longer counts.
    const asked = JSON.stringify(body);
    this.asked = asked;
    const stands = () => this.#page.open && this.asked === asked;
    const signIn = async () => {
      const user = await signInClient.loginWithHeroku(body);
      if (!stands()) return;
      await remember?.().catch(error => console.warn('The sign-in is not remembered.', String(error)));
      await enterApp(user, withCode);
    };
    await act(this.#page, asked, signIn, {
      failed: error => stands() && showMessage(ErrorUtils.handleLoginError(error), tone),
    });
  }
}
