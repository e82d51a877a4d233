// Tests what ends a ride offer, and that an accept is neither lost nor sent twice, under a clock turned by hand.
import { beforeEach, expect, test, vi } from 'vitest';
import { read as readKept, write } from '../../data/store/keys';
import { HttpFailure } from '../../data/http';
import * as maps from '../../data/maps';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { websocketProvider } from '../../holders/WebsocketProvider';
import { clock } from '../../phone/clock';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { OfferData } from '../../records/offer';
import { DemandeCourse } from '../../records/ride';
import { session } from '../../services/session';
import { apart } from './offer-map';
import { _ShowCourseAppLaunchState } from './ShowCourseAppLaunch.state';

vi.mock('../../data/socket', () => ({ initSocket: vi.fn(), joinCourse: vi.fn() }));
vi.spyOn(maps, 'getWay').mockRejectedValue(new Error('No way'));
vi.spyOn(console, 'warn').mockReturnValue();
const phone = simulatePhone();
const status = vi.spyOn(repository, 'checkCourseDriveAvail');
const read = vi.spyOn(repository, 'getDemandeCourse');
const send = vi.spyOn(repository, 'acceptOrRejetDemandeCourse');
const join = vi.spyOn(websocketProvider, 'joinCourse').mockReturnValue();

const free = { id: 12, statut: 'ATTENTE' };
const ours = { id: 12, statut: 'ACCEPTEE', conducteur: { id: 7 } };
const theirs = { ...ours, conducteur: { id: 8 } };
const lost = new HttpFailure('PUT /action-course');
const late = new HttpFailure('PUT /action-course', undefined, {}, '', new DOMException('', 'TimeoutError'));
const refused = new HttpFailure('PUT /action-course', 409);

/** What the platform knows of the ride from now on; nothing when it cannot be reached. */
function ride(json?: object) {
  if (json) read.mockImplementation(async () => DemandeCourse.fromJson(json));
  else read.mockRejectedValue(lost);
}
let last = 0;
const offer = (courseInfo: object, docId = `offer ${++last}`) =>
  OfferData.fromJson({ docId, courseId: 12, courseInfo });
/** The offer above another page. */
function open(courseInfo: object = free, docId?: string) {
  void nav.restart('Wallet');
  void nav.push('ShowCourseAppLaunch', offer(courseInfo, docId));
  return new _ShowCourseAppLaunchState(nav.top as Page<'ShowCourseAppLaunch'>);
}
const shown = () => nav.pages.map(page => page.name).join();
const closeTo = (value: number) => expect.closeTo(value, 9);
const OFFER = 'Wallet,ShowCourseAppLaunch';

beforeEach(async () => {
  await session.end();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  status.mockReset().mockResolvedValue({ pending: true });
  send.mockReset().mockResolvedValue(undefined);
  join.mockClear();
  ride(free);
});

test('the countdown closes the offer on its 25th second', async () => {
  const state = open();
  await phone.tick(24_000);
  expect([state.remaining, shown()]).toEqual([1, OFFER]);
  await phone.tick(1000);
  expect([state.remaining, state.choice, shown()]).toEqual([0, 'none', 'Wallet']);
});

test('a phone that has slept has missed seconds, and tells the truth on its next one', async () => {
  const state = open();
  const awake = clock.now;
  const sleep = (ms: number) => vi.spyOn(clock, 'now').mockImplementation(() => awake() + ms);
  await phone.tick(2000);
  sleep(14_000);
  await phone.tick(1000);
  expect([state.remaining, shown()]).toEqual([8, OFFER]);
  // Nor does a clock that is put back give any more of them.
  sleep(-3_600_000);
  await phone.tick(2000);
  expect(state.remaining).toBe(7);
  sleep(60_000);
  await phone.tick(1000);
  expect(shown()).toBe('Wallet');
  vi.mocked(clock.now).mockRestore();
});

test.each<[string, () => void, string]>([
  ['is still free', () => {}, OFFER],
  ['is closed to this driver', () => status.mockResolvedValue({ pending: false }), 'Wallet'],
  ['has been withdrawn', () => ride({ ...free, statut: 'EXPIREE' }), 'Wallet'],
  ['has another driver', () => ride(theirs), 'Wallet'],
  ['has this driver, who accepted elsewhere', () => ride(ours), 'HomePage'],
  ['the platform refuses to show', () => read.mockRejectedValue(new HttpFailure('GET /one-course', 404)), 'Wallet'],
  [
    'the platform was asked for too often',
    () => [status, read].forEach(ask => ask.mockRejectedValue(new HttpFailure('GET /', 429))),
    OFFER,
  ],
])('a ride that %s', async (_, happen, after) => {
  const state = open();
  happen();
  await phone.tick(999);
  expect(shown()).toBe(OFFER);
  await phone.tick(1);
  expect(shown()).toBe(after);
  // A home shell that is there already is not opened again.
  const top = nav.top;
  await phone.tick(3000);
  expect([nav.top, state.isLineGone]).toEqual([top, false]);
});

test('a gap in the network closes no offer: its time goes on, and the driver hears why nothing else does', async () => {
  const state = open();
  await phone.tick(5000);
  ride();
  status.mockRejectedValue(lost);
  await phone.tick(2000);
  expect([state.isLineGone, shown()]).toEqual([false, OFFER]);
  await phone.tick(3000);
  expect([state.isLineGone, state.choice, state.remaining, shown()]).toEqual([true, 'answer', 15, OFFER]);
  ride(free);
  await phone.tick(1000);
  expect([state.isLineGone, shown()]).toEqual([false, OFFER]);
  ride();
  await phone.tick(14_000);
  expect(shown()).toBe('Wallet');
});

test('an offer that comes back has what is left of its time', async () => {
  open(free, 'left');
  await phone.tick(8000);
  nav.back();
  await phone.tick(7000);
  const state = open(free, 'left');
  await phone.tick(0);
  expect(state.remaining).toBe(10);
  await phone.tick(10_000);
  expect(shown()).toBe('Wallet');
});

test.each([
  ['is refused at once', 0, refused],
  ['is refused after the ride has told it', 1500, refused],
  ['has no reply', 0, late],
])('a driver whose accept %s hears that it has failed, and is back where they were', async (_, delay, failure) => {
  const state = open();
  await phone.tick(1000);
  send.mockImplementation(async () => {
    ride({ ...free, statut: 'EXPIREE' });
    status.mockResolvedValue({ pending: false });
    await new Promise<void>(done => void clock.after(delay, done));
    throw failure;
  });
  state.accept();
  await phone.tick(2500);
  expect([messages.current?.text, shown()]).toEqual(['Une erreur est survenue.', 'Wallet']);
});

test.each([
  ['accept', free, 'Demande de course acceptée', 'Wallet,DetailsCourses'],
  ['accept', { ...free, planifier: true }, 'Demande de course acceptée', 'HomePage'],
  ['decline', free, 'Demande de course rejetée', 'Wallet'],
] as const)('%s', async (answer, courseInfo, message, after) => {
  const state = open(courseInfo);
  ride(courseInfo);
  await phone.tick(1000);
  state[answer]();
  state[answer]();
  await phone.tick(0);
  expect(send.mock.calls).toEqual([[{ courseId: 12, accepted: answer === 'accept' }]]);
  expect(messages.current?.text).toBe(message);
  expect(phone.vibrations.at(-1)).toEqual([]);
  // What the platform says of the ride from now on is no news.
  ride(answer === 'accept' ? ours : free);
  status.mockResolvedValue({ pending: false });
  await phone.tick(3000);
  expect([state.choice, shown()]).toEqual(['none', OFFER]);
  await phone.tick(1000);
  expect(shown()).toBe(after);
  expect(join).toHaveBeenCalledTimes(answer === 'accept' ? 1 : 0);
});

test('a driver who has the ride does not hear that it is gone, from a reply that left before theirs', async () => {
  const state = open();
  let reply!: (status: { pending: boolean }) => void;
  status.mockReturnValueOnce(new Promise(done => (reply = done)));
  await phone.tick(1000);
  state.accept();
  await phone.tick(0);
  reply({ pending: false });
  await phone.tick(0);
  expect([messages.current?.text, shown()]).toEqual(['Demande de course acceptée', OFFER]);
});

test('nor does one who has left the offer before the ride has told them that it is theirs', async () => {
  const state = open();
  send.mockRejectedValueOnce(late);
  state.accept();
  await phone.tick(500);
  let reply!: (status: { pending: boolean }) => void;
  status.mockReturnValueOnce(new Promise(done => (reply = done)));
  let tell!: (ride: DemandeCourse) => void;
  read.mockReturnValueOnce(new Promise(done => (tell = done)));
  await phone.tick(500);
  nav.back();
  tell(DemandeCourse.fromJson(ours));
  await phone.tick(0);
  reply({ pending: false });
  await phone.tick(0);
  expect([messages.current?.text, shown()]).toEqual(["Acceptation de la course : c'est fait.", 'HomePage']);
});

test.each([
  ['has arrived', true],
  ['is still on its way', false],
])('a driver who leaves an offer when its decline %s reads nothing of it over the next one', async (_, isQuick) => {
  let reply = () => {};
  send.mockReturnValueOnce(new Promise<void>(done => (reply = done)));
  await phone.tick(10_000);
  open().decline();
  if (isQuick) reply();
  await phone.tick(0);
  expect(messages.current?.text).toBe(isQuick ? 'Demande de course rejetée' : undefined);
  // The first time may only hide the wait dialog.
  for (const _ of [1, 2]) nav.back();
  void nav.push('ShowCourseAppLaunch', offer(free));
  reply();
  await phone.tick(0);
  expect([messages.current, shown()]).toEqual([undefined, OFFER]);
});

test('a refused accept is told, the time goes on, and the offer is one like any other', async () => {
  const state = open();
  send.mockRejectedValueOnce(refused);
  state.accept();
  await phone.tick(2000);
  expect(messages.current?.text).toBe('Une erreur est survenue.');
  expect([state.choice, state.remaining, shown()]).toEqual(['answer', 23, OFFER]);
  messages.clearError();
  ride(theirs);
  await phone.tick(1000);
  // It closes without another word, and no new home screen comes over what the driver was doing.
  expect([messages.current, shown()]).toEqual([undefined, 'Wallet']);
});

test('an accept that has arrived without a reply counts, and is not sent again', async () => {
  const state = open();
  send.mockImplementation(async () => {
    ride(ours);
    throw lost;
  });
  state.accept();
  await phone.tick(0);
  expect([messages.current?.text, send.mock.calls.length]).toEqual(['Demande de course acceptée', 1]);
  expect(join).toHaveBeenCalledTimes(1);
});

test('an accept that takes long has not failed, and is not lost from sight, whatever the platform knows first', async () => {
  const state = open();
  send.mockRejectedValueOnce(late);
  state.accept();
  await phone.tick(2000);
  status.mockResolvedValue({ pending: false });
  await phone.tick(2000);
  expect([state.choice, state.isSending, shown(), messages.current]).toEqual(['answer', false, OFFER, undefined]);
  ride(ours);
  await phone.tick(1000);
  expect([shown(), messages.current?.text]).toEqual([OFFER, 'Demande de course acceptée']);
  expect([send.mock.calls.length, join.mock.calls.length]).toEqual([1, 1]);
});

test('an accept that does not arrive in time has failed, and one that arrives even later is told', async () => {
  const state = open();
  await phone.tick(20_000);
  send.mockRejectedValueOnce(late);
  state.accept();
  await phone.tick(4000);
  expect([shown(), messages.current]).toEqual([OFFER, undefined]);
  await phone.tick(1000);
  expect([shown(), messages.current?.text]).toEqual(['HomePage', 'Une erreur est survenue.']);
  ride(ours);
  await phone.tick(15_000);
  expect(messages.current?.text).toBe("Acceptation de la course : c'est fait.");
});

test('an accept of which the platform says no more keeps no other offer away', async () => {
  const state = open();
  send.mockRejectedValueOnce(late);
  state.accept();
  await phone.tick(1000);
  read.mockRejectedValue(new HttpFailure('GET /one-course', 404));
  await phone.tick(23_000);
  expect(shown()).toBe(OFFER);
  await phone.tick(1000);
  expect([shown(), messages.current?.text]).toEqual(['HomePage', 'Une erreur est survenue.']);
});

test('a decline that takes long has not failed, and ends with the offer', async () => {
  const state = open();
  send.mockRejectedValueOnce(late);
  vi.spyOn(repository, 'checkIfConducteurReply').mockResolvedValue({ statut: 'REFUSEE' });
  state.decline();
  await phone.tick(2000);
  expect([state.choice, shown(), messages.current]).toEqual(['answer', OFFER, undefined]);
  status.mockResolvedValue({ pending: false });
  await phone.tick(1000);
  expect([shown(), messages.current]).toEqual(['Wallet', undefined]);
  // The next offer may stand there by now.
  await phone.tick(15_000);
  expect(messages.current).toBeUndefined();
});

test('an accept that fails at once on a silent line leaves time for another try, which waits no longer', async () => {
  const state = open();
  send.mockRejectedValueOnce(lost);
  read.mockReturnValue(new Promise(() => {}));
  state.accept();
  await phone.tick(2000);
  expect([state.isSending, state.choice, messages.current]).toEqual([false, 'answer', undefined]);
  state.accept();
  await phone.tick(2000);
  expect([send.mock.calls.length, state.answer]).toEqual([2, 'accepted']);
});

test('without a network an accepted offer stays until the ride has told, even when its time is over', async () => {
  const state = open();
  send.mockRejectedValue(lost);
  status.mockRejectedValue(lost);
  ride();
  state.accept();
  await phone.tick(3000);
  expect([state.choice, shown()]).toEqual(['answer', OFFER]);
  // Another try goes out, also while nobody can tell whether the last one has arrived.
  state.accept();
  await phone.tick(0);
  expect(send).toHaveBeenCalledTimes(2);
  await phone.tick(30_000);
  expect([state.choice, shown()]).toEqual(['wait', OFFER]);
  ride(ours);
  await phone.tick(1000);
  expect(messages.current?.text).toBe('Demande de course acceptée');
  expect(join).toHaveBeenCalledTimes(1);
});

test('an accepted ride is known to the phone at once: it may close the app before the ride’s own screen is there', async () => {
  const state = open();
  vi.spyOn(repository, 'getCurrentCourse').mockRejectedValue(lost);
  state.accept();
  await phone.tick(0);
  expect([shown(), (await repository.fetchCurrentRide())?.id]).toEqual([OFFER, 12]);
});

test('a reply that keeps the driver waiting decides over the end of the time', async () => {
  const state = open();
  await phone.tick(24_000);
  let reply = () => {};
  send.mockReturnValue(new Promise(done => (reply = () => done(undefined))));
  state.accept();
  await phone.tick(3000);
  expect(shown()).toBe(OFFER);
  nav.back();
  nav.back();
  expect(shown()).toBe(OFFER);
  reply();
  await phone.tick(0);
  // The back key need not wait for the message to close.
  nav.back();
  expect(shown()).toBe('Wallet,DetailsCourses');
});

test('a decline whose reply takes long keeps nobody waiting', async () => {
  const state = open();
  send.mockReturnValue(new Promise(() => {}));
  state.decline();
  // The first press hides the wait dialog.
  nav.back();
  nav.back();
  expect(shown()).toBe('Wallet');

  const late = open();
  await phone.tick(24_000);
  late.decline();
  await phone.tick(1000);
  expect(shown()).toBe('Wallet');
});

test.each([
  ['a free ride', free, 'answer'],
  ['an expired one', { ...free, statut: 'EXPIREE' }, 'leave'],
  ["another driver's", theirs, 'leave'],
  ["this driver's", ours, 'none'],
])('%s offers its choice', (_, courseInfo, choice) => {
  expect(open(courseInfo).choice).toBe(choice);
});

test('with nothing beneath it, the offer gives way to the home shell', () => {
  void nav.clearTo('ShowCourseAppLaunch', offer(free));
  const alone = new _ShowCourseAppLaunchState(nav.top as Page<'ShowCourseAppLaunch'>);
  alone.leave();
  expect(shown()).toBe('HomePage');
});

test('an offer that was shown is remembered once, among the 100 newest', async () => {
  const ids = Array.from({ length: 100 }, (_, index) => String(index));
  await write('processed_notifications', ids);
  open(free, 'A');
  await phone.tick(0);
  open(free, 'A');
  await phone.tick(0);
  expect(await readKept('processed_notifications')).toEqual([...ids.slice(1), 'A']);
});

test.each([
  [150, 0.0008],
  [450, 0.0005],
  [800, 0.0003],
  [1200, 0],
])('places %i m apart are drawn %f degrees further from each other', (metres, by) => {
  const depart = { latitude: 6.37, longitude: 2.41 };
  const arrivee = { latitude: 6.37 + metres / 111_319, longitude: 2.41 };
  const [from, to] = apart(depart, arrivee);
  expect([from.latitude - depart.latitude, from.longitude - depart.longitude]).toEqual([by, by].map(closeTo));
  expect([to.latitude - arrivee.latitude, to.longitude - arrivee.longitude]).toEqual([-by, -by].map(closeTo));
});
