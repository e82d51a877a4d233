// Leads the driver through the questions about a carpool trip, one at a time.
import { makeAutoObservable, runInAction } from 'mobx';
import { act } from '../../../flow/act';
import { ErrorMessage } from '../../../flow/errors';
import { showMessage } from '../../../flow/messages';
import type { Page } from '../../../flow/page';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import type { Question } from './order';
import { TripDraft } from './TripDraft';

interface Ways {
  /** The questions as the answers so far make them follow each other. */
  order: () => Question[];
  /** The driver goes on to a further question. */
  onNext?: () => void;
  /** Whether the way on from the second place is closed until there are roads to choose from. */
  needsRoads?: boolean;
  /** Whether the vehicle must have all seats that the driver offers, or any at all. */
  needsAllSeats?: boolean;
  /** The driver leaves by the first question. */
  onLeave?: () => void;
}

/** What every question is given. */
export interface QuestionProps {
  wizard: Wizard;
}

export class Wizard {
  readonly page: Page;
  readonly trip = new TripDraft();
  /** By its name: the answers may change the order while it is in front. */
  question: Question;
  /** Whether the driver has come to it by going back. */
  isBack = false;
  readonly #ways: Ways;
  /** What the way on hangs on: what was asked last by the question in front. */
  #awaited: string | undefined;

  constructor(page: Page, ways: Ways) {
    this.page = page;
    this.#ways = ways;
    this.question = this.order[0]!;
    makeAutoObservable(this, { page: false, trip: false }, { autoBind: true });
    createTravelProvider.setCurrentPage(0);
    page.onBack = () => {
      if (this.isFirst) {
        ways.onLeave?.();
        return false;
      }
      this.goToPrev();
      return true;
    };
  }

  get order(): Question[] {
    return this.#ways.order();
  }
  get needsRoads(): boolean {
    return this.#ways.needsRoads ?? false;
  }
  /** How many seats the vehicle must have. */
  get leastSeats(): number {
    return (this.#ways.needsAllSeats && this.trip.travel.nombrePlace) || 1;
  }
  get isFirst(): boolean {
    return this.question === this.order[0];
  }

  goToNext(): void {
    this.move(1);
    this.#ways.onNext?.();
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
    createTravelProvider.setCurrentPage(this.order.indexOf(question));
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
   * that the answer depends on.
   */
  async ask<T>(
    what: string,
    call: () => Promise<T>,
    take: (answer: T) => unknown,
    failed: (error: unknown) => unknown = ErrorMessage,
  ): Promise<void> {
    this.#awaited = what;
    const isAwaited = () => this.page.open && this.#awaited === what;
    const callAndTake = async () => {
      const answer = await call();
      if (isAwaited()) runInAction(() => take(answer));
    };
    await act(this.page, what, callAndTake, { failed: error => isAwaited() && failed(error) });
  }
}
