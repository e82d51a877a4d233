// What every history by day shares: the chosen day with its records, the week strip, and the wheels for days far away.
import { makeAutoObservable, observableRef } from 'mobx';
import type { ProcessState } from '../lib/kinds';
import { Stamp } from '../lib/stamp';
import { connectivity } from '../phone/connectivity';
import { pickDate } from './dialogs';
import { Latest } from './latest';
import type { Page } from './page';
import { HorizontalWeekCalendarState } from './week-calendar';

interface Options {
  /** The day shown first, if not today. */
  date?: Stamp | undefined;
  /** The first day that can be chosen. */
  earliest?: Stamp;
  /** Whether a day's records stay in view until those of the next one have come, or have failed to. */
  keeps?: boolean;
  /** Whether a day from the wheels that lies beyond the strip ends on the strip's first or last day. */
  isBounded?: boolean;
}

type Outcome<T> = { data: T } | { error: unknown };

export class HistoryByDay<T> {
  /** A day at midnight. */
  date: Stamp;
  data: T | undefined;
  isLoading = false;
  processState: ProcessState = 'NONE';
  readonly calendar: HorizontalWeekCalendarState;
  readonly #page: Page;
  readonly #ask: (day: string) => Promise<T>;
  readonly #keeps: boolean;
  readonly #isBounded: boolean;
  readonly #latest = new Latest();

  /** Asks for the first day at once; a day is given as "2026-03-01". */
  constructor(page: Page, ask: (day: string) => Promise<T>, options: Options = {}) {
    const { date = Stamp.local(), earliest = Stamp.of(2018, 9, 1), keeps = false, isBounded = false } = options;
    this.#page = page;
    this.#ask = ask;
    this.#keeps = keeps;
    this.#isBounded = isBounded;
    this.date = date.startOfDay();
    makeAutoObservable(this, { date: observableRef, data: observableRef, calendar: false }, { autoBind: true });
    this.calendar = new HorizontalWeekCalendarState(page, {
      selectedDate: this.date,
      minimumDate: earliest,
      maximumDate: Stamp.of(2060, 1, 31),
      onDateSelected: this.setDate,
      callback: this.turnTo,
    });
    page.untilClosed(connectivity.watch(this.tryAgain));
    void this.load();
  }

  /** The network is back, for want of which the day may not have come. */
  private tryAgain(online: boolean): void {
    if (online && this.processState === 'ERROR') void this.load();
  }

  setDate(date: Stamp): void {
    this.date = date.startOfDay();
    void this.load();
  }

  /** Asks for the chosen day, once more perhaps. */
  async load(): Promise<void> {
    this.processState = 'LOADING';
    if (!this.#keeps) this.data = undefined;
    await this.read(this.show);
  }
  /** Looks for what is new on a day that is in view: it stays as it is until then, and when the answer does not come. */
  async renew(): Promise<void> {
    if (this.processState !== 'SUCCESS') return;
    await this.read(outcome => this.show('data' in outcome ? outcome : { data: this.data as T }));
  }

  private async read(take: (outcome: Outcome<T>) => void): Promise<void> {
    this.isLoading = true;
    const outcome = () =>
      this.#ask(this.date.toDay()).then(
        data => ({ data }),
        (error: unknown) => {
          console.warn(`A day of a history was not loaded. ${String(error)}`);
          return { error };
        },
      );
    await this.#latest.take(outcome, take, this.#page.signal);
  }

  private show(outcome: Outcome<T>): void {
    this.isLoading = false;
    this.processState = 'data' in outcome ? 'SUCCESS' : 'ERROR';
    // Nothing of a former day may stand under this one.
    this.data = 'data' in outcome ? outcome.data : undefined;
  }

  private async turnTo(): Promise<Stamp | undefined> {
    const { year } = Stamp.local();
    const date = await pickDate(this.#page, {
      firstDate: Stamp.of(year - 100, 1, 1),
      initialDate: this.date,
      lastDate: Stamp.of(year + 61, 1, 1),
      history: true,
    });
    if (!date) return undefined;
    this.calendar.scrollToDate(date);
    // The strip stops at its ends; elsewhere the day is looked up all the same.
    return this.#isBounded || date.sameDay(this.date) ? undefined : date;
  }
}
