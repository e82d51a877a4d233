// One ticket as it was when its page opened, and what the driver does about it: answers, or has it opened again.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../../data/repository';
import { act } from '../../../flow/act';
import { saying } from '../../../flow/errors';
import { showMessageThen } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { t } from '../../../lib/translation';
import type { FeedBack } from '../../../records/ticket';
import { session } from '../../../services/session';

/** Answers that could not be sent, by ticket: the next opening has them in its field. */
const unsent = new Map<number, string>();
session.whenEnding(() => unsent.clear());

export class _FeedbackDetailsState {
  readonly ticket: Reading<FeedBack>;
  text: string;
  /** The ticket is open again; the page still shows how it was. */
  isReopened = false;
  readonly #page: Page<'FeedbackDetails'>;

  constructor(page: Page<'FeedbackDetails'>) {
    this.#page = page;
    const { ticket: ticketId } = page.needs;
    this.text = unsent.get(ticketId) ?? '';
    unsent.delete(ticketId);
    this.ticket = new Reading(page);
    this.ticket.follow(() => repository.getFeedbackDetails({ ticketId }));
    makeAutoObservable(this, { ticket: false }, { autoBind: true });
  }

  type(text: string): void {
    this.text = text;
  }
  /** The driver goes on writing meanwhile; the conversation shows it once the platform has it. */
  async send(): Promise<void> {
    const { text } = this;
    if (!text.trim()) return;
    this.text = '';
    try {
      await repository.sendResponseFeedback({ idTicket: this.#page.needs.ticket, response: text });
    } catch (error) {
      this.putBack(text);
      void saying(t("Erreur lors de l'envoi de la réponse."))(error);
    }
  }
  /** Before what was typed since. */
  private putBack(text: string): void {
    const before = (since: string) => [text, since].filter(Boolean).join(' ');
    const { ticket } = this.#page.needs;
    if (this.#page.open) this.text = before(this.text);
    else unsent.set(ticket, before(unsent.get(ticket) ?? ''));
  }

  async reopen(): Promise<void> {
    const { ticket: ticketId } = this.#page.needs;
    await act(this.#page, 'reopen', () => repository.reOpenFeedback({ ticketId }), {
      failed: saying(t('Erreur lors de la réouverture du ticket.')),
      succeeded: this.finish,
    });
  }
  private finish(): void {
    this.isReopened = true;
    showMessageThen(t('Le ticket a été réouvert avec succès.'), 'success', () => nav.close(this.#page));
  }
}
