import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CreateTravelProvider } from './CreateTravelProvider';
import { buildDaysList } from './times';

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

test('the days of the week go from Monday to Sunday, on a Sunday too', () => {
  for (const now of ['2026-03-01T12:00', '2026-02-23T00:05', '2026-02-26T23:50']) {
    vi.setSystemTime(new Date(now));
    const days = buildDaysList().map(day => day.toIso());
    expect([days.length, days[0], days[6]]).toEqual([7, '2026-02-23T00:00:00.000', '2026-03-01T00:00:00.000']);
  }
});

test('a new trip begins with the day of Benin, where the phone across the border still shows the one before', () => {
  vi.setSystemTime(new Date('2026-03-02T00:30'));
  vi.stubEnv('TZ', 'Africa/Lome');
  const days = [buildDaysList()[0]!, new CreateTravelProvider().travel.dateHeureDepart];
  vi.unstubAllEnvs();
  expect(days.map(day => day.toDay())).toEqual(['2026-03-02', '2026-03-02']);
});
