// One review that the driver writes: its stars and words until the platform has them, and whether it has them.
import { makeAutoObservable } from 'mobx';
import { HttpFailure } from '../../../data/http';
import { act, showActing } from '../../../flow/act';
import { Entry } from '../../../flow/entry';
import { showMessage } from '../../../flow/messages';
import { Once } from '../../../flow/once';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { t } from '../../../lib/translation';
import { session } from '../../../services/session';

interface About {
  /** Tells it from every other one. */
  key: string;
  /** Whether the platform has it. */
  check(): Promise<boolean>;
  post(written: { avis: string; rating: number }): Promise<void>;
}

/** What could not be sent is there again at the next opening. */
let unsent = new Map<string, { text: string; rating: number }>();
// What fails only after its driver has signed out is nobody else's.
session.whenEnding(() => (unsent = new Map()));

export class Review {
  rating = 0;
  readonly comment = new Entry();
  readonly isGiven: Reading<boolean>;
  readonly #page: Page;
  readonly #about: About;
  /** Nobody writes it a second time because only the reply was lost. */
  readonly #once = new Once(async () => (await this.#about.check()) || undefined);
  readonly #unsent = unsent;
  #isSent = false;

  constructor(page: Page, about: About) {
    this.#page = page;
    this.#about = about;
    this.isGiven = new Reading(page);
    makeAutoObservable(this, { comment: false, isGiven: false }, { autoBind: true });
    this.begin();
    this.isGiven.follow(this.ask);
  }

  /** Empty, or as it was when it could not be sent. */
  begin(): void {
    const { text, rating } = this.#unsent.get(this.#about.key) ?? { text: '', rating: 0 };
    this.comment.type(text);
    this.rating = rating;
  }
  rate(rating: number): void {
    this.rating = rating;
    if (this.isGiven.hasFailed) this.check();
  }

  check(): void {
    void this.isGiven.load(this.ask);
  }
  private async ask(): Promise<boolean> {
    try {
      return await this.#about.check();
    } catch (error) {
      if (this.#isSent) return true;
      throw error;
    }
  }

  /** Brings back the wait dialog of a review that is on its way; false when there is none. */
  showSending(): boolean {
    return showActing(this.#page, this.#about.key);
  }
  /** Tells the driver what is missing; the comment comes first. */
  isComplete(): boolean {
    const missing = !this.comment.text
      ? t('Veuillez donner votre avis.')
      : this.rating === 0 && t('Veuillez attribuer une note.');
    if (missing) void showMessage(missing);
    return !missing;
  }
  /** The driver hears of a failure also when they have left the page. */
  async send({ failed, succeeded }: { failed(error: unknown): unknown; succeeded?(): void }): Promise<void> {
    const { key } = this.#about;
    const { rating, comment } = this;
    const { text } = comment;
    await act(this.#page, key, () => this.#once.send(() => this.#about.post({ avis: text, rating })), {
      failed: error => {
        this.#unsent.set(key, { text, rating });
        // What it has refused it may have already.
        if (error instanceof HttpFailure && error.status) this.check();
        void failed(error);
      },
      succeeded: () => {
        this.#unsent.delete(key);
        this.#isSent = true;
        // At once: on a slow line the driver would write it again while the platform is asked.
        void this.isGiven.load(() => Promise.resolve(true)).then(this.check);
        comment.type('');
        succeeded?.();
      },
    });
  }
}
