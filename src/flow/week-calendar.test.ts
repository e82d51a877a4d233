import { beforeEach, expect, it } from 'vitest';
import { Stamp } from '../lib/stamp';
import { HorizontalWeekCalendarState } from './week-calendar';

let chosen: string[];
beforeEach(() => void (chosen = []));

const calendar = (
  selectedDate: Stamp,
  {
    minimumDate = Stamp.of(2018, 9, 1),
    maximumDate = Stamp.of(2060, 1, 31),
    callback = async () => undefined as Stamp | undefined,
  } = {},
) =>
  new HorizontalWeekCalendarState({
    selectedDate,
    minimumDate,
    maximumDate,
    callback,
    onDateSelected: date => chosen.push(date.toIso().slice(0, 16)),
  });
const shown = (state: HorizontalWeekCalendarState) => state.days(state.week).map(date => date.toDay());

it.each([
  ['a Monday', Stamp.of(2026, 12, 28)],
  ['a Sunday night', Stamp.of(2027, 1, 3, 23, 59)],
])('shows Monday to Sunday around %s, and tells nobody', (_, date) => {
  const state = calendar(date);
  expect(shown(state)).toEqual([
    '2026-12-28',
    '2026-12-29',
    '2026-12-30',
    '2026-12-31',
    '2027-01-01',
    '2027-01-02',
    '2027-01-03',
  ]);
  expect(chosen).toEqual([]);
});

it('keeps the chosen day while weeks are turned', () => {
  const state = calendar(Stamp.of(2026, 3, 4));
  state.turn(state.week - 2);
  expect(shown(state)[0]).toBe('2026-02-16');
  expect(state.selectedDay.toDay()).toBe('2026-03-04');
  expect(chosen).toEqual([]);
});

it('ends with the week of the minimum, whose earlier days are out of reach', () => {
  const state = calendar(Stamp.of(2026, 3, 12), { minimumDate: Stamp.of(2026, 3, 4, 15) });
  expect(state.isBackDisabled).toBe(false);
  state.turn(state.firstWeek);
  expect(state.isBackDisabled).toBe(true);
  const reachable = state.days(state.week).filter(state.isEnabled);
  expect(reachable.map(date => date.day)).toEqual([4, 5, 6, 7, 8]);
});

it.each([
  ['midnight', Stamp.of(2026, 3, 4), [2, 3, 4]],
  ['a time of day', Stamp.of(2026, 3, 4, 15), [2, 3, 4, 5]],
])('ends with the day of a maximum at %s', (_, maximumDate, days) => {
  const state = calendar(Stamp.of(2026, 3, 2), { maximumDate });
  expect(state.isNextDisabled).toBe(true);
  expect(
    state
      .days(state.week)
      .filter(state.isEnabled)
      .map(date => date.day),
  ).toEqual(days);
});

it.each([
  ['within the bounds', Stamp.of(2025, 2, 14), '2025-02-14T00:00', '2025-02-10'],
  ['before the minimum', Stamp.of(1999, 1, 1), '2024-09-01T08:00', '2024-08-26'],
  ['after the maximum', Stamp.of(2080, 1, 1), '2026-12-31T00:00', '2026-12-28'],
])('goes to a date %s', (_, date, day, monday) => {
  const state = calendar(Stamp.of(2026, 3, 4), {
    minimumDate: Stamp.of(2024, 9, 1, 8),
    maximumDate: Stamp.of(2026, 12, 31),
  });
  state.scrollToDate(date);
  expect(chosen).toEqual([day]);
  expect(shown(state)[0]).toBe(monday);
});

it('chooses the date that the month brought', async () => {
  const state = calendar(Stamp.of(2026, 3, 4), { callback: async () => Stamp.of(2026, 3, 9) });
  await state.tapMonth();
  expect(chosen).toEqual(['2026-03-09T00:00']);
});
