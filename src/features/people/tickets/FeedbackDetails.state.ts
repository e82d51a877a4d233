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
import { answersTo } from './Answers';
import type { Answers } from './Answers';

export class _FeedbackDetailsState {
  readonly ticket: Reading<FeedBack>;
  readonly answers: Answers;
  /** The ticket is open again; the page still shows how it was. */
  isReopened = false;
  readonly #page: Page<'FeedbackDetails'>;

  constructor(page: Page<'FeedbackDetails'>) {
    this.#page = page;
    const { ticket: ticketId } = page.needs;
    this.answers = answersTo(ticketId);
    page.untilClosed(this.answers.leave);
    this.ticket = new Reading(page);
    this.ticket.follow(async () => {
      const ticket = await repository.getFeedbackDetails({ ticketId });
      this.answers.recognise(ticket);
      return ticket;
    });
    makeAutoObservable(this, { ticket: false, answers: false }, { autoBind: true });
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
