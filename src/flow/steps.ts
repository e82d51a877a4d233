// What the driver does with a followed record, one step after the other: a ride is started, paused and ended.
import { makeAutoObservable, reaction, when } from 'mobx';
import { HttpFailure } from '../data/http';
import { act, isActing } from './act';
import type { RecordFollower } from './follow-record';
import type { Page } from './page';
import { after } from './repeat';

/** For how long the buttons wait at most for a record that shows the step, in milliseconds. */
const LONGEST = 10_000;

interface Step<T, A> {
  /** Tells it from those that may be under way beside it; without one there is a single step at a time. */
  name?: string;
  call: () => Promise<A>;
  /** Whether the record shows the step as done. */
  isDone: (record: T) => boolean;
  /** The answer is missing when the record was faster. */
  succeeded: (answer?: A) => unknown;
  failed: (error: unknown) => unknown;
  /** Whether the back key may hide the wait dialog. */
  closable?: boolean;
}

export class Steps<T extends object> {
  /** The platform has said yes, and the buttons still offer what is done. */
  isSettling = false;
  readonly #page: Page;
  readonly #follower: RecordFollower<T>;
  readonly #buttons: (record: T) => string;
  /** Whether the record tells what has become of the last step whose reply was lost. */
  #isKnown = () => true;

  /** `buttons` names those that the record offers. */
  constructor(page: Page, follower: RecordFollower<T>, buttons: (record: T) => string) {
    this.#page = page;
    this.#follower = follower;
    this.#buttons = buttons;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  /** From a tap until the record shows what it has done. */
  get isBusy(): boolean {
    return this.isSettling || isActing(this.#page, 'step');
  }
  private get buttons(): string {
    return this.#buttons(this.#follower.record);
  }

  /** Asks the platform for a step. It is done when the platform says so, or the record itself: an answer may hang. */
  async take<A>({ name = 'step', call, isDone, succeeded, failed, closable = false }: Step<T, A>): Promise<void> {
    const before = this.buttons;
    const send = async () => {
      const shown = when(() => isDone(this.#follower.record));
      const answer = await Promise.race([this.send(call, isDone), shown]).finally(shown.cancel);
      return answer || undefined;
    };
    const done = await act(this.#page, name, send, { closable, succeeded, failed });
    if (done && this.buttons === before) this.settle();
  }

  /**
   * A reply that is lost says nothing about the step: the record is asked. After a long wait it has been asked already, unless
   * the driver has left the page meanwhile.
   */
  private async send<A>(call: () => Promise<A>, isDone: (record: T) => boolean): Promise<A | undefined> {
    const isFound = async () => (await this.#follower.read()) && isDone(this.#follower.record);
    // Or a parent would hear twice that the driver is there.
    if (!this.#isKnown() && (await isFound())) return undefined;
    try {
      return await call();
    } catch (error) {
      if (!(error instanceof HttpFailure) || !error.isLost) throw error;
      this.#isKnown = this.#follower.sinceNow();
      if ((!error.isLate || !this.#page.open) && (await isFound())) return undefined;
      throw error;
    }
  }

  private settle(): void {
    this.setSettling(true);
    const end = () => {
      stopWatch();
      stopClock();
      this.setSettling(false);
    };
    const stopWatch = reaction(() => this.buttons, end, { signal: this.#page.signal });
    const stopClock = after(this.#page, LONGEST, end);
    void this.#follower.read();
  }
  private setSettling(isSettling: boolean): void {
    this.isSettling = isSettling;
  }
}
