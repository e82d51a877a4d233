// Tests the road of a ride offer: every source, the ringing, the notifications, and what keeps an offer away.
import { beforeEach, expect, test, vi } from 'vitest';
import { write } from '../../data/store/keys';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { hearPlatform } from '../../lib/platform-time';
import { clock } from '../../phone/clock';
import { notifications } from '../../phone/notifications';
import { simulatePhone } from '../../phone/simulated';
import { preferences } from '../../phone/store';
import { User } from '../../records/account';
import type { OfferData } from '../../records/offer';
import { session } from '../session';
import { announce } from './announce';
import { AudioManager } from './AudioManager';
import { startOffers, takeOffer } from './intake';
import { offerInPush, offerInTap } from './messages';
import { startOfferPoll } from './poll';
import { offerMemory } from './offer-memory';

/** What the document database holds, and who follows it. */
const database = vi.hoisted(() => ({
  found: [] as object[],
  tell: undefined as undefined | ((found: object[]) => void),
}));
vi.mock('../../data/documents/database', () => ({
  liveQuery: () => ({
    listen(told: (found: object[]) => void) {
      database.tell = told;
      queueMicrotask(() => told(database.found));
      return () => (database.tell = undefined);
    },
  }),
}));
const ask = vi.hoisted(() => vi.fn());
vi.mock('../../data/documents/ask-once', () => ({ ask }));

const content = { courseId: 12, courseInfo: { id: 12, statut: 'ATTENTE' } };
const pushed = (docId: string, { type_alert = 'notifcation', secondTypeNotif = 'nouvelle_course' } = {}) => ({
  data: { type_alert, data: JSON.stringify({ secondTypeNotif, data: { ...content, docId } }) },
});
const offer = (docId: string) => offerInPush(pushed(docId))!;
const document = (id: string, receiver: unknown = 7) => ({ id, receiver, data: { ...content, docId: 'another' } });

const phone = simulatePhone();
const status = vi.spyOn(repository, 'checkCourseDriveAvail');
/** The offers shown, and the way to leave the one that stands there. */
const opened: string[] = [];
let leave = () => {};

// The app was closed while it rang.
await write('playAudio', true);
startOfferPoll();
startOffers({
  isFree: () => session.signedIn,
  prepare() {},
  async open({ docId }: OfferData) {
    opened.push(docId);
    void offerMemory.markNotificationAsProcessed(docId);
    await new Promise<void>(done => (leave = done));
  },
});

const isRinging = () => phone.sounds.length === 1;

beforeEach(async () => {
  database.found = [];
  ask.mockImplementation(async () => database.found);
  status.mockResolvedValue({ pending: false });
  leave();
  phone.setVisible(true);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  await phone.tick(0);
  opened.length = 0;
});

test('an offer that comes on four roads opens one screen and rings once', async () => {
  phone.setVisible(false);
  void announce(offer('A'));
  void takeOffer(offer('A'));
  database.tell!([document('A')]);
  database.found = [document('A')];
  await phone.tick(15_000);
  expect(phone.sounds).toEqual([{ name: 'ring' }]);
  const [notice] = phone.notices.filter(({ actions }) => actions);
  // By itself, perhaps: nobody has seen it yet.
  phone.setVisible(true);
  await phone.tick(1000);
  expect(isRinging()).toBe(true);
  void takeOffer(offerInTap({ route: '/', action: 'open_app', data: notice!.data }));
  await phone.tick(15_000);
  expect([opened, phone.sounds]).toEqual([['A'], []]);

  leave();
  await phone.tick(30_000);
  expect(opened).toEqual(['A']);
});

test.each([
  ['can still be had', { pending: true }, ['one', 'one']],
  ['is over', { pending: false }, ['other']],
])('an offer left without an answer comes back with the next look if it %s, and only once', async (_, reply, all) => {
  await write('processed_notifications', []);
  status.mockResolvedValue(reply);
  database.found = [document(all[0]!)];
  void takeOffer(offer(all[0]!));
  await phone.tick(1000);
  leave();
  await phone.tick(15_000);
  expect([opened, isRinging()]).toEqual([all, reply.pending]);
  expect(status).toHaveBeenLastCalledWith({ conducteur: 7, course: 12 });

  // By then its time is over, whatever the platform says.
  leave();
  status.mockClear();
  await phone.tick(60_000);
  expect([opened, status.mock.calls]).toEqual([all, []]);
});

test('an offer left at once stays away, also while a slow phone still writes down that it was shown', async () => {
  const update = preferences.update;
  const slow = vi.spyOn(preferences, 'update').mockImplementation(async (key, change) => {
    if (key === 'processed_notifications') await new Promise<void>(done => void clock.after(1500, done));
    return update(key, change);
  });
  database.found = [document('quick')];
  void takeOffer(offer('quick'));
  await phone.tick(600);
  leave();
  await phone.tick(2000);
  expect(opened).toEqual(['quick']);
  slow.mockRestore();
});

test('a new offer rings at once on a phone whose clock is ahead, however long the platform takes', async () => {
  status.mockReturnValue(new Promise(() => {}));
  database.tell!([{ ...document('wrong clock'), date: new Date(clock.now() - 3_600_000) }]);
  await phone.tick(600);
  expect(opened).toEqual(['wrong clock']);
});

test.each([
  ['can still be had', 'planned ride', true],
  ['is over', 'last night', false],
])('the phone rings for an old offer only if it %s', async (_, docId, pending) => {
  hearPlatform(new Date(clock.now()).toUTCString(), clock.now());
  status.mockClear().mockResolvedValue({ pending });
  database.found = [{ ...document(docId), date: new Date(clock.now() - 8 * 3_600_000) }];
  database.tell!(database.found);
  await phone.tick(60_000);
  expect(opened).toEqual(pending ? [docId] : []);
  // Whoever has never opened it in the inbox is not asked about it all day.
  expect(status.mock.calls.length).toBeLessThan(3);
});

test('a phone that was frozen in the middle of a call goes on calling for no offer that is over', async () => {
  hearPlatform(new Date(clock.now()).toUTCString(), clock.now());
  phone.setVisible(false);
  void announce(offer('long gone'));
  await phone.tick(0);
  expect(phone.notices).toMatchObject([{ stays: true }]);
  phone.setVisible(true);
  database.tell!([{ ...document('long gone'), date: new Date(clock.now() - 3_600_000) }]);
  await phone.tick(1000);
  expect(phone.notices).toEqual([]);
});

test('the late word on an old offer takes no time from a new one', async () => {
  let answer!: (reply: { pending: boolean }) => void;
  status.mockReturnValueOnce(new Promise(done => (answer = done)));
  database.tell!([{ ...document('yesterday'), date: new Date(clock.now() - 86_400_000) }]);
  await phone.tick(0);
  database.found = [document('today')];
  void takeOffer(offer('today'));
  await phone.tick(1000);
  answer({ pending: false });
  await phone.tick(0);
  status.mockResolvedValue({ pending: true });
  leave();
  await phone.tick(15_000);
  expect(opened).toEqual(['today', 'today']);
});

test('an old offer waits for a driver who has to sign in first, and is shown once, however often it was asked about', async () => {
  database.found = [{ ...document('tomorrow'), date: new Date(clock.now() - 3_600_000) }];
  status.mockRejectedValue(new HttpFailure('GET /status-demande-course', 401));
  database.tell!(database.found);
  await phone.tick(60_000);
  const answers: ((reply: { pending: boolean }) => void)[] = [];
  status.mockImplementation(() => new Promise(done => answers.push(done)));
  for (let time = 0; time < 2; time++) database.tell!(database.found);
  await phone.tick(0);
  for (const answer of answers) {
    answer({ pending: true });
    await phone.tick(1000);
    leave();
    await phone.tick(0);
  }
  expect([answers.length, opened]).toEqual([2, ['tomorrow']]);
});

test('an offer comes through although the line has died on which the background was asking', async () => {
  database.found = [document('second line')];
  ask.mockReturnValueOnce(new Promise(() => {}));
  await phone.tick(20_000);
  expect(opened).toEqual(['second line']);
});

test('each of two offers eight seconds apart rings for its own twenty', async () => {
  void takeOffer(offer('B'));
  await phone.tick(3000);
  leave();
  await phone.tick(5000);
  expect(isRinging()).toBe(false);
  void takeOffer(offer('C'));
  await phone.tick(19_999);
  expect(isRinging()).toBe(true);
  await phone.tick(1);
  expect(isRinging()).toBe(false);
  expect(opened).toEqual(['B', 'C']);
});

test('an alert that another window has just ended does not go on beside the next one', async () => {
  void takeOffer(offer('two windows'));
  await phone.tick(300);
  await write('playAudio', false);
  await AudioManager.playAudioForTenSeconds();
  expect(isRinging()).toBe(true);
  await phone.tick(20_000);
  expect(phone.sounds).toEqual([]);
});

test('an offer that comes while another one stands there follows it at once', async () => {
  void takeOffer(offer('first'));
  await phone.tick(3000);
  database.found = [document('second')];
  database.tell!(database.found);
  await phone.tick(3000);
  expect(opened).toEqual(['first']);
  leave();
  await phone.tick(600);
  expect([opened, isRinging()]).toEqual([['first', 'second'], true]);
});

test('a hidden app calls the driver four times, and takes the notification away after 20 seconds', async () => {
  const show = vi.spyOn(notifications, 'show');
  const calls = () => show.mock.calls.filter(([{ stays }]) => stays).length;
  phone.setVisible(false);
  void takeOffer(offer('D'));
  const seen: number[] = [];
  for (let second = 0; second <= 20; second += 5) {
    await phone.tick(second ? 5000 : 0);
    seen.push(calls());
  }
  expect(seen).toEqual([1, 2, 3, 4, 4]);
  expect(phone.notices.filter(({ stays }) => stays)).toEqual([]);

  // Put away by the driver, it does not come back.
  leave();
  await phone.tick(0);
  void takeOffer(offer('E'));
  await phone.tick(600);
  phone.notices = [];
  await phone.tick(20_000);
  expect(calls()).toBe(5);
  show.mockRestore();
});

test('nothing rings for another driver, nor once the driver has signed out', async () => {
  const follow = database.tell!;
  follow([document('F', 8)]);
  follow([document('F', '7')]);
  await phone.tick(600);
  void takeOffer(offer('G'));
  await phone.tick(100);
  expect(isRinging()).toBe(true);
  // On the way to its screen.
  await session.end();
  await phone.tick(600);
  expect(isRinging()).toBe(false);
  expect(database.tell).toBeUndefined();
  database.found = [document('H')];
  follow([document('H')]);
  void takeOffer(offer('H'));
  await phone.tick(30_000);
  expect([opened, phone.sounds]).toEqual([[], []]);
});

test('an offer that cannot be read is left, and the next one comes through', async () => {
  const told = vi.spyOn(console, 'error').mockReturnValue();
  database.tell!([{ ...document('I'), data: { courseId: 12, courseInfo: { id: 'tel 0161000001' } } }]);
  await phone.tick(600);
  expect(told.mock.calls.flat().join()).not.toContain('0161000001');
  void takeOffer(offer('J'));
  await phone.tick(600);
  expect(opened).toEqual(['J']);
  told.mockRestore();
});

test.each([
  ['an offer', pushed('K'), true],
  ['another kind', pushed('K', { secondTypeNotif: 'radar_alert' }), false],
  ['another alert', pushed('K', { type_alert: 'notification' }), false],
  ['no content', { data: { type_alert: 'notifcation' } }, false],
  ['an offer that waited for a frozen app', { ...pushed('K'), at: clock.now() - 40_000 }, false],
])('a push message with %s', (_, message, isOffer) => {
  expect(offerInPush(message) !== undefined).toBe(isOffer);
});
