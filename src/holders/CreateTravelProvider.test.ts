import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Stamp } from '../lib/stamp';
import { Prix } from '../records/trip';
import { CreateTravelProvider } from './CreateTravelProvider';

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

test('the days of the week go from Monday to Sunday, on a Sunday too', () => {
  for (const now of ['2026-03-01T12:00', '2026-02-23T00:05', '2026-02-26T23:50']) {
    vi.setSystemTime(new Date(now));
    const days = new CreateTravelProvider().weekDays.map(day => day.toIso());
    expect([days.length, days[0], days[6]]).toEqual([7, '2026-02-23T00:00:00.000', '2026-03-01T00:00:00.000']);
  }
});

test('chosen days stand in their order, each once', () => {
  const provider = new CreateTravelProvider();
  const [monday, friday] = [Stamp.of(2026, 3, 2), Stamp.of(2026, 3, 6)];
  for (const day of [friday, monday, Stamp.of(2026, 3, 6)]) provider.addStartDays(day);
  expect(provider.startDays).toEqual([monday, friday]);
  provider.removeStartDays(Stamp.of(2026, 3, 2));
  expect(provider.startDays).toEqual([friday]);
});

test('a price stays within its bounds, and a new wizard keeps it until a trip was published', () => {
  const provider = new CreateTravelProvider();
  const price = { prix: 1000, prixMin: 960, prixJaune: 1025, prixRouge: 1060 };
  expect(() => provider.setTravelPriceObject(Prix.fromJson({ ...price, prixRouge: null }))).toThrow();
  provider.setTravelPriceObject(Prix.fromJson(price));
  provider.updateWantToEdit(true);
  const after = (step: () => void) => [1, 2, 3].map(() => (step(), provider.travelPrice));
  expect(after(provider.incrementTravelPrice)).toEqual([1025, 1050, 1050]);
  expect(after(provider.decrementTravelPrice)).toEqual([1025, 1000, 975]);
  provider.init();
  expect([provider.suggestedPrice, provider.wantToEdit]).toEqual([1000, true]);
  provider.reset();
  expect([provider.suggestedPrice, provider.wantToEdit, provider.travelPrice]).toEqual([0, false, 975]);
});
