// What every history by day shares: the chosen day with its records, the week strip, and the wheels for days far away.
import { makeAutoObservable, observableRef } from 'mobx';
import { Stamp } from '../lib/stamp';
import { pickDate } from './dialogs';
import type { Page } from './page';
import { Reading } from './reading';
import { onReturn } from './repeat';
import { HorizontalWeekCalendarState } from './week-calendar';

interface Options {
  date?: Stamp | undefined;
  earliest?: Stamp;
  /** Whether a day's records stay in view until those of the next one have come, or have failed to. */
  keeps?: boolean;
  /** Whether a day from the wheels that lies beyond the strip ends on the strip's first or last day. */
  isBounded?: boolean;
  /** Whether the wheels begin with today, and only their buttons close them. */
  hasPlainWheels?: boolean;
  /** Whether the records stay as they are for a driver who comes back from a page above them. */
  rests?: boolean;
}

export class HistoryByDay<T> {
  date: Stamp;
  readonly reading: Reading<T>;
  readonly calendar: HorizontalWeekCalendarState;
  readonly #page: Page;
  readonly #options: Options;

  constructor(page: Page, ask: (day: string) => Promise<T>, options: Options = {}) {
    const { date = Stamp.local(), earliest = Stamp.of(2018, 9, 1) } = options;
    this.#page = page;
    this.#options = options;
    this.date = date.startOfDay();
    makeAutoObservable(this, { date: observableRef, reading: false, calendar: false }, { autoBind: true });
    this.reading = new Reading(page, () => ask(this.date.toDay()));
    this.calendar = new HorizontalWeekCalendarState({
      selectedDate: this.date,
      minimumDate: earliest,
      maximumDate: Stamp.of(2060, 1, 31),
      onDateSelected: this.setDate,
      callback: this.turnTo,
    });
    onReturn(page, (_, wasAway) => (options.rests && !wasAway) || this.reading.renew());
  }

  setDate(date: Stamp): void {
    this.date = date.startOfDay();
    void this.load();
  }
  /** Asks for the chosen day, once more perhaps. */
  async load(): Promise<void> {
    if (!this.#options.keeps) this.reading.forget();
    await this.reading.load();
  }

  private async turnTo(): Promise<Stamp | undefined> {
    const { year } = Stamp.local();
    const isPlain = this.#options.hasPlainWheels;
    const date = await pickDate(this.#page, {
      firstDate: Stamp.of(year - 100, 1, 1),
      initialDate: isPlain ? Stamp.local().startOfDay() : this.date,
      lastDate: Stamp.of(isPlain ? 2080 : year + 61, 1, 1),
      history: !isPlain,
    });
    // The chosen day is asked for anew.
    if (!date) return this.date;
    this.calendar.scrollToDate(date);
    // The strip stops at its ends; elsewhere the day is looked up all the same.
    return this.#options.isBounded || date.sameDay(this.date) ? undefined : date;
  }
}
