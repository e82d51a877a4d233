// Asks for the code that proves whose account a forgotten password belongs to.
import { makeAutoObservable } from 'mobx';
import { send } from '../../flow/errand';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { PhoneEntry } from '../../flow/phone-entry';
import { t } from '../../lib/translation';
import { code } from '../../services/errands/sign-in';
import { modeOnWire, tellFailure } from './recovery';
import type { RecoveryMode } from './recovery';
import { refuse } from '../../flow/refuse';

export class _ForgotPasswordPageState {
  readonly phone = new PhoneEntry();
  isChoosing = false;
  readonly #page: Page<'ForgotPasswordPage'>;

  constructor(page: Page<'ForgotPasswordPage'>) {
    this.#page = page;
    makeAutoObservable(this, { phone: false }, { autoBind: true });
    void this.phone.followSim(page);
  }

  chooseMode(): void {
    const { number, prefixFault } = this.phone;
    if (!number.text) return refuse(number, t('Veuillez saisir votre numéro'));
    if (prefixFault) return refuse(number, prefixFault);
    messages.clearError();
    this.isChoosing = true;
  }
  closeSheet(): void {
    this.isChoosing = false;
  }

  async requestCode(mode: RecoveryMode): Promise<void> {
    this.closeSheet();
    const { phone } = this;
    const account = { telephone: phone.number.text.trim(), indicatif: phone.indicatif };
    const number = () => phone.indicatif + phone.number.text;
    const asked = number();
    const given = { ...account, mode: modeOnWire[mode] };
    await send(this.#page, code, given, {
      failed: tellFailure(400, 404, 429),
      succeeded: () => {
        // A driver who has corrected the number meanwhile waits for another code.
        if (number() === asked) void nav.push('ResetPasswordStepsPage', { mode, ...account }, 'slide');
      },
    });
  }
}
