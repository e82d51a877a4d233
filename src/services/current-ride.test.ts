import { beforeEach, expect, test, vi } from 'vitest';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import type { SimulatedPhone } from '../phone/simulated';
import { User } from '../records/account';
import { DemandeCourse } from '../records/ride';
import { currentRide } from './current-ride';
import { session } from './session';

const ask = vi.spyOn(repository, 'getCurrentCourse');
const signIn = (id: number) => session.start(User.fromJson({ id, tokenSalt: String(id) }));

let phone: SimulatedPhone;
beforeEach(async () => {
  phone = simulatePhone();
  ask.mockReset().mockImplementation(async ({ conducteur }) => DemandeCourse.fromJson({ id: conducteur }));
  await signIn(7);
});

test('what was asked ahead is known at once, and counts once', async () => {
  currentRide.askAhead();
  await ask.mock.results[0]!.value;
  expect(currentRide.known()?.ride?.id).toBe(7);
  expect(currentRide.known()).toBeUndefined();
  await currentRide.read();
  expect(ask).toHaveBeenCalledTimes(2);
});

test('whoever needs it before it has come waits for the same reply', async () => {
  currentRide.askAhead();
  expect(currentRide.known()).toBeUndefined();
  expect((await currentRide.read())?.id).toBe(7);
  expect(ask).toHaveBeenCalledTimes(1);
});

test.each([
  ['another driver', () => signIn(8), 8],
  ['a driver who was kept elsewhere', () => phone.tick(6000), 7],
])('%s is asked for anew', async (_, meanwhile, id) => {
  currentRide.askAhead();
  await meanwhile();
  expect(currentRide.known()).toBeUndefined();
  expect((await currentRide.read())?.id).toBe(id);
  expect(ask).toHaveBeenCalledTimes(2);
});

test.each([
  ['has gone back to the platform', { statut: 'ATTENTE' }],
  ['another driver has taken over', { statut: 'ACCEPTEE', conducteur: { id: 8 } }],
  ['has ended', { statut: 'TERMINEE', conducteur: { id: 7 } }],
])('the phone keeps no ride that %s', async (_, now) => {
  const follow = (ride: object) => currentRide.follow(DemandeCourse.fromJson({ id: 12, ...ride }));
  // It is accepted as it was offered, and read with its driver from then on.
  for (const ride of [{ statut: 'ATTENTE' }, { statut: 'ACCEPTEE', conducteur: { id: 7 } }]) {
    await follow(ride);
    expect(await currentRide.kept()).toMatchObject(ride);
  }
  await follow(now);
  expect(await currentRide.kept()).toBeUndefined();
});
