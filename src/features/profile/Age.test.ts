// Tests the age that stands above the wheels of the birth date.
import { expect, test } from 'vitest';
import { Stamp } from '../../lib/stamp';
import { ageOf } from './Age';

test.each([
  ['the birthday itself', Stamp.of(1990, 3, 5), 36],
  ['a day before it', Stamp.of(1990, 3, 6), 35],
  ['a month before it', Stamp.of(1990, 4, 1), 35],
  ['a date still to come', Stamp.of(2026, 12, 1), -1],
])('on %s', (_, birth, age) => {
  expect(ageOf(birth, Stamp.of(2026, 3, 5))).toBe(age);
});
