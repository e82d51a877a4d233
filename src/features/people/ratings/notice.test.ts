import { expect, test } from 'vitest';
import { momentIn } from './notice';

test.each([
  // Midnight in Benin, as the platform writes it.
  ['2026-03-04T23:00:00.000Z', '2026-03-05'],
  ['2026-03-05T08:00:00.000', '2026-03-05'],
  [new Date('2026-03-04T23:00:00.000Z'), '2026-03-05'],
  ['jeudi', undefined],
  [undefined, undefined],
])('%s is the driver’s %s', (value, day) => {
  expect(momentIn(value)?.toDay()).toBe(day);
});
