import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import type { SimulatedPhone } from '../phone/simulated';
import { User } from '../records/account';
import { DemandeCourse } from '../records/ride';
import { currentRide } from './current-ride';
import { session } from './session';

const ask = vi.spyOn(repository, 'getCurrentCourse');
const signIn = (id: number) => session.start(User.fromJson({ id, tokenSalt: String(id) }));
const follow = (ride: object) => currentRide.follow(DemandeCourse.fromJson({ id: 12, ...ride }));

let phone: SimulatedPhone;
beforeEach(async () => {
  phone = simulatePhone();
  vi.spyOn(console, 'warn').mockReturnValue();
  ask.mockReset().mockImplementation(async ({ conducteur }) => DemandeCourse.fromJson({ id: conducteur }));
  await session.end();
  await signIn(7);
});

test('what was asked ahead is the first question of a home screen, and counts once', async () => {
  currentRide.prefetch();
  expect(currentRide.isConfirmed).toBe(false);
  await ask.mock.results[0]!.value;
  expect([currentRide.isConfirmed, currentRide.ride?.id]).toEqual([true, 7]);
  await currentRide.ask();
  expect(ask).toHaveBeenCalledTimes(1);
  await currentRide.ask();
  expect(ask).toHaveBeenCalledTimes(2);
});

test.each([
  ['another driver', () => signIn(8), 8],
  ['a driver who was kept elsewhere', () => phone.tick(6000), 7],
])('%s is asked for anew', async (_, meanwhile, id) => {
  currentRide.prefetch();
  await meanwhile();
  await currentRide.ask();
  expect(currentRide.ride?.id).toBe(id);
  expect(ask).toHaveBeenCalledTimes(2);
});

test('only the newest answer counts, and the platform is asked until it gives one', async () => {
  let answer!: (ride?: DemandeCourse) => void;
  ask.mockReturnValueOnce(new Promise(done => (answer = done)));
  void currentRide.ask();
  const lost = new HttpFailure('GET /conducteur/course-encours');
  ask.mockRejectedValueOnce(lost);
  await currentRide.ask();
  answer(DemandeCourse.fromJson({ id: 5 }));
  await phone.tick(4000);
  expect([currentRide.failure, currentRide.isConfirmed, currentRide.ride]).toEqual([lost, false, null]);
  await phone.tick(1000);
  expect([currentRide.failure, currentRide.isConfirmed, currentRide.ride?.id]).toEqual([undefined, true, 7]);
});

test('a platform that was asked too often is not asked again soon', async () => {
  ask.mockRejectedValue(new HttpFailure('GET /conducteur/course-encours', 429));
  void currentRide.ask();
  await phone.tick(30_000);
  expect(ask).toHaveBeenCalledTimes(1);
});

test('a ride that has ended is no longer current, and the phone does not keep it', async () => {
  // It is accepted as it was offered, and read with its driver from then on.
  for (const ride of [{ statut: 'ATTENTE' }, { statut: 'ACCEPTEE', conducteur: { id: 7 } }]) {
    follow(ride);
    expect(currentRide.ride).toMatchObject(ride);
    expect(await repository.fetchCurrentRide()).toMatchObject(ride);
  }
  follow({ statut: 'TERMINEE', conducteur: { id: 7 } });
  expect(currentRide.ride).toBeNull();
  expect(await repository.fetchCurrentRide()).toBeUndefined();
});

test('a ride that has ended does not come back with an answer that left before', async () => {
  let answer!: (ride: DemandeCourse) => void;
  ask.mockReturnValueOnce(new Promise(done => (answer = done)));
  const ours = { conducteur: { id: 7 } };
  follow({ statut: 'ENCOURS', ...ours });
  void currentRide.ask();
  follow({ statut: 'TERMINEE', ...ours });
  answer(DemandeCourse.fromJson({ id: 12, statut: 'ENCOURS', ...ours }));
  await phone.tick(0);
  expect(currentRide.ride).toBeNull();
  expect(await repository.fetchCurrentRide()).toBeUndefined();
});

test('a ride that has begun is not forgotten with an answer that left before', async () => {
  let answer!: (ride?: DemandeCourse) => void;
  ask.mockReturnValueOnce(new Promise(done => (answer = done)));
  void currentRide.ask();
  await phone.tick(0);
  follow({ statut: 'ATTENTE' });
  answer();
  await phone.tick(0);
  expect([currentRide.ride?.id, (await repository.fetchCurrentRide())?.id]).toEqual([12, 12]);
});

test('a second ride accepted during the first does not hide it, unless the platform says so', async () => {
  const lost = new HttpFailure('GET /conducteur/course-encours');
  ask.mockRejectedValue(lost);
  const second = { id: 13, statut: 'ACCEPTEE' };
  follow({ statut: 'ENCOURS' });
  void currentRide.ask();
  follow(second);
  await phone.tick(60_000);
  expect([currentRide.ride?.id, (await repository.fetchCurrentRide())?.id]).toEqual([12, 12]);
  follow({ statut: 'TERMINEE' });
  follow(second);
  expect(currentRide.ride?.id).toBe(13);

  // The passenger of that one had given up, which no screen has read.
  ask.mockResolvedValue(DemandeCourse.fromJson({ id: 14 }));
  void currentRide.ask();
  follow({ id: 14, statut: 'ATTENTE' });
  await phone.tick(0);
  expect(currentRide.ride?.id).toBe(14);
});

test('a planned ride is one that the phone knows after a restart once its driver is there', async () => {
  const planned = { statut: 'ACCEPTEE', planifier: true, conducteur: { id: 7 } };
  follow(planned);
  expect(await repository.fetchCurrentRide()).toBeUndefined();
  follow({ ...planned, debutAttente: '2026-03-11T10:05:40' });
  expect(await repository.fetchCurrentRide()).toMatchObject({ id: 12 });
});
