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

  /** What the driver has said and the platform has not told yet; a settled ticket is not read again to tell it. */
  get sent(): Answers['sent'] {
    return isSettled(this.responseSub) ? [] : this.#answers.sent;
  }

  /** The answer ends it. */
  follow(): () => void {
    const stop = every(
      this.#page,
      1000,
      async () => {
        if (visibility.visible() && (await this.read())) stop();
      },
      { covered: false },
    );
    return stop;
  }
  /** True once nothing more is to come. What first says so is still shown, with the last words of the support. */
  private async read(): Promise<boolean> {
    const { id = 0 } = this.responseSub;
    const answer = await repository.followFeedback({ ticketId: id }).catch(() => undefined);
    if (!answer) return false;
    this.#answers.recognise(answer);
    if (isSettled(this.responseSub)) return true;
    this.take(answer);
    return false;
  }
  private take(answer: FeedBack): void {
    this.responseSub = answer;
  }
}
