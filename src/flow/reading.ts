// What a page, or the whole session, asks the platform for again and again. The newest answer counts, and what stood there
// stays until then. What was lost on the way is asked for again after a while, what was refused to a page only later, and both
// once the network is back.
import { makeAutoObservable, observableRef, reaction } from 'mobx';
import { HttpFailure } from '../data/http';
import { clock } from '../phone/clock';
import { connectivity } from '../phone/connectivity';
import { visibility } from '../phone/visibility';
import { RecordError } from '../records/codec';
import { session } from '../services/session';
import type { Page } from './page';
import { every } from './repeat';

export class Reading<T> {
  answer: T | undefined;
  isAsking = false;
  /** The newest question has brought nothing. */
  isOutdated = false;
  /** That was the platform's word, though perhaps none that can be read: it is not asked for again soon. */
  isRefused = false;
  private isHidden = false;
  readonly #owner: Page | typeof session;
  readonly #ask: () => Promise<T>;
  readonly #pause: number;
  #newest = 0;
  /** What stands there may be about something else than what is asked for now. */
  #isFormer = false;
  #stopWaiting = () => {};

  /**
   * A page asks at once. What the session owns is asked for by whoever needs it, and goes with the driver. The `pause` before
   * it asks again is in ms.
   */
  constructor(owner: Page | typeof session, ask: () => Promise<T>, pause = 30_000) {
    this.#owner = owner;
    this.#ask = ask;
    this.#pause = pause;
    makeAutoObservable(this, { answer: observableRef }, { autoBind: true });
    if (owner === session) {
      reaction(
        () => session.user?.id,
        () => this.settle(undefined),
      );
    } else {
      owner.signal.addEventListener('abort', () => this.#stopWaiting());
      void this.load();
    }
  }

  /** Something that turns belongs in its place. */
  get isComing(): boolean {
    return this.isHidden || (this.answer === undefined && (this.isAsking || !this.isOutdated));
  }
  /** There is nothing to show, because it could not be had. */
  get hasFailed(): boolean {
    return this.isOutdated && this.answer === undefined;
  }

  /** Asks for something else, perhaps: no older answer counts, and after a failure nothing former stands there. */
  load(): Promise<void> {
    this.#newest++;
    this.#isFormer = true;
    return this.read();
  }
  /** Looks for what is new: after a failure all stays as it was. */
  renew(): Promise<void> {
    return this.read();
  }
  /** The same, with something that turns in its place meanwhile. */
  reload(): Promise<void> {
    this.isHidden = true;
    return this.renew();
  }
  /** The driver has just changed it: what was asked for before no longer counts. */
  put(answer: T): void {
    this.#newest++;
    this.settle(answer);
  }
  forget(): void {
    this.#newest++;
    this.settle(undefined);
  }

  private async read(): Promise<void> {
    const { signal } = this.#owner;
    if (signal.aborted || (this.#owner === session && !session.signedIn)) return;
    this.#stopWaiting();
    this.isAsking = true;
    const number = ++this.#newest;
    const isNewest = () => number === this.#newest && !signal.aborted;
    try {
      const answer = await this.#ask();
      if (isNewest()) this.settle(answer);
    } catch (error) {
      console.warn(`Something is not up to date. ${String(error)}`);
      if (!isNewest()) return;
      // One that was asked before may still bring something.
      this.#newest--;
      const rest = this.#isFormer ? undefined : this.answer;
      const isWord =
        error instanceof HttpFailure ? !error.isLost || error.status === 429 : error instanceof RecordError;
      this.settle(rest, true, isWord);
      this.wait();
    }
  }
  private wait(): void {
    const owner = this.#owner;
    const stops = [connectivity.watch(online => void (online && this.renew()))];
    if (!this.isRefused) stops.push(clock.after(this.#pause, this.renew));
    // The platform would hardly say anything else at once, and each question costs data: only for a page that the driver sees.
    else if ('resting' in owner)
      stops.push(every(owner, 60_000, () => visibility.visible() && this.renew(), { covered: false }));
    this.#stopWaiting = () => stops.forEach(stop => stop());
  }
  private settle(answer: T | undefined, isOutdated = false, isRefused = false): void {
    this.#stopWaiting();
    this.#isFormer = false;
    Object.assign(this, { answer, isOutdated, isRefused, isAsking: false, isHidden: false });
  }
}
