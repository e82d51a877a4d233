import { expect, test } from 'vitest';
import { Stamp } from '../../lib/stamp';
import { daysOf } from './RecordsByDay';

const records = [
  { id: 1, at: '2024-05-06T08:00:00' },
  { id: 2, at: undefined },
  { id: 3, at: '2024-05-05T23:30:00Z' },
  { id: 4, at: '2024-05-06T07:00:00' },
  { id: 5, at: '2024-05-05T01:00:00Z' },
  { id: 6, at: undefined },
];
const days = (isNewestFirst: boolean) =>
  daysOf({ records, dateOf: ({ at }) => (at ? Stamp.parse(at) : undefined), isNewestFirst }).map(
    ({ date, records }) => [date?.toDay(), ...records.map(({ id }) => id)],
  );

test('records stand under the day that is written, and those without one at the end', () => {
  expect(days(false)).toEqual([
    ['2024-05-05', 3, 5],
    ['2024-05-06', 1, 4],
    [undefined, 2, 6],
  ]);
  expect(days(true)).toEqual([
    ['2024-05-06', 4, 1],
    ['2024-05-05', 5, 3],
    [undefined, 2, 6],
  ]);
});
