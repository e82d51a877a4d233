import { expect, test } from 'vitest';
import { CapitalizeFirstLetterFormatter } from './capitalize';

test.each([
  ['bLUE-GREEN sky', 'Blue-green sky'],
  ['école', 'École'],
  ['', ''],
])('%j becomes %j', (typed, shown) => {
  expect(CapitalizeFirstLetterFormatter.formatEditUpdate(typed)).toBe(shown);
});
