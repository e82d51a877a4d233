// The driver's tickets at the support, read when the page opens and whenever the driver asks.
import { repository } from '../../../data/repository';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import type { FeedBack } from '../../../records/ticket';
import { session } from '../../../services/session';

export class _FeedbacksState {
  readonly tickets: Reading<FeedBack[]>;

  constructor(page: Page) {
    this.tickets = new Reading(page, () => repository.getFeedback({ userId: session.user?.id ?? 0 }));
  }

  open = ({ id }: FeedBack): void => {
    if (id !== undefined) void nav.push('FeedbackDetails', { ticket: id });
  };
}
