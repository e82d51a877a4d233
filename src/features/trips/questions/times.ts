// Days and hours of a trip, as the questions compare and write them.
import type { Time } from '../../../holders/CreateTravelProvider';
import { Stamp } from '../../../lib/stamp';
import { translation } from '../../../lib/translation';

/** "12 mars 2026" */
export const longDate = (date: Stamp): string => date.format(translation.locale, { dateStyle: 'long' });

/** "Lun 5 janvier 2026" */
export function fullDate(date: Stamp): string {
  const parts = { weekday: 'short', day: 'numeric', month: 'long', year: 'numeric' } as const;
  const written = date.format(translation.locale, parts).replaceAll('.', '');
  return written.slice(0, 1).toUpperCase() + written.slice(1);
}

/** 00:00 means that no hour was chosen. */
export const isOpen = ({ hour, minute }: Time): boolean => hour === 0 && minute === 0;
export const isSameTime = (one: Time, other: Time): boolean => one.hour === other.hour && one.minute === other.minute;

/** A day at an hour. */
export const at = (day: Stamp, { hour, minute }: Time): Stamp => Stamp.of(day.year, day.month, day.day, hour, minute);

/** An hour of a day that is over; the current minute still counts. */
export const hasPassed = (day: Stamp, time: Time, now: Stamp): boolean =>
  day.sameDay(now) && at(day, time).ms < at(now, now).ms;
