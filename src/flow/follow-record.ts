// Follows a ride for the page that shows it: reads it again and again, until it has come to its end.
import { makeAutoObservable, observable, observableStruct, when } from 'mobx';
import { HttpFailure } from '../data/http';
import { platformNow } from '../lib/platform-time';
import { nextSecond } from '../lib/ride-clocks';
import { clock } from '../phone/clock';
import { update } from '../phone/update';
import type { Page } from './page';
import { every } from './repeat';

/** Of any service. */
interface Ride {
  statut?: string;
}
/** From then on it stays as it is. */
export const isOver = ({ statut }: Ride) => statut === 'TERMINEE' || statut === 'ANNULEE';

interface Work {
  /** Each time before a record is read that was not over when it was last read. */
  tick?(): void;
  /** Once, one pace at most after the record was found to be over; from then on it is read no more. */
  end?(): void;
}

export class RecordFollower<T extends Ride> {
  /** As last read; what a reading leaves as it was does not count as changed, and is not drawn again. */
  readonly record: T;
  isRead = false;
  /** The moment that clocks of the record show, by the platform's time, in milliseconds since 1970: whole seconds apart. */
  second = platformNow(clock.now());
  readonly #page: Page;
  readonly #ask: () => Promise<T>;
  /** Readings are numbered: on a slow network an older one may answer last. */
  #asked = 0;
  private taken = 0;
  #underWay = 0;
  #hasFailed = false;
  /** Since when no reply has come. */
  private silentSince: number | undefined;

  constructor(page: Page, record: T, ask: () => Promise<T>) {
    this.#page = page;
    this.#ask = ask;
    // Its driver sees the price too before a new version of the app starts.
    page.untilClosed(update.hold());
    const fields = Object.fromEntries(Object.keys(record).map(field => [field, observableStruct]));
    this.record = observable<object>({ ...record }, fields) as T;
    makeAutoObservable(this, { record: false }, { autoBind: true });
  }

  /** Not for a short gap, as there are many on the move. */
  get isLineGone(): boolean {
    return this.silentSince !== undefined && this.second - this.silentSince >= 2000;
  }
  get isOver(): boolean {
    return isOver(this.record);
  }

  /** Begins to read, each second unless another pace is given. */
  follow({ tick, end }: Work = {}, pace = 1000): void {
    const stop = every(this.#page, pace, () => {
      if (this.isOver) {
        stop();
        end?.();
        return;
      }
      this.count();
      tick?.();
      // No more than one at a time, or a slow network would never get rid of them.
      if (this.#underWay === 0) void this.read();
    });
  }

  /** Reads the record now, and tells whether an answer has come. */
  async read(): Promise<boolean> {
    const number = ++this.#asked;
    this.#underWay++;
    try {
      this.apply(await this.#ask(), number);
      this.hear(true);
      this.#hasFailed = false;
      return true;
    } catch (error) {
      if (!this.#hasFailed) console.warn(`A record stays as it was last read. ${String(error)}`);
      this.#hasFailed = true;
      this.hear(!(error instanceof HttpFailure) || error.status !== undefined);
      return false;
    } finally {
      this.#underWay--;
    }
  }

  /** Settles once the record has been read anew, whatever the line does meanwhile, or nobody looks at it any more. */
  async renew(): Promise<void> {
    const asked = this.#asked;
    if (!(await this.read())) await when(() => this.taken > asked || !this.#page.open);
  }
  /** The record as an action has just brought it: readings that left before it no longer count. */
  put(record: T): void {
    this.apply(record, ++this.#asked);
  }

  private apply(record: T, number: number): void {
    if (number < this.taken || (this.isOver && !isOver(record))) return;
    this.taken = number;
    Object.assign(this.record, record);
    this.isRead = true;
  }
  private hear(isReply: boolean): void {
    this.silentSince = isReply ? undefined : (this.silentSince ?? this.second);
  }
  private count(): void {
    this.second = nextSecond(this.second, platformNow(clock.now()));
  }
}
