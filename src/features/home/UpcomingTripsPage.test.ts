import { expect, it, vi } from 'vitest';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { OfferData } from '../../records/offer';
import { AeroportTravel } from '../../records/shuttle';
import { _UpcomingTripsPageState } from './UpcomingTripsPage.state';

const phone = simulatePhone();

it.each([
  ['opens', () => {}, 'DetailsCourseNavette'],
  [
    'stays behind a ride offer that has come meanwhile',
    () => void nav.push('ShowCourseAppLaunch', OfferData.fromJson({ docId: 'a', courseId: 1, courseInfo: {} })),
    'ShowCourseAppLaunch',
  ],
])('a shuttle trip %s', async (_, meanwhile, top) => {
  const trip = AeroportTravel.fromJson({ id: 3 });
  vi.spyOn(repository, 'detailsCourseAeroport').mockResolvedValue(trip);
  void nav.clearTo('UpcomingTripsPage');
  void new _UpcomingTripsPageState(nav.top as Page<'UpcomingTripsPage'>).openShuttle(trip);
  meanwhile();
  await phone.tick(0);
  expect(nav.top?.name).toBe(top);
});
