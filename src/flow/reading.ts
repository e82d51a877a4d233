// Something that a page asks for again and again: only the newest request counts, and what stood there stays until it has ended.
import { makeAutoObservable, observableRef } from 'mobx';
import { connectivity } from '../phone/connectivity';
import { Latest } from './latest';
import type { Page } from './page';

export class Reading<T> {
  /** None before the first answer, and after a failure. */
  answer: T | undefined;
  hasFailed = false;
  /** A request is under way. */
  isAsking = false;
  readonly #page: Page;
  readonly #latest = new Latest();
  #call: (() => Promise<T>) | undefined;

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable(this, { answer: observableRef });
  }

  /** Neither an answer nor a failure yet. */
  get isComing(): boolean {
    return this.answer === undefined && !this.hasFailed;
  }

  /** Asks now, and when the network is back for want of which no answer may have come. */
  follow(call: () => Promise<T>): void {
    void this.load(call);
    const tryAgain = (online: boolean) => {
      if (online && !this.answer) void this.load(call);
    };
    this.#page.untilClosed(connectivity.watch(tryAgain));
  }
  async load(call: () => Promise<T>): Promise<void> {
    this.#call = call;
    this.isAsking = true;
    const ask = () =>
      call().then(
        answer => ({ answer, hasFailed: false }),
        (error: unknown) => {
          console.warn(`Something was not read. ${String(error)}`);
          return { answer: undefined, hasFailed: true };
        },
      );
    await this.#latest.take(ask, outcome => this.take(outcome), this.#page.signal);
  }
  /** Asks once more for what has failed. */
  async retry(): Promise<void> {
    if (this.hasFailed && this.#call) await this.load(this.#call);
  }
  private take(outcome: { answer: T | undefined; hasFailed: boolean }): void {
    Object.assign(this, outcome, { isAsking: false });
  }
}
