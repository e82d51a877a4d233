import { beforeEach, expect, it, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { userProvider } from '../../holders/UserProvider';
import { clock } from '../../phone/clock';
import { simulatePhone } from '../../phone/simulated';
import type { SimulatedPhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { OfferData } from '../../records/offer';
import { LieuZone } from '../../records/ride';
import { StatisticsDay } from '../../records/statistics';
import { session } from '../../services/session';
import { _HomeWithoutCourseState } from './HomeWithoutCourse.state';

const changeOnlineStatus = vi.spyOn(repository, 'changeOnlineStatus');
const updateRayon = vi.spyOn(repository, 'updateRayon');
const eligible = vi.spyOn(repository, 'eligibleVtc');
vi.spyOn(repository, 'zonesCourses').mockResolvedValue([]);
vi.spyOn(console, 'warn').mockReturnValue();
const refusal = new HttpFailure('PUT /change-online-status', 409);

let phone: SimulatedPhone;
let state: _HomeWithoutCourseState;

beforeEach(async () => {
  phone = simulatePhone();
  changeOnlineStatus.mockReset().mockResolvedValue();
  updateRayon.mockReset().mockResolvedValue();
  eligible.mockReset();
  await session.end();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomeWithoutCourse');
  state = new _HomeWithoutCourseState(nav.top as Page<'HomeWithoutCourse'>);
});

it.each([
  { known: false, fails: false, after: true },
  { known: true, fails: false, after: false },
  { known: false, fails: true, after: false },
  { known: true, fails: true, after: true },
])('the switch asks for the opposite of what is known: %j', async ({ known, fails, after }) => {
  await repository.setOnlineStatus(known);
  await userProvider.getOnlineStatus();
  if (fails) changeOnlineStatus.mockRejectedValue(refusal);
  await state.changeOnlineStatus();
  expect(changeOnlineStatus.mock.calls).toEqual([[{ online: !known }]]);
  expect([userProvider.isOnline, await repository.getOnlineStatus()]).toEqual([after, after]);
  expect(messages.current?.text).toBe(fails ? 'Une erreur est survenue' : undefined);
  expect([state.isSwitching, nav.top!.dialogs.length]).toEqual([false, 0]);
  await phone.tick(3000);
});

it('a quick finger’s second tap on the switch does not undo the first', async () => {
  await repository.setOnlineStatus(false);
  await userProvider.getOnlineStatus();
  for (const gap of [0, 100, 600]) {
    void state.changeOnlineStatus();
    await phone.tick(gap);
  }
  expect([changeOnlineStatus.mock.calls.length, userProvider.isOnline]).toEqual([1, true]);
  await phone.tick(1000);
  await state.changeOnlineStatus();
  expect(userProvider.isOnline).toBe(false);
});

it('a home screen that opens right after the switch was used has one that works', async () => {
  await repository.setOnlineStatus(false);
  await userProvider.getOnlineStatus();
  await state.changeOnlineStatus();
  void nav.clearTo('HomeWithoutCourse');
  state = new _HomeWithoutCourseState(nav.top as Page<'HomeWithoutCourse'>);
  await phone.tick(1000);
  await state.changeOnlineStatus();
  expect(changeOnlineStatus.mock.calls).toEqual([[{ online: true }], [{ online: false }]]);
});

const lost = new HttpFailure('PUT /change-online-status');
it.each([
  { says: true, told: undefined },
  { says: false, told: 'Une erreur est survenue' },
])('when the answer to the switch is lost, what the platform says counts: %j', async ({ says, told }) => {
  await repository.setOnlineStatus(false);
  await userProvider.getOnlineStatus();
  changeOnlineStatus.mockRejectedValue(lost);
  const asked = vi.spyOn(repository, 'checkIfOnline').mockResolvedValue({ online: says, rayon: 5, kidway: undefined });
  await state.changeOnlineStatus();
  expect([userProvider.isOnline, messages.current?.text]).toEqual([says, told]);
  // On a dead line it is asked until it answers.
  asked.mockReset().mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  asked.mockResolvedValue({ online: !says, rayon: 5, kidway: undefined });
  await phone.tick(1000);
  await state.changeOnlineStatus();
  await phone.tick(30_000);
  expect(userProvider.isOnline).toBe(!says);
});

it('a switch that the platform takes after a sign-out leaves the next driver as they are', async () => {
  let answer!: () => void;
  changeOnlineStatus.mockReturnValue(new Promise(done => (answer = done)));
  const changing = state.changeOnlineStatus();
  await session.end();
  await session.start(User.fromJson({ id: 8, tokenSalt: 'other' }));
  await userProvider.getOnlineStatus();
  answer();
  await changing;
  expect([userProvider.isOnline, await repository.getOnlineStatus()]).toEqual([false, false]);
});

async function search(rayon: number | undefined, minimum: number, maximum: number) {
  vi.spyOn(repository, 'bornesDistancesVtc').mockResolvedValue({ minimum, maximum });
  vi.spyOn(repository, 'checkIfOnline').mockResolvedValue({ online: true, rayon, kidway: undefined });
  if (rayon !== undefined) await userProvider.reloadUserRayon();
}
const sent = () => updateRayon.mock.calls.map(([{ rayon }]) => rayon);

it('a driver whom the platform has taken offline after a missed offer sees it when they are back', async () => {
  userProvider.setOnline(true);
  state.start();
  const offer = OfferData.fromJson({ docId: 'A', courseId: 12, courseInfo: {} });
  void nav.push('ShowCourseAppLaunch', offer);
  vi.spyOn(repository, 'checkIfOnline').mockResolvedValue({ online: false, rayon: 5, kidway: undefined });
  await phone.tick(25_000);
  expect(userProvider.isOnline).toBe(true);
  nav.back();
  await phone.tick(0);
  expect(userProvider.isOnline).toBe(false);
});

it.each([
  ['on a screen that stays on', false],
  ['back from another app', true],
])('%s a driver sees that the platform gives them no more rides', async (_, isAway) => {
  userProvider.setOnline(true);
  eligible.mockResolvedValueOnce({ Done: true, date: undefined });
  await userProvider.checkEligibleVtc();
  state.start();
  vi.spyOn(repository, 'checkIfOnline').mockResolvedValue({ online: false, rayon: 5, kidway: undefined });
  eligible.mockResolvedValue({ Done: false, date: undefined });
  phone.setVisible(!isAway);
  await phone.tick(300_000);
  phone.setVisible(true);
  await phone.tick(0);
  expect([userProvider.isOnline, userProvider.done]).toEqual([false, false]);
});

it.each<[string, number | undefined, 'increment' | 'decrement', number[]]>([
  ['a radius that is not known', undefined, 'increment', []],
  ['a radius that is not known', undefined, 'decrement', []],
  ['5 km', 5, 'increment', [6]],
  ['5 km', 5, 'decrement', [4]],
  ['the smallest radius', 2, 'decrement', []],
  ['20 km, though the platform allows more', 20, 'increment', []],
  ['21 km', 21, 'decrement', [20]],
])('from %s (%s): %s sends %j', async (_, rayon, step, expected) => {
  await search(rayon, 2, 25);
  state[step]();
  await phone.tick(0);
  expect(sent()).toEqual(expected);
  expect(userProvider.rayon).toBe(expected[0] ?? rayon);
});

it('a radius counts once the platform has taken it', async () => {
  await search(7, 1, 30);
  state.increment();
  state.increment();
  await phone.tick(0);
  expect([sent(), userProvider.rayon]).toEqual([[8, 8], 8]);
  updateRayon.mockResolvedValueOnce().mockRejectedValueOnce(refusal);
  vi.spyOn(repository, 'checkIfOnline').mockResolvedValue({ online: true, rayon: 9, kidway: undefined });
  state.increment();
  state.decrement();
  await phone.tick(0);
  expect([sent().slice(2), userProvider.rayon]).toEqual([[9, 7], 9]);
});

it('a radius whose reply was lost is the one that the platform has', async () => {
  await search(7, 1, 30);
  updateRayon.mockRejectedValue(lost);
  vi.spyOn(repository, 'checkIfOnline').mockResolvedValue({ online: true, rayon: 8, kidway: undefined });
  state.increment();
  await phone.tick(0);
  expect(userProvider.rayon).toBe(8);
});

it('a radius that the platform takes after a sign-out leaves the next driver theirs', async () => {
  await search(7, 1, 30);
  let answer!: () => void;
  updateRayon.mockReturnValue(new Promise(done => (answer = () => done())));
  state.increment();
  await session.end();
  await session.start(User.fromJson({ id: 8, tokenSalt: 'other' }));
  await search(18, 1, 30);
  answer();
  await phone.tick(0);
  expect(userProvider.rayon).toBe(18);
});

it('a driver who is not admitted yet is asked for until they are, as long as they look', async () => {
  eligible.mockResolvedValue({ Done: false, date: undefined });
  await userProvider.checkEligibleVtc();
  state.start();
  eligible.mockClear().mockRejectedValueOnce(refusal);
  phone.setVisible(false);
  await phone.tick(4000);
  expect(eligible).not.toHaveBeenCalled();
  phone.setVisible(true);
  await phone.tick(4000);
  eligible.mockResolvedValue({ Done: true, date: undefined });
  await phone.tick(20_000);
  expect(eligible).toHaveBeenCalledTimes(3);
});

it('the day’s figures are asked for until they have come', async () => {
  const statistics = vi.spyOn(repository, 'getStatisticsDay').mockRejectedValue(refusal);
  state.start();
  await phone.tick(20_000);
  expect(state.statistics).toBeUndefined();
  statistics.mockResolvedValue(StatisticsDay.fromJson({ nbreTotal: 3 }));
  await phone.tick(60_000);
  expect([state.statistics?.nbreTotal, statistics.mock.calls.length]).toEqual([3, 3]);
});

it('a ride that has just ended counts, though the first look at the figures was lost', async () => {
  const statistics = vi.spyOn(repository, 'getStatisticsDay');
  statistics.mockResolvedValue(StatisticsDay.fromJson({ nbreTotal: 3 }));
  await userProvider.getStatistiquesDay();
  state.start();
  statistics.mockRejectedValueOnce(lost).mockResolvedValue(StatisticsDay.fromJson({ nbreTotal: 4 }));
  await userProvider.init();
  expect(state.statistics?.nbreTotal).toBe(3);
  await phone.tick(30_000);
  expect(state.statistics?.nbreTotal).toBe(4);
});

it('a new day begins with its own figures, however bad the line is at midnight', async () => {
  const statistics = vi.spyOn(repository, 'getStatisticsDay');
  statistics.mockResolvedValue(StatisticsDay.fromJson({ nbreTotal: 18 }));
  await userProvider.getStatistiquesDay();
  state.start();
  statistics
    .mockClear()
    .mockRejectedValueOnce(refusal)
    .mockResolvedValue(StatisticsDay.fromJson({ nbreTotal: 0 }));
  const lastNight = clock.now;
  const now = vi.spyOn(clock, 'now').mockImplementation(() => lastNight() + 24 * 3_600_000);
  await phone.tick(60_000);
  expect([state.statistics?.nbreTotal, statistics.mock.calls.length]).toEqual([0, 2]);
  now.mockRestore();
});
it('a phone whose clock is ahead does not show last night’s figures as those of the new day', async () => {
  const real = clock.now;
  const midnight = new Date(2026, 2, 11).getTime();
  const began = real();
  const now = vi.spyOn(clock, 'now').mockImplementation(() => midnight - 60_000 + real() - began);
  // The platform's day ends two minutes later than the phone's.
  const figures = async () => StatisticsDay.fromJson({ nbreTotal: clock.now() < midnight + 120_000 ? 18 : 0 });
  vi.spyOn(repository, 'getStatisticsDay').mockImplementation(figures);
  await userProvider.getStatistiquesDay();
  state.start();
  await phone.tick(900_000);
  expect(state.statistics?.nbreTotal).toBe(0);
  now.mockRestore();
});

it('the map shows where rides are asked for as soon as the line is back', async () => {
  vi.spyOn(repository, 'zonesCourses')
    .mockRejectedValueOnce(lost)
    .mockResolvedValue([{ departLat: 6.4, departLng: 2.4 }, {}].map(LieuZone.fromJson));
  void nav.clearTo('HomeWithoutCourse');
  state = new _HomeWithoutCourseState(nav.top as Page<'HomeWithoutCourse'>);
  state.start();
  await phone.tick(0);
  expect(state.zones).toEqual([]);
  phone.setOnline(true);
  await phone.tick(0);
  expect(state.zones).toEqual([{ latitude: 6.4, longitude: 2.4 }]);
});

it('the map goes along with the driver', async () => {
  phone.moveTo({ latitude: 6.4, longitude: 2.4 });
  state.start();
  await phone.tick(0);
  const moves: unknown[] = [];
  state.camera.connect(move => moves.push(move));
  state.followDriver();
  expect(moves).toMatchObject([{ zoom: 12, centre: { latitude: 6.4 } }, { zoom: 11 }]);
  // The button first gives its choice up, and then brings the map back.
  await state.showPosition();
  expect([state.mapMode, moves.length]).toEqual(['none', 2]);
  await state.showPosition();
  expect([state.mapMode, moves[2]]).toMatchObject(['position', { zoom: 12 }]);
});

it('a phone that does not find itself says so, until it does', async () => {
  state.start();
  await phone.tick(14_000);
  expect(state.isLost).toBe(false);
  await phone.tick(1000);
  expect(state.isLost).toBe(true);
  phone.moveTo({ latitude: 6.4, longitude: 2.4 });
  await phone.tick(0);
  expect(state.isLost).toBe(false);
});

it.each(['position', 'positionService'] as const)(
  'a driver who switches off their %s reads that it is missing, until it is back where they are',
  async name => {
    phone.moveTo({ latitude: 6.4, longitude: 2.4 });
    state.start();
    await phone.tick(0);
    void nav.push('Wallet');
    phone.permit(name, 'denied');
    nav.close(nav.top!);
    await phone.tick(25_000);
    expect(state.isLost).toBe(true);
    phone.permit(name, 'granted');
    await phone.tick(0);
    expect(state.isLost).toBe(false);
  },
);

it('the map stays near a driver whose position is missing, and finds them where they were', async () => {
  phone.moveTo({ latitude: 9.34, longitude: 2.63 });
  state.start();
  await phone.tick(0);
  phone.permit('positionService', 'denied');
  await phone.tick(10_000);
  const moves: unknown[] = [];
  state.camera.connect(move => moves.push(move));
  for (let tap = 0; tap < 2; tap++) await state.showPosition();
  expect(moves.at(-1)).toMatchObject({ centre: { latitude: 9.34 } });
  phone.permit('positionService', 'granted');
  await phone.tick(0);
  expect(state.fix).toMatchObject({ latitude: 9.34 });
});

it('the buttons above a panel that was drawn up come back with a new one', async () => {
  eligible.mockResolvedValue({ Done: false, date: undefined });
  state.start();
  state.resize(0.8);
  expect(state.showsMapButtons).toBe(false);
  await userProvider.checkEligibleVtc();
  expect(state.showsMapButtons).toBe(true);
});
