// The referral code that a new member may enter.
import { Entry } from '../../flow/entry';
import { send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { referral } from '../../services/errands/home';

export class CodePrompt {
  readonly code = new Entry();
  private isOver = false;
  private readonly page: Page;
  private readonly closed: () => void;

  constructor(page: Page, closed: () => void) {
    this.page = page;
    this.closed = closed;
  }

  readonly close = (): void => {
    this.isOver = true;
    this.closed();
  };

  /** Any failure leaves the prompt open for another try. */
  readonly confirm = async (): Promise<void> => {
    // A corrected code does not wait for the old one, whose refusal no longer counts.
    const given = { code: this.code.text };
    await send(this.page, referral, given, {
      failed: error => !this.isOver && this.code.text === given.code && saying(t('Code non valide'))(error),
      // Also when a ride has closed the page meanwhile: the next one would ask for the same code, and it would be refused.
      taken: () => this.isOver || this.close(),
    });
  };
}
