import { expect, it } from 'vitest';
import { Stamp } from '../../lib/stamp';
import { _CustomDatePickerState } from './CustomDatePicker.state';

const open = (date: Stamp) => new _CustomDatePickerState(Stamp.of(1926, 1, 1), date, Stamp.of(2080, 1, 1));
type Turn = ['turnDay' | 'turnMonth' | 'turnYear', ...number[]];

it.each<[string, Stamp, Turn, string]>([
  ['a shorter month gives its last day', Stamp.of(2026, 1, 31), ['turnMonth', 1], '2026-02-28'],
  ['and 29 February in a leap year', Stamp.of(2024, 1, 31), ['turnMonth', 1], '2024-02-29'],
  ['every month passed counts', Stamp.of(2026, 1, 31), ['turnMonth', 1, 2, 3], '2026-04-28'],
  ['a year without 29 February goes on to March', Stamp.of(2024, 2, 29), ['turnYear', 97], '2023-03-01'],
  ['the last day of the year stays', Stamp.of(2026, 11, 30), ['turnMonth', 11], '2026-12-30'],
  ['a day is counted from its first item', Stamp.of(2026, 3, 4), ['turnDay', 30], '2026-03-31'],
])('%s', (_, date, [wheel, ...items], chosen) => {
  const state = open(date);
  items.forEach(item => state[wheel](item));
  expect(state.selectedDate.toDay()).toBe(chosen);
});

it('brings the day wheel along when the month shortens, and lets it lose the days beyond', () => {
  const state = open(Stamp.of(2026, 1, 31));
  state.turnMonth(1);
  expect([state.day, state.days.length]).toEqual([27, 28]);
});

it('leaves the wheels where they stand when a leap day rolls on', () => {
  const state = open(Stamp.of(2024, 2, 29));
  state.turnYear(97);
  expect([state.day, state.month, state.days.length]).toEqual([28, 1, 31]);
});

it('keeps the month of a leap day where a history is looked through', () => {
  const state = new _CustomDatePickerState(Stamp.of(1926, 1, 1), Stamp.of(2024, 2, 29), Stamp.of(2087, 1, 1), true);
  state.turnYear(97);
  expect([state.selectedDate.toDay(), state.day]).toEqual(['2023-02-28', 27]);
});

it('opens on a year that its wheel has', () => {
  expect(open(Stamp.of(2026, 3, 4)).year).toBe(100);
  expect(open(Stamp.of(2150, 3, 4)).year).toBe(154);
});
