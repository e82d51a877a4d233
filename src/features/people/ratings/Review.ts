// One review that the driver writes: its stars and words until the platform has them, and whether it has them.
import { makeAutoObservable } from 'mobx';
import { HttpFailure } from '../../../data/http';
import { Entry } from '../../../flow/entry';
import { isSending, send } from '../../../flow/errand';
import { keepTyped } from '../../../flow/keep-typed';
import { showMessage } from '../../../flow/messages';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { t } from '../../../lib/translation';
import { keyOf } from '../../../services/errands/errands';
import { hasReview, review } from '../../../services/errands/people';
import type { Rated } from '../../../services/errands/people';

/** The only one of its page: what was only typed goes with a driver who leaves, and what has not arrived comes back. */
export function onlyReview(page: Page, rated: Rated): Review {
  const review = new Review(page, rated);
  page.onBack = () => {
    review.giveUp();
    return false;
  };
  return review;
}

export class Review {
  readonly comment = new Entry();
  readonly #stars = new Entry({ start: '0' });
  /** Anything once it has gone out, wherever it is by now: also from an earlier opening of the page. */
  readonly #sent = new Entry();
  readonly isGiven: Reading<boolean>;
  readonly #page: Page;
  readonly #rated: Rated;
  readonly #forget: () => void;

  constructor(page: Page, rated: Rated) {
    this.#page = page;
    this.#rated = rated;
    makeAutoObservable(this, { comment: false, isGiven: false }, { autoBind: true });
    this.#forget = keepTyped(page, keyOf(review, rated), {
      comment: this.comment,
      stars: this.#stars,
      sent: this.#sent,
    });
    this.isGiven = new Reading(page, this.ask);
  }

  get rating(): number {
    return Number(this.#stars.text);
  }
  rate(rating: number): void {
    this.#stars.type(String(rating));
    if (this.isGiven.hasFailed) this.check();
  }

  /** What was sent stays until the platform has it, or its driver deletes it. */
  giveUp(): void {
    if (this.#sent.text && this.comment.text) return;
    for (const entry of [this.comment, this.#sent]) entry.type('');
    this.#stars.type('0');
  }

  /** Nobody takes a review back. */
  check(): void {
    if (!this.isGiven.answer) void this.isGiven.load();
  }
  private async ask(): Promise<boolean> {
    const isGiven = await hasReview(this.#rated);
    // What is on its way tells its own end: without its words it would look corrected.
    if (isGiven && !this.isSending) this.finish();
    return isGiven;
  }
  /** Its words are of no more use on the phone. */
  private finish(): void {
    this.#forget();
    this.comment.type('');
  }

  get isSending(): boolean {
    return isSending(review, this.#rated);
  }
  /** Tells the driver what is missing; the comment comes first. */
  isComplete(): boolean {
    const missing = !this.comment.text
      ? t('Veuillez donner votre avis.')
      : this.rating === 0 && t('Veuillez attribuer une note.');
    if (missing) void showMessage(missing);
    return !missing;
  }
  async send(told: { failed(error: unknown): unknown; succeeded?(): void }): Promise<void> {
    const given = { ...this.#rated, avis: this.comment.text, rating: this.rating };
    this.#sent.type('yes');
    await send(this.#page, review, given, {
      ...told,
      taken: () => {
        this.finish();
        this.isGiven.put(true);
      },
      failed: error => {
        // What it has refused it may have already.
        if (error instanceof HttpFailure && error.status) this.check();
        void told.failed(error);
      },
    });
  }
}
