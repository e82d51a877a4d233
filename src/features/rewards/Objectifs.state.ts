// The bonus objectives of a chosen day, and how far the driver is today.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../data/repository';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import { HorizontalWeekCalendarState } from '../../flow/week-calendar';
import { userProvider } from '../../holders/UserProvider';
import { Stamp } from '../../lib/stamp';
import type { ObjectifResponse } from '../../records/statistics';

/** The objectives of one day, with the day itself: a former one stays in view until the next has come. */
interface Day {
  date: Stamp;
  objectives: ObjectifResponse;
}

export class _ObjectifsState {
  readonly day: Reading<Day>;
  readonly calendar: HorizontalWeekCalendarState;
  /** How often a day was chosen. */
  choices = 0;

  constructor(page: Page) {
    makeAutoObservable(this, { day: false, calendar: false }, { autoBind: true });
    const today = Stamp.local();
    this.calendar = new HorizontalWeekCalendarState({
      selectedDate: today,
      minimumDate: Stamp.of(2024, 1, 1),
      maximumDate: Stamp.of(2050, 1, 1),
      onDateSelected: this.choose,
    });
    this.day = new Reading(page, async () => {
      const { selectedDay: date } = this.calendar;
      return { date, objectives: await repository.getObjectifDay({ date: date.toDay() }) };
    });
  }

  /** The rides of today, whichever day is chosen. */
  get rides(): number {
    return userProvider.statisticsDay?.nbreTotal ?? 0;
  }

  private choose(): void {
    this.choices++;
    void this.day.load();
  }
}
