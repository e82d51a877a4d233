// One review that the driver writes: its stars and words until the platform has them, and whether it has them.
import { makeAutoObservable } from 'mobx';
import { HttpFailure } from '../../../data/http';
import { act, showActing } from '../../../flow/act';
import { Entry } from '../../../flow/entry';
import { keepTyped } from '../../../flow/keep-typed';
import { showMessage } from '../../../flow/messages';
import { Once } from '../../../flow/once';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { t } from '../../../lib/translation';

interface About {
  /** Tells it from every other one. */
  key: string;
  /** Whether the platform has it. */
  check(): Promise<boolean>;
  post(written: { avis: string; rating: number }): Promise<void>;
}

export class Review {
  readonly comment = new Entry();
  readonly #stars = new Entry({ start: '0' });
  readonly isGiven: Reading<boolean>;
  readonly #page: Page;
  readonly #about: About;
  /** Nobody writes it a second time because only the reply was lost. */
  readonly #once = new Once(async () => (await this.#about.check()) || undefined);
  readonly #forget: () => void;
  #isSent = false;

  constructor(page: Page, about: About) {
    this.#page = page;
    this.#about = about;
    this.isGiven = new Reading(page);
    makeAutoObservable(this, { comment: false, isGiven: false }, { autoBind: true });
    this.#forget = keepTyped(page, `review ${about.key}`, { comment: this.comment, stars: this.#stars });
    this.isGiven.follow(this.ask);
  }

  get rating(): number {
    return Number(this.#stars.text);
  }
  rate(rating: number): void {
    this.#stars.type(String(rating));
    if (this.isGiven.hasFailed) this.check();
  }

  /** The driver would rather not write it. */
  giveUp(): void {
    this.comment.type('');
    this.#stars.type('0');
  }

  check(): void {
    void this.isGiven.load(this.ask);
  }
  private async ask(): Promise<boolean> {
    try {
      const isGiven = await this.#about.check();
      if (isGiven) this.finish();
      return isGiven;
    } catch (error) {
      if (this.#isSent) return true;
      throw error;
    }
  }

  /** Its words are of no more use on the phone. */
  private finish(): void {
    this.#forget();
    this.comment.type('');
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
    const { rating } = this;
    const { text } = this.comment;
    await act(this.#page, key, () => this.#once.send(() => this.#about.post({ avis: text, rating })), {
      failed: error => {
        // What it has refused it may have already.
        if (error instanceof HttpFailure && error.status) this.check();
        void failed(error);
      },
      succeeded: () => {
        this.#isSent = true;
        this.finish();
        // At once: on a slow line the driver would write it again while the platform is asked.
        void this.isGiven.load(() => Promise.resolve(true)).then(this.check);
        succeeded?.();
      },
    });
  }
}
