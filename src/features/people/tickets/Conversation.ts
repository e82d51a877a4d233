// The conversation about a ticket, read again each second until the support has settled the matter.
import { makeAutoObservable, observableStruct } from 'mobx';
import { repository } from '../../../data/repository';
import type { Page } from '../../../flow/page';
import { every } from '../../../flow/repeat';
import { visibility } from '../../../phone/visibility';
import type { FeedBack } from '../../../records/ticket';
import type { Answers } from './Answers';

const isSettled = ({ status }: FeedBack) => status === 'resolved' || status === 'closed';

export class Conversation {
  /** The ticket as last read: what comes again as it was is not drawn anew. */
  responseSub: FeedBack;
  readonly #page: Page;
  readonly #answers: Answers;

  constructor(page: Page, ticket: FeedBack, answers: Answers) {
    this.#page = page;
    this.#answers = answers;
    this.responseSub = ticket;
    makeAutoObservable(this, { responseSub: observableStruct }, { autoBind: true });
  }

  follow(): () => void {
    return every(this.#page, 1000, () => visibility.visible() && this.read(), { covered: false });
  }
  private async read(): Promise<void> {
    // The driver may still answer to a settled matter.
    if (isSettled(this.responseSub) && this.#answers.sent.length === 0) return;
    const { id = 0 } = this.responseSub;
    const answer = await repository.followFeedback({ ticketId: id }).catch(() => undefined);
    if (!answer) return;
    this.#answers.recognise(answer);
    this.responseSub = answer;
  }
}
