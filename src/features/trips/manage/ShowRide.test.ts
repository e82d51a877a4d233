import { expect, test, vi } from 'vitest';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { Travel } from '../../../records/trip';
import { _ShowRideState } from './ShowRide.state';

const phone = simulatePhone();
const maps = vi.hoisted(() => ({ getWay: vi.fn() }));
vi.mock('../../../data/maps', () => maps);

test('the road of a trip comes once the network is back', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const [from, to] = [
    { latitude: 6.37, longitude: 2.39 },
    { latitude: 6.5, longitude: 2.6 },
  ];
  maps.getWay.mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValue([from, to]);
  void nav.restart('ShowRide', { travel: Travel.fromJson({ lieuDepart: from, lieuArrivee: to }) });
  phone.setOnline(false);
  const state = new _ShowRideState(nav.top as Page<'ShowRide'>);
  await phone.tick(0);
  expect(state.road).toEqual([]);
  phone.setOnline(true);
  await phone.tick(0);
  expect(state.road).toEqual([from, to]);
});
