import { afterEach, expect, test, vi } from 'vitest';
import { dayHeader } from '../../lib/formats';
import { runsOf } from '../../lib/runs';
import { Stamp } from '../../lib/stamp';
import type { Json } from '../../records/codec';
import { readLine, timeText } from './lines';

afterEach(() => vi.useRealTimers());

test('lines stand under the day that is written in them, also when it comes again', () => {
  vi.useFakeTimers({ now: new Date(2024, 2, 6, 12) });
  const dates = ['2024-03-04T10:00:00Z', '2024-03-05T23:30:00Z', '2024-03-05T08:00:00Z', '2024-03-04T10:00:00Z'];
  const lines = [...dates, '2024-03-06', '2024-03-07T01:00:00'].flatMap(date => readLine({ date }));
  const days = runsOf(lines, ({ date }) => date.startOfDay().ms);
  expect(days.map(day => [dayHeader(day[0]!.date), day.length])).toEqual([
    ['4/03/2024', 1],
    ['5/03/2024', 2],
    ['4/03/2024', 1],
    ["Aujourd'hui", 1],
    ['Demain', 1],
  ]);
});

test('the time of a line is that of the phone', () => {
  const local = new Stamp(Date.UTC(2024, 2, 6, 0, 30));
  expect(timeText(local.toUtc())).toBe('mer., 06/03/2024 00h30');
});

test('only a line that cannot be read is left out', () => {
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const date = '2024-03-04T10:00:00Z';
  // The trip that it is about cannot be read, but the money has moved.
  const ofTrip = { id: 4, date, trajet: { id: 9, prix: '1500' } };
  const lines: Json[] = [{ id: 1, date }, { id: 2 }, { id: 3, date: 'hier' }, { id: 'x', date }, 'x', ofTrip];
  expect(lines.flatMap(readLine).map(({ id }) => id)).toEqual([1, 4]);
  expect(warned).toHaveBeenCalledTimes(4);
});
