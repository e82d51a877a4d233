import { expect, test, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { DriverTravel, EnfantEtapes } from '../../../records/school';
import { DriverTrajetcontroller } from './DriverTrajetcontroller';
import { _MapForAllKidsState, groupsOf } from './MapForAllKids.state';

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

test('the children are shown once the trip has been read again', async () => {
  const phone = simulatePhone();
  const trip = DriverTravel.fromJson({ enfant_etapes: [{ id: 1, depart: home }] });
  vi.spyOn(repository, 'getOneTripInfo').mockResolvedValue(trip);
  const page = new Page('DriverTrajetDetails', { trip });
  const state = new _MapForAllKidsState(page, new DriverTrajetcontroller(page));
  await phone.tick(4999);
  expect(state.groups).toHaveLength(0);
  await phone.tick(1);
  expect(state.groups).toHaveLength(1);
  page.end(undefined);
});

test('the map goes close to the driver once the phone has found them, and then follows as closely as they like', () => {
  const phone = simulatePhone();
  const trip = DriverTravel.fromJson({ enfant_etapes: [{ id: 1, depart: home }] });
  const page = new Page('DriverTrajetDetails', { trip });
  const { camera } = new _MapForAllKidsState(page, new DriverTrajetcontroller(page));
  const seen: unknown[] = [];
  camera.connect(move => seen.push('kept' in move && [move.kept.latitude, move.zoom]));
  phone.moveTo({ latitude: 6.31, longitude: 2.4 });
  phone.moveTo({ latitude: 6.32, longitude: 2.4 });
  expect(seen).toEqual([
    [6.31, 15],
    [6.32, undefined],
  ]);
  page.end(undefined);
});
