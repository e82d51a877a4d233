import { autorun } from 'mobx';
import { afterEach, expect, test, vi } from 'vitest';
import { departureText } from './formats';
import { Stamp } from './stamp';

afterEach(() => void vi.useRealTimers());

test('a ride planned for tomorrow is one of today once midnight has passed in Benin', () => {
  vi.useFakeTimers({ now: new Date('2026-12-31T22:50:00Z') });
  const shown: string[] = [];
  const stop = autorun(() => shown.push(departureText(true, Stamp.parse('2027-01-01T05:30:00Z'))));
  vi.advanceTimersByTime(9 * 60_000);
  expect(shown).toEqual(['Planifiée Demain à 06:30']);
  // The phone has slept.
  vi.setSystemTime(new Date('2027-01-01T04:00:00Z'));
  vi.advanceTimersByTime(5000);
  expect(shown).toEqual(['Planifiée Demain à 06:30', "Planifiée Aujourd'hui à 06:30"]);
  stop();
  expect(vi.getTimerCount()).toBe(0);
});
