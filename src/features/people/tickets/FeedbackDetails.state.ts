// One ticket as it was when its page opened, and what the driver does about it: answers, or has it opened again.
import { repository } from '../../../data/repository';
import { isSending, send } from '../../../flow/errand';
import { saying } from '../../../flow/errors';
import { showMessage } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { t } from '../../../lib/translation';
import type { FeedBack } from '../../../records/ticket';
import { reopening } from '../../../services/errands/people';
import { Answers } from './Answers';

export class _FeedbackDetailsState {
  readonly ticket: Reading<FeedBack>;
  readonly answers: Answers;
  readonly #page: Page<'FeedbackDetails'>;

  constructor(page: Page<'FeedbackDetails'>) {
    this.#page = page;
    const { ticket: ticketId } = page.needs;
    this.answers = new Answers(page);
    this.ticket = new Reading(page, async () => {
      const ticket = await repository.getFeedbackDetails({ ticketId });
      this.answers.recognise(ticket);
      return ticket;
    });
  }

  /** From the tap on, until the page closes: it still shows how the ticket was. */
  get isReopening(): boolean {
    return isSending(reopening, this.id);
  }
  async reopen(): Promise<void> {
    await send(this.#page, reopening, this.id, {
      failed: saying(t('Erreur lors de la réouverture du ticket.')),
      succeeded: async () => {
        await showMessage(t('Le ticket a été réouvert avec succès.'), 'success');
        nav.close(this.#page);
      },
    });
  }
  private get id(): { ticketId: number } {
    return { ticketId: this.#page.needs.ticket };
  }
}
