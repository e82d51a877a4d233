import { expect, test } from 'vitest';
import { Stamp } from './stamp';

test.each([
  ['2024-03-01', '2024-03-01T00:00:00.000'],
  ['2024-03-01 09:05', '2024-03-01T09:05:00.000'],
  ['2024-03-01T09:05:07.123456', '2024-03-01T09:05:07.123456'],
  ['2024-03-01T00:00:00.000Z', '2024-03-01T00:00:00.000Z'],
  ['2024-03-01T00:30:00+01:00', '2024-02-29T23:30:00.000Z'],
  ['2024-03-01T00:30:00-0330', '2024-03-01T04:00:00.000Z'],
  ['0001-01-01T00:00:00', '0001-01-01T00:00:00.000'],
])('%s is written back as %s', (text, iso) => {
  expect(Stamp.parse(text)?.toIso()).toBe(iso);
});

test.each(['01/03/2024', '2024-02-30', '2023-02-29', '2024-13-01', '2024-03-01T25:00', 'demain', ''])(
  '%j is no date-time',
  text => {
    expect(Stamp.parse(text)).toBeUndefined();
  },
);

test('a written day stays that day, an instant moves to the zone of the phone', () => {
  expect(Stamp.parse('2024-03-01')?.toLocal().toDay()).toBe('2024-03-01');
  expect(Stamp.parse('2024-03-01T23:30:00Z')?.toLocal().toIso()).toBe('2024-03-02T00:30:00.000');
  expect(Stamp.parse('2024-03-01T00:30:00')?.toUtc().toIso()).toBe('2024-02-29T23:30:00.000Z');
  expect(Stamp.parse('2024-12-04')?.format('fr-FR', { weekday: 'short', month: 'short', day: 'numeric' })).toBe(
    'mer. 4 déc.',
  );
});
