import { expect, test } from 'vitest';
import { EnfantEtapes } from '../../../records/school';
import { groupsOf } from './MapForAllKids.state';

const home = { lat: 6.37, lng: 2.41 };
const child = (id: number, more = {}) =>
  EnfantEtapes.fromJson({ id, depart: home, arrivee: { lat: 6.35, lng: 2.4 }, ...more });

test('children at one place stand side by side: at home until they are on board, then at their destination', () => {
  const groups = groupsOf([
    child(1),
    child(2, { depart: { lat: 6.3702, lng: 2.41 } }),
    child(3, { startAt: '2026-03-11T07:00:00.000Z' }),
    child(4, { depart: { lat: 6.4, lng: 2.41 } }),
    child(5, { depart: null }),
  ]);
  expect(groups.map(({ children }) => children.map(({ id }) => id))).toEqual([[1, 2], [3], [4]]);
});
