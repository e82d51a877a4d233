// The date under three turning wheels.
import { makeAutoObservable, observableRef } from 'mobx';
import { twoDigits } from '../../lib/formats';
import { Stamp } from '../../lib/stamp';

export class _CustomDatePickerState {
  selectedDate: Stamp;
  /** Where the wheels stand; the chosen date may have rolled on from there. */
  day: number;
  month: number;
  year: number;
  readonly years: readonly string[];
  private readonly firstYear: number;
  private readonly keepsMonth: boolean;

  constructor(firstDate: Stamp, initialDate: Stamp, lastDate: Stamp, keepsMonth = false) {
    this.keepsMonth = keepsMonth;
    this.firstYear = firstDate.year;
    this.years = Array.from({ length: lastDate.year - firstDate.year + 1 }, (_, index) => `${firstDate.year + index}`);
    this.selectedDate = initialDate;
    this.day = initialDate.day - 1;
    this.month = initialDate.month - 1;
    this.year = Math.min(this.years.length - 1, Math.max(0, this.selectedYear));
    makeAutoObservable(this, { selectedDate: observableRef, years: false }, { autoBind: true });
  }

  get selectedYear(): number {
    return this.selectedDate.year - this.firstYear;
  }
  get days(): readonly string[] {
    const { year, month } = this.selectedDate;
    return Array.from({ length: daysIn(year, month) }, (_, index) => twoDigits(index + 1));
  }

  turnDay(index: number): void {
    this.day = index;
    this.selectedDate = Stamp.of(this.selectedDate.year, this.selectedDate.month, index + 1);
  }

  /** A day that the month does not have becomes its last one. */
  turnMonth(index: number): void {
    const { year, day } = this.selectedDate;
    this.month = index;
    this.selectedDate = Stamp.of(year, index + 1, Math.min(day, daysIn(year, index + 1)));
    this.day = this.selectedDate.day - 1;
  }

  /** 29 February becomes 1 March in a year without it, or 28 February where the month is kept. */
  turnYear(index: number): void {
    const { month, day } = this.selectedDate;
    const year = this.firstYear + index;
    this.year = index;
    if (this.keepsMonth) this.day = Math.min(day, daysIn(year, month)) - 1;
    this.selectedDate = Stamp.of(year, month, this.keepsMonth ? this.day + 1 : day);
  }
}

const daysIn = (year: number, month: number) => Stamp.of(year, month + 1, 0).day;
