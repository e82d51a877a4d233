import { expect, test } from 'vitest';
import { StatistiqueMonthVtc } from '../../records/statistics';
import { totalText, yearOf } from './DashboardPage.state';

test.each([
  [1234.5, '1234.5'],
  [17_500_000, '17500000'],
  [0.000_000_12, '0.00000012'],
  [0, '0'],
  ['12 km', '12 km'],
  [null, undefined],
  [undefined, undefined],
])('the total %j is written %j', (answer, text) => {
  expect(totalText({ answer, hasFailed: false })).toBe(text);
});

const year = (...months: [mois: number, chiffreAffaire: number][]) =>
  yearOf(
    months.map(([mois, chiffreAffaire]) => StatistiqueMonthVtc.fromJson({ mois, chiffreAffaire })),
    'chiffreAffaire',
  );

test('a year has twelve months, of which the platform may name some, twice or wrongly', () => {
  expect(year([3, 15_000], [7, 99], [0, 5], [13, 5], [7, 2500])).toEqual({
    values: [0, 0, 15_000, 0, 0, 0, 2500, 0, 0, 0, 0, 0],
    sum: 17_500,
  });
  expect(year([13, 5]).sum).toBe(0);
  expect(year().sum).toBeUndefined();
});
