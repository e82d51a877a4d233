import { expect, test } from 'vitest';
import { returnArrows, startArrows } from './arrows';
import type { Arrow, Column } from './arrows';

test.each<[string, Column, Arrow, start: string, back: string]>([
  ['00:00', 'hour', 'up', '23:00', '23:00'],
  ['00:00', 'minute', 'up', '00:55', '00:55'],
  ['12:07', 'minute', 'up', '12:55', '12:55'],
  ['23:55', 'hour', 'down', '00:55', '23:55'],
  ['23:55', 'minute', 'down', '23:00', '23:55'],
  ['10:20', 'hour', 'down', '11:20', '11:00'],
  ['10:30', 'hour', 'down', '11:30', '11:30'],
  ['10:20', 'minute', 'down', '10:25', '10:30'],
  ['10:45', 'minute', 'down', '10:50', '10:45'],
])(
  'from %s, the arrow of the %s that points %s leads to %s, and to %s on the way back',
  (from, column, arrow, ...to) => {
    const [hour, minute] = from.split(':').map(Number) as [number, number];
    const reached = [startArrows, returnArrows].map(rule => {
      const time = rule({ hour, minute }, column, arrow);
      return [time.hour, time.minute].map(part => String(part).padStart(2, '0')).join(':');
    });
    expect(reached).toEqual(to);
  },
);
