import { beforeEach, expect, it, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import type { SimulatedPhone } from '../phone/simulated';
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
const down = new HttpFailure('GET /trips', 503);
const refused = new HttpFailure('GET /trips', 404);
const trip = Travel.fromJson({ id: 1 });
const ride = DemandeCourse.fromJson({ id: 2 });

let phone: SimulatedPhone;
let trips: TripsProvider;
beforeEach(async () => {
  phone = simulatePhone();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  trips = new TripsProvider();
  carpool.mockResolvedValue({ trajetConducteur: [trip, trip], trajetPassager: [trip] });
  planned.mockResolvedValue([ride]);
  shuttle.mockResolvedValue(AeroportTravel.fromJson({ id: 3 }));
  school.mockResolvedValue({ date_depart: '2026-12-24' });
});

it.each<[string, () => unknown, number, boolean]>([
  ['two carpool trips, a ride, a shuttle and a school trip', () => {}, 5, false],
  ['no shuttle', () => shuttle.mockResolvedValue(AeroportTravel.fromJson({})), 4, false],
  ['a driver whom the shuttles do not know', () => shuttle.mockRejectedValue(refused), 4, false],
  ['no school trip', () => school.mockResolvedValue(undefined), 4, false],
  ['a school that does not answer', () => school.mockRejectedValue(down), 4, true],
  ['planned rides that are not known', () => planned.mockRejectedValue(refused), 4, true],
])('with %s', async (_, change, total, hasFailed) => {
  change();
  await trips.loadTrips();
  expect(trips).toMatchObject({ totalTrips: total, hasFailed });
});

it('shows what has come while one service is slow, and keeps it when a later reading fails', async () => {
  let answer!: (rides: DemandeCourse[]) => void;
  planned.mockReturnValueOnce(new Promise(done => (answer = done)));
  const loaded = trips.loadTrips();
  await vi.waitFor(() => expect(trips).toHaveProperty('totalTrips', 4));
  answer([ride]);
  await loaded;
  planned.mockRejectedValueOnce(down);
  await trips.loadTrips();
  expect(trips).toMatchObject({ totalTrips: 5, hasFailed: true });
  const again = trips.loadTrips();
  expect(trips.hasFailed).toBe(true);
  await again;
  expect(trips.hasFailed).toBe(false);
});

it('does not hide the next school trip for long when an answer was lost', async () => {
  school.mockRejectedValueOnce(new HttpFailure('GET /kidway/prochain-voyage'));
  await trips.loadTrips();
  expect(trips.school).toBeUndefined();
  await phone.tick(30_000);
  expect(trips.school).toBeDefined();
});

it('forgets what a signed-out driver had planned, also when it comes late', async () => {
  await trips.loadTrips();
  const late = trips.loadTrips();
  await session.end();
  await late;
  expect(trips.totalTrips).toBe(0);
});
