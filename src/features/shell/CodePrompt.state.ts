// The referral code that a new member may enter.
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { Entry } from '../../flow/entry';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';

export class CodePrompt {
  readonly code = new Entry();
  /** Closes the prompt, with a code or without. */
  readonly close: () => void;
  private readonly page: Page;

  constructor(page: Page, close: () => void) {
    this.page = page;
    this.close = close;
  }

  /** Any failure leaves the prompt open for another try. */
  readonly confirm = async (): Promise<void> => {
    const send = () => repository.checkParrainCode({ code: this.code.text });
    const accepted = await act(this.page, 'referral code', send, {
      failed: () => showMessage(t('Code non valide'), 'error'),
    });
    if (accepted) this.close();
  };
}
