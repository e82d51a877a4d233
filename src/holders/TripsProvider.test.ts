import { beforeEach, expect, it, vi } from 'vitest';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { DemandeCourse } from '../records/ride';
import { AeroportTravel } from '../records/shuttle';
import { Travel } from '../records/trip';
import { session } from '../services/session';
import { TripsProvider } from './TripsProvider';

const carpool = vi.spyOn(repository, 'fetchTrajetsAvenir');
const planned = vi.spyOn(repository, 'getCoursesscheduler');
const shuttle = vi.spyOn(repository, 'prochaineCourseAeroport');
const school = vi.spyOn(repository, 'prochainvoyageSchool');
vi.spyOn(console, 'warn').mockReturnValue();
const failure = new Error('no reply');
const trip = Travel.fromJson({ id: 1 });
const ride = DemandeCourse.fromJson({ id: 2 });

let trips: TripsProvider;
beforeEach(async () => {
  simulatePhone();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  trips = new TripsProvider();
  carpool.mockResolvedValue({ trajetConducteur: [trip, trip], trajetPassager: [trip] });
  planned.mockResolvedValue([ride]);
  shuttle.mockResolvedValue(AeroportTravel.fromJson({ id: 3 }));
  school.mockResolvedValue({ date_depart: '2026-12-24' });
});

it.each<[string, () => unknown, number]>([
  ['two carpool trips, a ride, a shuttle and a school trip', () => {}, 5],
  ['no shuttle', () => shuttle.mockResolvedValue(AeroportTravel.fromJson({})), 4],
  ['a shuttle that is not known', () => shuttle.mockRejectedValue(failure), 4],
  ['no school trip', () => school.mockResolvedValue(undefined), 4],
  ['a school trip that is not known', () => school.mockRejectedValue(failure), 4],
  // The driver would be told less than the truth.
  ['planned rides that are not known', () => planned.mockRejectedValue(failure), 0],
])('with %s', async (_, change, total) => {
  change();
  const loaded = trips.loadTrips();
  expect(trips.isLoading).toBe(true);
  await loaded;
  expect([trips.totalTrips, trips.isLoading]).toEqual([total, false]);
});

it('forgets what a signed-out driver had planned, also when it comes late', async () => {
  await trips.loadTrips();
  const late = trips.loadTrips();
  await session.end();
  await late;
  expect([trips.totalTrips, trips.isLoading]).toEqual([0, false]);
});
