// The part of the day in which a trip begins.
import type { Stamp } from './stamp';

export type DayPeriod = 'morning' | 'noon' | 'evening' | 'night';

/** By the hour as it is written, in whatever zone that is. */
export function getDayPeriod({ hour }: Stamp): DayPeriod {
  if (hour < 6 || hour >= 21) return 'night';
  return hour < 12 ? 'morning' : hour < 17 ? 'noon' : 'evening';
}
