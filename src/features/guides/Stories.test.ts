import { beforeEach, expect, test } from 'vitest';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { _StoriesState } from './Stories.state';

let page: Page;
let state: _StoriesState;
/** Where the guide of three pictures is: page and picture, both counted from 0. */
const place = () => `${state.now.page}.${state.now.picture}`;
const open = (at = '0.0') => {
  const [page, picture] = at.split('.').map(Number) as [number, number];
  state.now = { page, picture };
  [0, 1, 2].forEach(state.load);
};
const tap = (x: number) => {
  state.press(x, 1000);
  state.lift(x, 1100);
  state.settle();
};

beforeEach(() => {
  nav.clearTo('HowItWorks');
  nav.push('GuidePage', { guide: 'RegisterHow' });
  page = nav.top!;
  state = new _StoriesState(page, 3);
  open();
});

test('three pictures play three times over, and the last one stays', () => {
  const seen = [place()];
  while (!state.over) {
    state.forward();
    // A new page turns into view first, and its picture's time waits for that.
    expect(state.runs).toBe(state.target === undefined && !state.over);
    state.settle();
    seen.push(place());
  }
  expect(seen).toEqual(['0.0', '0.1', '0.2', '1.0', '1.1', '1.2', '2.0', '2.1', '2.2', '2.2']);
  tap(0.9);
  expect(place()).toBe('2.2');
  expect(state.over).toBe(true);
  tap(0.1);
  expect([place(), state.runs]).toEqual(['2.1', true]);
});

test.each([
  ['0.1', 0.49, '0.0'],
  ['0.1', 0.5, '0.2'],
  ['0.2', 0.9, '1.0'],
  ['1.0', 0.1, '0.2'],
  ['0.0', 0.1, '0.0'],
])('from %s a tap at %s of the width leads to %s, with its whole time', (from, x, to) => {
  open(from);
  const before = state.now;
  tap(x);
  expect(place()).toBe(to);
  expect(state.now).not.toBe(before);
  expect(state.runs).toBe(true);
});

test('a finger that stays holds the picture, and changes nothing when it leaves', () => {
  const before = state.now;
  state.press(0.9, 1000);
  expect(state.runs).toBe(false);
  state.lift(0.9, 3000);
  expect(state.runs).toBe(true);
  expect(state.now).toBe(before);
});

test('time waits for a picture that is still on its way', () => {
  state = new _StoriesState(page, 3);
  expect(state.runs).toBe(false);
  state.load(1);
  expect(state.runs).toBe(false);
  state.load(0);
  expect(state.runs).toBe(true);
});

test.each([
  ['far', '1.1', 0.9, 0.4, 1000, '2.0'],
  ['quickly', '1.1', 0.5, 0.7, 100, '0.0'],
  ['a little', '1.1', 0.9, 0.8, 1000, '1.1'],
  ['past the last page', '2.1', 0.9, 0.1, 200, '2.1'],
  ['before the first page', '0.1', 0.1, 0.9, 200, '0.1'],
])('a swipe %s from %s', (_, from, start, end, ms, to) => {
  open(from);
  state.press(start, 1000);
  state.move((start + end) / 2);
  state.move(end);
  state.lift(end, 1000 + ms);
  expect(state.runs).toBe(false);
  state.settle();
  expect(place()).toBe(to);
  expect(state.runs).toBe(true);
});

test('only the × leads out', () => {
  expect(nav.back()).toBe(true);
  expect(page.open).toBe(true);
  state.close();
  expect(nav.pages.map(({ name }) => name)).toEqual(['HowItWorks']);
});
