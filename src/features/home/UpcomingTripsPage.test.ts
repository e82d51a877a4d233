import { expect, it, vi } from 'vitest';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { tripsProvider } from '../../holders/TripsProvider';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { OfferData } from '../../records/offer';
import { AeroportTravel } from '../../records/shuttle';
import { Travel } from '../../records/trip';
import { session } from '../../services/session';
import { _HomeWithoutCourseState } from './HomeWithoutCourse.state';
import { _UpcomingTripsPageState, seatsOf } from './UpcomingTripsPage.state';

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
  new _UpcomingTripsPageState(nav.top as Page<'UpcomingTripsPage'>).openShuttle(trip);
  meanwhile();
  await phone.tick(0);
  expect(nav.top?.name).toBe(top);
});

it.each([
  ['UpcomingTripsPage', (page: Page) => new _UpcomingTripsPageState(page as Page<'UpcomingTripsPage'>)],
  ['HomeWithoutCourse', (page: Page) => new _HomeWithoutCourseState(page as Page<'HomeWithoutCourse'>)],
] as const)('%s no longer shows a trip that was ended on another page', async (name, create) => {
  const next = vi.spyOn(repository, 'prochaineCourseAeroport').mockResolvedValue(AeroportTravel.fromJson({ id: 3 }));
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.restart(name);
  create(nav.top!).start();
  await tripsProvider.loadTrips();
  expect(tripsProvider.shuttle?.id).toBe(3);
  void nav.push('Inbox');
  next.mockResolvedValue(AeroportTravel.fromJson({}));
  nav.close(nav.top!);
  await vi.waitFor(() => expect(tripsProvider.shuttle).toBeUndefined());
});

it('the page waits for the slowest service when it opens, and no more on return', async () => {
  let answer!: (rides: []) => void;
  const planned = vi.spyOn(repository, 'getCoursesscheduler');
  planned.mockReturnValueOnce(new Promise(done => (answer = done))).mockResolvedValue([]);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.restart('UpcomingTripsPage');
  const state = new _UpcomingTripsPageState(nav.top as Page<'UpcomingTripsPage'>);
  void state.start();
  await phone.tick(0);
  expect(state.isLoading).toBe(true);
  answer([]);
  await vi.waitFor(() => expect(state.isLoading).toBe(false));
  void nav.push('Inbox');
  nav.close(nav.top!);
  expect([planned.mock.calls.length, state.isLoading]).toEqual([2, false]);
});

it('counts nobody as a passenger whom the driver has refused', () => {
  const bookings = [{ statut: 'ACTIF', nbrPlaceReserve: 2 }, { statut: 'REFUSE', nbrPlaceReserve: 3 }, {}];
  expect(seatsOf(Travel.fromJson({ passagers: bookings }))).toBe(3);
});
