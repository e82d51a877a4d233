import { expect, test } from 'vitest';
import { formatDuration } from './formats';
import { hearPlatform, platformNow } from './platform-time';
import { nextSecond, sinceMinute, stopwatch, totalOfPauses } from './ride-clocks';
import { Stamp } from './stamp';

const at = (time: string) => Stamp.parse(`2026-03-11T${time}`)!;

test.each([
  ['from the beginning of its minute', '10:05:40', '10:07:10', 130],
  ['not at all in its first minute', '10:05:01', '10:05:59', 0],
  ['the same in universal time', '09:05:40Z', '10:07:10', 130],
])('a waiting counts %s', (_, start, now, seconds) => {
  expect(sinceMinute(at(start), at(now).instant)).toBe(seconds * 1000);
});

test('a clock goes on by whole seconds, however late its ticks, and catches up after a sleep', () => {
  const created = at('10:07:10').instant;
  const shown = stopwatch(at('10:05:40'), created);
  let second = created;
  const texts = [1004, 1999, 3001, 603_000].map(ms => {
    second = nextSecond(second, created + ms);
    return formatDuration(shown(second));
  });
  expect(texts).toEqual(['00 : 02 : 11 ', '00 : 02 : 12 ', '00 : 02 : 13 ', '00 : 12 : 13 ']);
  // It was ahead when the clock began, and is right again.
  expect(shown(at('10:06:50').instant)).toBe(110_000);
});

test('a waiting that is shown before the platform has told the time is right from then on', () => {
  // An hour behind.
  const phone = at('09:10:10').instant;
  const shown = stopwatch(at('10:05:40'), platformNow(phone));
  const over = stopwatch(at('10:05:40'), platformNow(phone), at('10:07:10').instant);
  expect([shown(platformNow(phone)), over(platformNow(phone))]).toEqual([0, 130_000]);
  hearPlatform(new Date(phone + 3_600_000).toUTCString(), phone);
  expect(shown(platformNow(phone))).toBe(310_000);
  // Its driver puts it right.
  const right = phone + 3_600_000;
  hearPlatform(new Date(right).toUTCString(), right);
  expect(shown(platformNow(right))).toBe(310_000);
});

test('pauses are added up in whole seconds and francs', () => {
  const pauses = [
    { start: at('10:00:00'), end: at('10:01:30.700'), montant: 300 },
    { start: at('10:10:00'), end: at('10:10:30.500'), montant: 200 },
    // Open, and read by a phone whose clock is behind.
    { start: at('10:20:00'), end: at('10:19:50'), montant: 0 },
  ];
  expect(totalOfPauses(pauses)).toEqual({ ms: 120_000, montant: 500 });
});
