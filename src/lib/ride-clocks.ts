// The clocks of a ride. Each counts on by the phone's clock, so that one that slept has missed nothing.
import type { Stamp } from './stamp';

const MINUTE = 60_000;

/**
 * A moment a whole number of seconds after the last one shown: a clock that takes its ticks from here neither skips nor
 * repeats a second when they come a little late, and jumps ahead after a long gap.
 */
export const nextSecond = (last: number, now: number): number => last + Math.round((now - last) / 1000) * 1000;

/** The milliseconds from the beginning of the minute in which something started; none before that minute is over. */
export function sinceMinute(start: Stamp, now: number): number {
  const minute = (at: number) => Math.floor(at / MINUTE) * MINUTE;
  const began = minute(start.instant);
  return minute(now) > began ? now - began : 0;
}

/** Shows `sinceMinute` up to now, or to another moment, and counts on from there: give it the moment of each tick. */
export function stopwatch(start: Stamp, now: number, until = now): (at: number) => number {
  const first = sinceMinute(start, until);
  // It has begun: the phone's clock is behind, until the platform or its driver puts it right. Two minutes may stay.
  const isBehind = start.instant - now > 2 * MINUTE;
  return at => {
    if (isBehind) return sinceMinute(start, Math.max(at, until));
    // Earlier than now, once the phone's clock was put back.
    return at < now ? sinceMinute(start, at) : first + at - now;
  };
}

/** The time that all pauses take together, each in whole seconds, and what they cost. */
export function totalOfPauses(pauses: readonly { start: Stamp; end: Stamp; montant: number }[]) {
  const total = { ms: 0, montant: 0 };
  for (const { start, end, montant } of pauses) {
    // The phone's clock may be behind that of the platform, which has written the start.
    total.ms += Math.max(0, Math.trunc((end.instant - start.instant) / 1000)) * 1000;
    total.montant += montant;
  }
  return total;
}
