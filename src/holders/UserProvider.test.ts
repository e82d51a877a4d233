// Tests the search radius, and that nothing of a former driver stays or comes back.
import { afterEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { write } from '../data/store/keys';
import { clock } from '../phone/clock';
import { simulatePhone } from '../phone/simulated';
import { AccountValidation, AutoMoto, User } from '../records/account';
import { StatisticsDay } from '../records/statistics';
import { errands } from '../services/errands/errands';
import { onlineSwitch } from '../services/errands/home';
import { session } from '../services/session';
import { profileProvider } from './ProfileProvider';
import { userProvider } from './UserProvider';

const phone = simulatePhone();
const driver = User.fromJson({ id: 7, tokenSalt: 'secret' });
vi.spyOn(console, 'warn').mockReturnValue();
vi.spyOn(repository, 'bornesDistancesVtc').mockResolvedValue({ minimum: 1, maximum: 30 });
vi.spyOn(repository, 'eligibleVtc').mockResolvedValue({ Done: true, date: undefined });
const updateRayon = vi.spyOn(repository, 'updateRayon').mockResolvedValue();
const online = vi.spyOn(repository, 'checkIfOnline');
const statistics = vi.spyOn(repository, 'getStatisticsDay').mockResolvedValue(StatisticsDay.fromJson({ nbreTotal: 3 }));

afterEach(async () => {
  await session.end();
  updateRayon.mockClear();
});

test.each([
  [undefined, 1],
  [0, 1],
  [1, undefined],
  [30, undefined],
  // Too wide a search falls back to the narrowest one.
  [31, 1],
])('a radius of %j km is corrected to %j', async (rayon, corrected) => {
  await session.start(driver);
  online.mockResolvedValue({ online: true, rayon, kidway: 'NONE' });
  await userProvider.init();
  expect(userProvider).toMatchObject({ rayon: corrected ?? rayon, isOnline: true, kidwayStatus: 'NONE' });
  expect(updateRayon.mock.calls).toEqual(corrected ? [[{ rayon: corrected }]] : []);
  expect(await repository.getOnlineStatus()).toBe(true);
});

test('without an answer of the platform what the phone keeps counts', async () => {
  await session.start(driver);
  await repository.setOnlineStatus(false);
  online.mockRejectedValue(new HttpFailure('GET /check-if-online'));
  await userProvider.init();
  expect(userProvider.isOnline).toBe(false);
  await phone.tick(20_000);
  online.mockClear().mockResolvedValue({ online: true, rayon: 5, kidway: 'NONE' });
  await phone.tick(20_000);
  expect([userProvider.isOnline, online.mock.calls.length]).toEqual([true, 1]);
});

test('a driver who is not admitted does not wait for rides because one answer was lost', async () => {
  await session.start(driver);
  vi.spyOn(repository, 'eligibleVtc')
    .mockRejectedValueOnce(new HttpFailure('GET /eligible-vtc'))
    .mockResolvedValueOnce({ Done: false, date: undefined });
  await userProvider.init();
  await phone.tick(30_000);
  expect(userProvider.done).toBe(false);
});

test('on a slow line what the phone keeps counts until the platform answers', async () => {
  await session.start(driver);
  await repository.setOnlineStatus(false);
  let answer!: (state: Awaited<ReturnType<typeof repository.checkIfOnline>>) => void;
  online.mockReturnValueOnce(new Promise(done => (answer = done)));
  const read = userProvider.init();
  await phone.tick(0);
  expect(userProvider.isOnline).toBe(false);
  answer({ online: true, rayon: 5, kidway: 'NONE' });
  await read;
  expect(userProvider.isOnline).toBe(true);
});

test('what the phone keeps does not undo an answer of the platform that was faster', async () => {
  await session.start(driver);
  let tell!: (online: boolean) => void;
  vi.spyOn(repository, 'getOnlineStatus').mockReturnValueOnce(new Promise(done => (tell = done)));
  const kept = userProvider.getOnlineStatus();
  online.mockResolvedValue({ online: true, rayon: 5, kidway: 'NONE' });
  await userProvider.init();
  tell(false);
  await kept;
  expect(userProvider.isOnline).toBe(true);
});

test('an answer that is older than what the driver has set does not undo it', async () => {
  await session.start(driver);
  let answer!: (state: Awaited<ReturnType<typeof repository.checkIfOnline>>) => void;
  online.mockReturnValueOnce(new Promise(done => (answer = done)));
  online.mockResolvedValue({ online: true, rayon: 6, kidway: 'NONE' });
  const late = userProvider.init();
  await userProvider.setOnline(true);
  userProvider.addRayon(6);
  answer({ online: false, rayon: 5, kidway: 'NONE' });
  await late;
  expect(userProvider).toMatchObject({ isOnline: true, rayon: 6, kidwayStatus: 'NONE' });
  expect(await repository.getOnlineStatus()).toBe(true);
});

test('who goes online before the platform has told their radius keeps it', async () => {
  await session.start(driver);
  let answer!: (state: Awaited<ReturnType<typeof repository.checkIfOnline>>) => void;
  online.mockReturnValue(new Promise(done => (answer = done)));
  const read = userProvider.init();
  await phone.tick(0);
  userProvider.setOnline(true);
  await phone.tick(0);
  expect([userProvider.isOnline, userProvider.rayon, await repository.getOnlineStatus()]).toEqual([
    true,
    undefined,
    true,
  ]);
  answer({ online: true, rayon: 8, kidway: 'NONE' });
  await read;
  expect([userProvider.rayon, updateRayon.mock.calls]).toEqual([8, []]);
});

test('a sign-out empties the holders, and an answer that comes later does not fill them again', async () => {
  await session.start(driver);
  await profileProvider.init();
  await repository.saveUserAuto(AutoMoto.fromJson({ id: 5 }));
  await phone.tick(0);
  expect(profileProvider.autoMoto?.id).toBe(5);
  await userProvider.getStatistiquesDay();
  expect(userProvider.statisticsDay?.nbreTotal).toBe(3);

  let answer!: (day: StatisticsDay) => void;
  statistics.mockReturnValueOnce(new Promise(done => (answer = done)));
  const late = userProvider.getStatistiquesDay();
  await session.end();
  await session.start(User.fromJson({ id: 8, tokenSalt: 'other' }));
  answer(StatisticsDay.fromJson({ nbreTotal: 9 }));
  await late;
  await phone.tick(0);
  expect([session.user?.id, profileProvider.autoMoto, userProvider.statisticsDay]).toEqual([8, undefined, undefined]);
});

test('an older answer never takes the place of the newest figures of the day, but is better than none', async () => {
  await session.start(driver);
  const answers: ((day: StatisticsDay) => void)[] = [];
  const ask = () => {
    statistics.mockReturnValueOnce(new Promise(done => answers.push(done)));
    return userProvider.getStatistiquesDay();
  };
  const points = (point_total: number) => StatisticsDay.fromJson({ point_total });
  const [before, after] = [ask(), ask()];
  answers[1]!(points(450));
  await after;
  answers[0]!(points(750));
  await before;
  expect(userProvider.statisticsDay?.point_total).toBe(450);

  const late = ask();
  statistics.mockRejectedValueOnce(new Error('no reply'));
  await userProvider.getStatistiquesDay();
  answers[2]!(points(500));
  await late;
  expect(userProvider.statisticsDay?.point_total).toBe(500);
});

test('a switch that has arrived only after the phone had closed the app shows at its new end', async () => {
  const state = { rayon: 5, kidway: 'NONE' };
  online.mockResolvedValue({ online: false, ...state });
  await session.start(driver);
  await write('errands', [
    { kind: onlineSwitch.name, given: { online: true }, id: 'a', driver: 7, since: clock.now() },
  ]);
  await userProvider.init();
  errands.start();
  await phone.tick(5000);
  expect(userProvider.isOnline).toBe(false);
  online.mockResolvedValue({ online: true, ...state });
  await phone.tick(15_000);
  expect(userProvider.isOnline).toBe(true);
});

test('what the driver has completed stays so until the session ends, whatever the platform still says', async () => {
  const incomplete = AccountValidation.fromJson({ vehicule: true });
  vi.spyOn(repository, 'checkAccountValidate').mockResolvedValue(incomplete);
  await session.start(driver);
  userProvider.complete({ profil: true });
  await userProvider.checkAccountValidate();
  expect(userProvider.accountValidation).toMatchObject({ profil: true, vehicule: true, preference: false });
  await session.end();
  await session.start(driver);
  await userProvider.checkAccountValidate();
  expect(userProvider.accountValidation).toEqual(incomplete);
});
