import { expect, it } from 'vitest';
import { Stamp } from '../../../lib/stamp';
import type { Json } from '../../../records/codec';
import { Travel } from '../../../records/trip';
import { isFull, isSegment, requestsOf, savedCarbon, stageOf } from './trip-state';

const now = Stamp.of(2026, 3, 10, 8);
const trip = (given: Record<string, Json> = {}) =>
  Travel.fromJson({ dateHeureDepart: '2026-03-10T08:15:00', ...given });
const seats = (nbrPlaceReserve: number | null, estPayer = true, statut = 'ACTIF') => ({
  nbrPlaceReserve,
  estPayer,
  statut,
});

it.each([
  ['all seats are paid for', [seats(2), seats(1)], true],
  ['one seat is not paid for yet', [seats(2), seats(1, false)], false],
  ['a passenger without a number has one seat', [seats(2), seats(null)], true],
  ['a paid seat was refused', [seats(2), seats(1, true, 'REFUSE')], false],
])('is full when %s', (_, passagers, full) => expect(isFull(trip({ nombrePlace: 3, passagers }))).toBe(full));

it.each([
  ['free', {}],
  ['free', { passagers: [seats(1, false, 'ACCEPTE'), seats(1, false, 'REFUSE')] }],
  ['booked', { passagers: [seats(1, false)] }],
  ['over', { dateHeureDepart: '2026-03-10T08:00:00' }],
  ['cancelled', { dateHeureDepart: '2026-03-09T08:00:00', statutTrajet: 'ANNULE' }],
])('is %s with %j', (stage, given) => expect(stageOf(trip(given), now)).toBe(stage));

it('knows requests, legs of longer trips and what a trip saves', () => {
  const waiting = ['PASSIF', 'ACTIF', 'ACCEPTE', 'REFUSE'].map(statut => seats(1, false, statut));
  expect(requestsOf(trip({ passagers: waiting })).map(({ statut }) => statut)).toEqual(['PASSIF', 'ACCEPTE']);
  expect([trip(), trip({ parentDepartLieu: 'Cotonou', parentArriveLieu: 'Parakou' })].map(isSegment)).toEqual([
    false,
    true,
  ]);
  expect([savedCarbon(trip({ distance: 42, nombrePlace: 3 })), savedCarbon(trip({ nombrePlace: 3 }))]).toEqual([
    '16.4',
    undefined,
  ]);
});
