// The way from the idle home screen to the support: a new ticket with a picture of the screen, or those written before.
import { makeAutoObservable } from 'mobx';
import { act, isActing } from '../../flow/act';
import { goHome } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { screenPicture } from '../../phone/screen-picture';

export class _FeedbackButtonState {
  isOpen = false;
  readonly #page: Page;

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  /** The picture is being taken, which keeps a slow phone busy for a while. */
  get isTaking(): boolean {
    return isActing(this.#page, 'picture');
  }

  toggle(): void {
    this.isOpen = !this.isOpen;
  }
  openTickets(): void {
    this.isOpen = false;
    void nav.push('Feedbacks', {}, 'instant');
  }

  async write(): Promise<void> {
    this.isOpen = false;
    // A wait dialog would be in the picture.
    const taken = await act(this.#page, 'picture', screenPicture.take, { wait: false });
    if (!taken || !nav.isOnTop(this.#page)) return;
    const isSent = await nav.push('SupportTicket', { picture: taken.answer });
    if (!isSent) return;
    await showMessage(t('Feedback envoyé avec succès !'), 'success');
    // What the driver has opened meanwhile stays.
    if (nav.isOnTop(this.#page) && this.#page.outermost.layers.length === 0) goHome();
  }
}
