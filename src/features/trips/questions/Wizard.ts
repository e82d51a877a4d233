// Leads the driver through the questions about a carpool trip, one at a time.
import { makeAutoObservable, runInAction } from 'mobx';
import { act } from '../../../flow/act';
import { ErrorMessage } from '../../../flow/errors';
import { showMessage } from '../../../flow/messages';
import type { Page } from '../../../flow/page';
import { profileProvider } from '../../../holders/ProfileProvider';
import { CreateTravelProvider } from './CreateTravelProvider';
import { questionsOf } from './order';
import type { Question } from './order';

/** What every question is given. */
export interface QuestionProps {
  wizard: Wizard;
}

export class Wizard {
  readonly page: Page;
  trip: CreateTravelProvider;
  /** By its name: the answers may change the order while it is in front. */
  question: Question;
  /** Whether the driver has come to it by going back. */
  isBack = false;
  /** The driver goes back from the first question. */
  onLeave = () => {};
  /** What the way on hangs on: what was asked last by the question in front. */
  #awaited: string | undefined;

  constructor(page: Page, trip = new CreateTravelProvider()) {
    this.page = page;
    this.trip = trip;
    this.question = this.order[0]!;
    makeAutoObservable(this, { page: false, onLeave: false }, { autoBind: true });
    page.onBack = () => {
      const { isFirst } = this;
      if (isFirst) this.onLeave();
      else this.goToPrev();
      return !isFirst;
    };
  }

  /** With another trip in the place of this one. */
  begin(trip: CreateTravelProvider): void {
    this.trip = trip;
    this.open(this.order[0]!, false);
  }

  /** The answers so far decide what follows. */
  get order(): Question[] {
    return questionsOf(this.trip, profileProvider.preferences?.genre);
  }
  get isFirst(): boolean {
    return this.question === this.order[0];
  }

  goToNext(): void {
    this.move(1);
  }
  goToPrev(): void {
    this.move(-1);
  }
  private move(by: 1 | -1): void {
    const next = this.order[this.order.indexOf(this.question) + by];
    if (next) this.open(next, by < 0);
  }
  goBackTo(question: Question): void {
    this.open(question, true);
  }
  private open(question: Question, isBack: boolean): void {
    this.stopWaiting();
    this.isBack = isBack;
    this.question = question;
  }

  displaySnack(text: string): void {
    void showMessage(text, 'plain', 5);
  }

  /** The driver has hidden the wait dialog and answers anew: what was asked before is no longer what they see. */
  stopWaiting(): void {
    this.#awaited = undefined;
  }

  /**
   * Asks for what the way on hangs on, under the wait dialog. The answer is taken only while its question is in front and
   * untouched: the driver may have hidden the dialog and gone on, or back. `what` tells one from another, and so names all
   * that the answer depends on. `wait` is false where the driver sees no wait dialog.
   */
  async ask<T>(
    what: string,
    call: () => Promise<T>,
    take: (answer: T) => unknown,
    failed: (error: unknown) => unknown = ErrorMessage,
    wait?: false,
  ): Promise<void> {
    this.#awaited = what;
    const isAwaited = () => this.page.open && this.#awaited === what;
    const callAndTake = async () => {
      const answer = await call();
      if (isAwaited()) runInAction(() => take(answer));
    };
    await act(this.page, what, callAndTake, { wait, failed: error => isAwaited() && failed(error) });
  }
}
