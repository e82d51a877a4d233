// Days and hours of a trip, as the questions compare and write them.
import { platformNow } from '../../../lib/platform-time';
import { Stamp } from '../../../lib/stamp';
import { translation } from '../../../lib/translation';

/** A time of day, also that of a date. */
export interface Time {
  hour: number;
  minute: number;
}

/** "12 mars 2026" */
export const longDate = (date: Stamp): string => date.format(translation.locale, { dateStyle: 'long' });

/** "lun. 5 janvier", and with its year "lun. 5 janvier 2026": in this order in English, too. */
export const dayInWords = (date: Stamp, ...more: Intl.DateTimeFormatOptions[]): string =>
  [{ weekday: 'short' } as const, { day: 'numeric' } as const, { month: 'long' } as const, ...more]
    .map(part => date.format(translation.locale, part))
    .join(' ');

/** "Lun 5 janvier 2026" */
export function fullDate(date: Stamp): string {
  const written = dayInWords(date, { year: 'numeric' }).replaceAll('.', '');
  return written.slice(0, 1).toUpperCase() + written.slice(1);
}

/** 00:00 means that no hour was chosen. */
export const isOpen = ({ hour, minute }: Time): boolean => hour === 0 && minute === 0;
export const isSameTime = (one: Time, other: Time): boolean => one.hour === other.hour && one.minute === other.minute;

/** A day at an hour. */
export const at = (day: Stamp, { hour, minute }: Time): Stamp => Stamp.of(day.year, day.month, day.day, hour, minute);

/** From Monday to Sunday of this week. */
export function buildDaysList(): Stamp[] {
  const today = nowInBenin().startOfDay();
  return [1, 2, 3, 4, 5, 6, 7].map(weekday => today.addDays(weekday - today.weekday));
}

/** By the clocks of Benin, where every trip begins: a phone's own may be wrong, or near the border those of the country next door. */
export const nowInBenin = (): Stamp => new Stamp(platformNow() + 3_600_000);

/** An hour of a day that is over; the current minute still counts. */
export const hasPassed = (day: Stamp, time: Time, now: Stamp): boolean =>
  day.sameDay(now) && at(day, time).ms < at(now, now).ms;
