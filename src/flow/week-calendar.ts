// The week strip of the pages that show one day at a time: the week in view, the chosen day, and the days that can be chosen.
import { makeAutoObservable, observableRef } from 'mobx';
import { Stamp } from '../lib/stamp';

interface Given {
  selectedDate: Stamp;
  minimumDate: Stamp;
  maximumDate: Stamp;
  onDateSelected: (date: Stamp) => void;
  /** The month was tapped; a date in the answer is chosen as if its day had been tapped. */
  callback?: () => Promise<Stamp | undefined> | void;
}

const day = 86_400_000;
/** Weeks are whole numbers, so that nothing needs to be listed in advance. The first of them began three days before 1970. */
const weekOf = (date: Stamp) => Math.floor((date.ms / day + 3) / 7);

export class HorizontalWeekCalendarState {
  week: number;
  selectedDay: Stamp;
  readonly #given: Given;

  constructor(given: Given) {
    this.#given = given;
    this.selectedDay = given.selectedDate;
    this.week = weekOf(given.selectedDate);
    makeAutoObservable(this, { selectedDay: observableRef, days: false }, { autoBind: true });
  }

  get opensMonth(): boolean {
    return this.#given.callback !== undefined;
  }
  days(week: number): Stamp[] {
    const monday = new Stamp((week * 7 - 3) * day);
    return [0, 1, 2, 3, 4, 5, 6].map(days => monday.addDays(days));
  }
  get monday(): Stamp {
    return this.days(this.week)[0]!;
  }
  /** Earlier weeks end with that of the minimum; later ones go on, with days that cannot be chosen. */
  get firstWeek(): number {
    return Math.min(this.week, weekOf(this.#given.minimumDate));
  }
  get isBackDisabled(): boolean {
    return this.monday.ms <= this.#given.minimumDate.ms;
  }
  get isNextDisabled(): boolean {
    return this.monday.addDays(6).ms >= this.#given.maximumDate.startOfDay().ms;
  }
  isEnabled(date: Stamp): boolean {
    return this.#given.minimumDate.ms - day < date.ms && date.ms < this.#given.maximumDate.ms + day;
  }

  /** Brings another week into view; the chosen day stays. */
  turn(week: number): void {
    this.week = week;
  }

  select(date: Stamp): void {
    this.selectedDay = date;
    this.#given.onDateSelected(date);
  }

  /** Chooses a date, or the bound that it lies beyond, and shows its week. */
  scrollToDate(date: Stamp): void {
    const { minimumDate, maximumDate } = this.#given;
    const target = date.ms < minimumDate.ms ? minimumDate : date.ms > maximumDate.ms ? maximumDate : date;
    this.week = weekOf(target);
    this.select(target);
  }

  async tapMonth(): Promise<void> {
    const date = await this.#given.callback?.();
    if (date) this.select(date);
  }
}
