import { expect, test } from 'vitest';
import { metresBetween } from '../../lib/distance';
import type { Place } from '../../lib/distance';
import { arrangeCards, viewOfAll, mostTogether, circleAround, turnTowards } from './geometry';

const depart = { latitude: 6.3725, longitude: 2.4163 };
const arrivee = { latitude: 6.3536, longitude: 2.4386 };

/** Where a place is seen from the middle of a map, in px. */
function seen(place: Place, { centre, zoom }: ReturnType<typeof viewOfAll>) {
  const world = 256 * 2 ** zoom;
  const down = ({ latitude }: Place) => -Math.log(Math.tan(Math.PI / 4 + (latitude * Math.PI) / 360)) / (2 * Math.PI);
  return {
    x: ((place.longitude - centre.longitude) / 360) * world,
    y: (down(place) - down(centre)) * world,
  };
}

test.each([
  ['as asked in a large area', 412, 385, 100, 106, 92.5],
  ['with a smaller margin in a small one', 412, 150, 100, 106, 10.5],
])('both ends of a ride are shown %s', (_, width, height, margin, right, down) => {
  const view = viewOfAll([arrivee, depart], width, height, { x: margin, y: margin });
  const { x, y } = seen(arrivee, view);
  const start = seen(depart, view);
  expect([start.x, start.y]).toEqual([expect.closeTo(-x), expect.closeTo(-y)]);
  // One side fills its room, the other has some left.
  expect(Math.min(right - x, down - y)).toBeCloseTo(0);
  expect(Math.max(right - x, down - y)).toBeGreaterThan(0);
});

test('a ride that ends where it began still shows its surroundings', () => {
  const { centre, zoom } = viewOfAll([depart, depart], 412, 385, { x: 100, y: 100 });
  expect(zoom).toBe(17);
  expect(metresBetween(centre, depart)).toBeLessThan(0.01);
});

test('a circle has its radius on the ground in every direction, and is closed', () => {
  const corners = circleAround(depart, 2500);
  expect(corners).toHaveLength(65);
  expect(corners[64]).toEqual(corners[0]);
  for (const [longitude, latitude] of corners)
    expect(Math.abs(metresBetween(depart, { latitude, longitude }) - 2500)).toBeLessThan(3);
});

test.each([
  ['a street', 1e-6, 2],
  ['a town', 2e-4, 3],
])('places are counted together that lie in the same square, the size of %s', (_, side, most) => {
  expect(mostTogether([depart, arrivee, depart], side)).toBe(most);
});

test.each([
  [350, 10, 370],
  [10, 350, -10],
  [370, 20, 380],
  [-10, 180, -180],
  [90, 90, 90],
])('from %i a vehicle turns the shorter way to %i', (from, to, reached) => {
  expect(turnTowards(from, to)).toBe(reached);
});

const card = { width: 250, height: 90, pointer: 24 };
const free = { width: 412, top: 0, bottom: 400 };
test.each([
  ['stands to the right of its place', 100, 24, -24, false],
  ['moves aside at the right edge', 300, 24, 412 - 8 - 250 - 300, false],
  ['moves aside at the left edge', 100, 125, 8 - 100, false],
  ['leaves the screen with its place', 500, 24, 24 - 250, true],
])('a label %s', (_, x, pointer, left, isOut) => {
  expect(arrangeCards([{ ...card, pointer, x, y: 200 }], free)).toMatchObject([{ left, below: false, isOut }]);
});

const place = { ...card, x: 100, y: 200 };
const other = { ...card, x: 100, y: 300 };
test.each([
  ['a label alone goes below its place when the vehicle stands above it', [place], free, 140, [true], [false]],
  ['without room there it lets the vehicle stand on it', [place], { ...free, bottom: 250 }, 140, [false], [true]],
  ['a vehicle at the place itself moves no label', [place], free, 200, [false], [false]],
  ['a label alone does not go under what covers the map above', [place], { ...free, top: 150 }, 200, [true], [false]],
  ['one of two labels lets the vehicle stand on it', [place, other], free, 140, [false, true], [true, false]],
])('%s', (_, cards, free, y, below, isUnder) => {
  const asides = arrangeCards(cards, free, { x: 110, y });
  expect(asides.map(aside => aside.below)).toEqual(below);
  expect(asides.map(aside => aside.isUnder)).toEqual(isUnder);
});

test('of two labels the lower one hangs below its place, also at the same height', () => {
  const below = (...heights: number[]) =>
    arrangeCards(
      heights.map(y => ({ ...card, x: 100, y })),
      free,
    ).map(({ below }) => below);
  expect(below(100, 200)).toEqual([false, true]);
  expect(below(200, 100)).toEqual([true, false]);
  expect(below(100, 100)).toEqual([false, true]);
});
