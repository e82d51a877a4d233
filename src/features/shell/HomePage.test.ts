// Tests which ride the home shell takes for the driver's own, and what it still knows of one after a start.
import { afterEach, expect, test, vi } from 'vitest';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { write } from '../../data/store/keys';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { userProvider } from '../../holders/UserProvider';
import { clock } from '../../phone/clock';
import { simulatePhone } from '../../phone/simulated';
import { AccountValidation, User } from '../../records/account';
import { OfferData } from '../../records/offer';
import { DemandeCourse } from '../../records/ride';
import { StatisticsDay } from '../../records/statistics';
import { errands } from '../../services/errands/errands';
import { offerAnswer, pickup } from '../../services/errands/rides';
import { endedRides } from '../../services/ended-rides';
import { sendPickupInvoice, sendRideInvoice } from '../../services/invoices/jobs';
import { session } from '../../services/session';
import { _HomePageState } from './HomePage.state';

const phone = simulatePhone();
const read = vi.spyOn(repository, 'getCurrentCourse');
const ride = DemandeCourse.fromJson({ id: 5, passager: {} });

vi.mock('../../services/invoices/jobs', () => ({ sendRideInvoice: vi.fn(), sendPickupInvoice: vi.fn() }));
vi.spyOn(console, 'warn').mockReturnValue();

afterEach(() => session.end());

/** The app as it starts: the shell alone. */
async function open(start: 'INSIDE' | 'LOGIN' = 'INSIDE') {
  void nav.restart('HomePage', { start });
  const shell = new _HomePageState(nav.top as Page<'HomePage'>);
  await phone.tick(0);
  return shell;
}

test('a ride accepted above the shell is found on the way back, not while its own screen is open', async () => {
  read.mockResolvedValue(undefined);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  const shell = new _HomePageState(nav.top as Page<'HomePage'>);
  await phone.tick(0);
  expect(shell.body).toBe('HomeWithoutCourse');

  let answer!: (found: DemandeCourse) => void;
  void nav.push('Courses');
  read.mockReturnValueOnce(new Promise(done => (answer = done)));
  nav.close(nav.top!);
  void nav.push('DetailsCourses', { travelRequest: ride, back: true });
  answer(ride);
  await phone.tick(0);
  expect(shell.body).toBe('HomeWithoutCourse');

  read.mockResolvedValue(ride);
  // Nor over what the driver writes.
  const uncover = nav.pages[0]!.addLayer({ back() {} });
  nav.close(nav.top!);
  await phone.tick(0);
  expect(shell.body).toBe('HomeWithoutCourse');
  uncover();
  expect(shell.body).toBe('DetailsCourses');
});

test('a ride stands in the shell or above it, not in both, also where the platform’s first word comes late', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  read.mockRejectedValueOnce(new HttpFailure('GET /conducteur/course-encours')).mockResolvedValue(ride);
  const shell = await open();
  void nav.push('DetailsCourses', { travelRequest: ride, back: true });
  await phone.tick(10_000);
  expect(shell.body).toBe('HomeWithoutCourse');
  nav.back();
  await phone.tick(0);
  expect(shell.body).toBe('DetailsCourses');
});

test('a driver who awaits rides learns by themselves of one that has begun elsewhere, and of a session that has run out', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  read.mockResolvedValue(undefined);
  const shell = await open();
  // A question that was refused is not the last one.
  read.mockRejectedValueOnce(new HttpFailure('GET /conducteur/course-encours', 429));
  await phone.tick(60_000);
  read.mockResolvedValue(ride);
  await phone.tick(60_000);
  expect(shell.body).toBe('DetailsCourses');

  read.mockResolvedValue(undefined);
  await open();
  phone.setVisible(false);
  read.mockClear();
  await phone.tick(600_000);
  expect(read).not.toHaveBeenCalled();
  phone.setVisible(true);
  expect(read).toHaveBeenCalledTimes(1);

  // One refusal may come from a limit by now.
  let status = 200;
  vi.stubGlobal('fetch', async () => Response.json({}, { status }));
  read.mockRejectedValue(new HttpFailure('GET /conducteur/course-encours', 403, {}, 'secret'));
  await phone.tick(60_000);
  expect(nav.top?.name).toBe('HomePage');
  status = 403;
  await phone.tick(60_000);
  expect(nav.top?.name).toBe('LoginPage');
});

test('what the account lacks is asked for once the driver has closed the form that they have opened meanwhile', async () => {
  const validation = vi.spyOn(repository, 'checkAccountValidate').mockResolvedValue(AccountValidation.fromJson({}));
  read.mockResolvedValue(undefined);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  const shell = await open();
  const close = nav.top!.addLayer({ back() {} });
  void shell.checks.start();
  await phone.tick(0);
  expect(nav.top?.name).toBe('HomePage');
  close();
  await phone.tick(0);
  expect(nav.top?.name).toBe('PreferencesUpdaterPage');
  validation.mockRestore();
});

test('the ride in progress is shown as the phone remembers it, until the platform has its word', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  read.mockResolvedValue(ride);
  await open();

  /** The app starts anew, with the same driver. */
  const restart = async () => {
    await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
    return open();
  };
  read.mockRejectedValue(new HttpFailure('GET /conducteur/course-encours'));
  expect((await restart()).body).toBe('DetailsCourses');
  read.mockReturnValue(new Promise(() => {}));
  expect((await restart()).body).toBe('DetailsCourses');

  // The platform's word counts, now and from then on.
  read.mockResolvedValue(undefined);
  expect((await open()).body).toBe('HomeWithoutCourse');
  read.mockRejectedValue(new HttpFailure('GET /conducteur/course-encours'));
  expect((await open()).body).toBe('HomeWithoutCourse');
});

test('on a bad line the home screen stays under the driver’s finger', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  const lost = new HttpFailure('GET');
  read.mockRejectedValueOnce(lost).mockResolvedValue(undefined);
  const validation = vi.spyOn(repository, 'checkAccountValidate').mockRejectedValueOnce(lost);
  validation.mockResolvedValue(AccountValidation.fromJson({}));
  const shell = await open();
  const [home] = nav.pages;
  void shell.checks.start();
  await phone.tick(60_000);
  expect(nav.pages).toEqual([home]);
  validation.mockRestore();
});

test('a driver whose session has run out signs in again, also when the first question was lost on the road', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  read.mockRejectedValueOnce(new HttpFailure('GET /conducteur/course-encours'));
  read.mockRejectedValue(new HttpFailure('GET /conducteur/course-encours', 401, {}, 'secret'));
  await open();
  await phone.tick(60_000);
  expect(nav.top?.name).toBe('LoginPage');
});

test.each([
  ['only just now', 0],
  ['a while ago', 1],
  ['without an answer to one question', 1],
  ['for another driver', 1],
])(
  'what was asked for ahead of the shell, %s, is asked for again %i times, and once by the next shell',
  async (...given) => {
    const [when, again] = given;
    vi.stubGlobal('fetch', () => Promise.reject(new TypeError('no network')));
    const eligible = vi.spyOn(repository, 'eligibleVtc').mockResolvedValue({ Done: true, date: undefined });
    const questions = [
      eligible,
      vi.spyOn(repository, 'getStatisticsDay').mockResolvedValue(StatisticsDay.fromJson({})),
      vi.spyOn(repository, 'bornesDistancesVtc').mockResolvedValue({ minimum: 1, maximum: 30 }),
      vi.spyOn(repository, 'checkIfOnline').mockResolvedValue({ online: true, rayon: 5, kidway: 'NONE' }),
    ];
    if (when.startsWith('without')) eligible.mockRejectedValueOnce(new HttpFailure('GET /eligible-vtc'));
    read.mockResolvedValue(undefined);
    await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
    void userProvider.prefetch();
    await phone.tick(when === 'a while ago' ? 5000 : 0);
    if (when === 'for another driver') await session.start(User.fromJson({ id: 8, tokenSalt: 'another' }));

    for (const times of [again, 1]) {
      for (const question of questions) question.mockClear();
      void (await open()).start();
      await phone.tick(0);
      for (const question of questions) expect(question).toHaveBeenCalledTimes(times);
    }
  },
);

test('a driver whom the platform turns away as soon as they have signed in reads why', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  const message = 'Votre compte est suspendu.';
  read.mockRejectedValue(new HttpFailure('GET /conducteur/course-encours', 403, { message }, 'secret'));
  await open('LOGIN');
  expect([nav.top?.name, messages.current?.text]).toEqual(['LoginPage', message]);
});

test.each([401, 403, 498])('a %i sends its driver to the sign-in, and the phone awaits no rides', async status => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'old' }));
  await repository.setOnlineStatus(true);
  read.mockRejectedValue(new HttpFailure('GET /conducteur/course-encours', status));
  await open();
  expect([nav.top?.name, await repository.getOnlineStatus()]).toEqual(['LoginPage', false]);
});

const takeRide = () => repository.saveCurrentRide(ride);
test.each([
  [403, 'ride', takeRide],
  [401, 'ride', takeRide],
  [
    403,
    'offer',
    () => void nav.push('ShowCourseAppLaunch', OfferData.fromJson({ docId: 'a', courseId: 5, courseInfo: {} })),
  ],
])(
  'a single %i costs no driver the %s in hand when the home screen opens, the end of the session does',
  async (refusal, _, take) => {
    for (const [status, end] of [
      [200, false],
      [refusal, true],
    ] as const) {
      await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
      vi.stubGlobal('fetch', async () => Response.json({}, { status }));
      read.mockRejectedValue(new HttpFailure('GET /conducteur/course-encours', refusal, {}, 'secret'));
      void nav.restart('HomePage', { start: 'INSIDE' });
      await take();
      void new _HomePageState(nav.pages[0] as Page<'HomePage'>);
      await phone.tick(0);
      expect(nav.top?.name === 'LoginPage').toBe(end);
    }
  },
);

test('nor does a single one for the vehicle or the preferences, when the phone has closed the app behind the map', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  read.mockResolvedValue(ride);
  const asked = new Set<string>();
  vi.stubGlobal('fetch', async (address: string) => {
    const status = asked.has(address) ? 200 : 401;
    asked.add(address);
    return Response.json({}, { status });
  });
  void (await open()).start();
  await phone.tick(1000);
  expect(nav.top?.name).toBe('HomePage');
});

test.each([
  ['a street pickup', pickup.name, { tel: '01' }, {}, 'ClickCollect'],
  ['an accepted ride', offerAnswer.name, { courseId: 5, accepted: true }, { passager: {} }, 'DetailsCourses'],
])('%s that begins only after the phone has closed the app is shown', async (_, kind, given, more, screen) => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  await write('errands', [{ kind, given, id: 'a', driver: 7, since: clock.now() }]);
  read.mockResolvedValue(undefined);
  const look = vi.spyOn(repository, 'getDemandeCourse').mockResolvedValue(DemandeCourse.fromJson({ id: 5 }));
  const shell = await open();
  errands.start();
  await phone.tick(5000);
  expect(shell.body).toBe('HomeWithoutCourse');
  const begun = DemandeCourse.fromJson({ id: 5, tel: '01', conducteur: { id: 7 }, ...more });
  read.mockResolvedValue(begun);
  look.mockResolvedValue(begun);
  await phone.tick(20_000);
  expect(shell.body).toBe(screen);
});

test('the vehicle of a driver who is new on this phone is asked for until it comes: no street pickup begins without it', async () => {
  const fetch = vi.fn(async () => Response.json({ type: 'ZEM' })).mockRejectedValue(new TypeError('no network'));
  vi.stubGlobal('fetch', fetch);
  read.mockResolvedValue(undefined);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void (await open()).start();
  await phone.tick(1000);
  fetch.mockImplementation(async () => Response.json({ type: 'ZEM' }));
  await phone.tick(30_000);
  expect((await repository.fetchUserAuto())?.type).toBe('ZEM');
});

test('account, licence, photos and push address are asked for and told once more when a dead line is back', async () => {
  const fetch = vi.fn<(address: string) => Promise<Response>>().mockRejectedValue(new TypeError('no network'));
  vi.stubGlobal('fetch', fetch);
  const tell = vi.spyOn(FirebaseAPI, 'initUser').mockResolvedValue();
  const asked = () =>
    fetch.mock.calls
      .map(([address]) => address.replace(/.*\/api/, ''))
      .filter(path => /^\/(me|permis|me\/cni)$/.test(path));
  read.mockResolvedValue(undefined);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void (await open()).start();
  await phone.tick(1000);
  fetch.mockReset().mockImplementation(async () => Response.json({ user: {}, personne: {} }));
  await phone.tick(300_000);
  expect([asked().toSorted(), tell.mock.calls.length]).toEqual([['/me', '/me/cni', '/permis'], 2]);
});

test('a phone that has got no push address at first asks for it again, and once only', async () => {
  const tell = vi.spyOn(FirebaseAPI, 'initUser').mockReset().mockResolvedValue();
  tell.mockRejectedValueOnce(new Error('The push service does not answer'));
  vi.stubGlobal('fetch', async () => Response.json({ user: {}, personne: {} }));
  read.mockResolvedValue(undefined);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void (await open()).start();
  await phone.tick(3_600_000);
  expect(tell).toHaveBeenCalledTimes(2);
});

test('a ride that is told after its driver has signed out is kept for nobody', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  let answer!: (found: DemandeCourse) => void;
  read.mockReturnValue(new Promise(done => (answer = done)));
  await open();
  await session.end();
  void nav.restart('LoginPage');
  await session.start(User.fromJson({ id: 8, tokenSalt: 'another' }));
  answer(ride);
  await phone.tick(0);
  expect(await repository.fetchCurrentRide()).toBeUndefined();
});

test.each([
  ['a ride', { passager: {} }, sendRideInvoice, 'DetailsCourses'],
  ['a street pickup', {}, sendPickupInvoice, 'PickupDetails'],
])(
  'the end of %s that the app has missed is shown once, and its invoice sent until it has arrived',
  async (...given) => {
    const [, more, send, screen] = given;
    vi.mocked(send).mockReset().mockResolvedValue(false);
    await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
    await endedRides.remember(5);
    read.mockResolvedValue(undefined);
    const ended = DemandeCourse.fromJson({ id: 5, statut: 'TERMINEE', ...more });
    vi.spyOn(repository, 'getDemandeCourse').mockResolvedValue(ended);
    const screens = async () => {
      await open();
      await phone.tick(0);
      return nav.pages.map(({ name }) => name);
    };
    expect(await screens()).toEqual(['HomePage', screen]);
    // The screen itself tells when it shows the price.
    await endedRides.markSeen(5);
    vi.mocked(send).mockResolvedValue(true);
    expect(await screens()).toEqual(['HomePage']);
    expect(await screens()).toEqual(['HomePage']);
    expect(send).toHaveBeenCalledTimes(2);
  },
);

test('the end of a ride is looked for until the network lets it through, and not over what the driver does', async () => {
  vi.mocked(sendRideInvoice).mockReset().mockResolvedValue(true);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  await endedRides.remember(5);
  read.mockResolvedValue(undefined);
  const look = vi.spyOn(repository, 'getDemandeCourse').mockRejectedValue(new HttpFailure('GET /one-course'));
  await open();
  // The driver is faster than the reply.
  let answer!: (found: DemandeCourse) => void;
  look.mockReturnValueOnce(new Promise(done => (answer = done)));
  await phone.tick(60_000);
  void nav.push('Wallet');
  const ended = DemandeCourse.fromJson({ id: 5, statut: 'TERMINEE', passager: {} });
  look.mockResolvedValue(ended);
  answer(ended);
  await phone.tick(60_000);
  expect(nav.top!.name).toBe('Wallet');
  nav.back();
  await phone.tick(60_000);
  expect(nav.pages.map(({ name }) => name)).toEqual(['HomePage', 'DetailsCourses']);
  expect(sendRideInvoice).toHaveBeenCalledTimes(1);
});

test('an invoice that the platform cannot take for an hour does not cost its driver data all the time', async () => {
  const send = vi.mocked(sendRideInvoice).mockReset().mockResolvedValue(false);
  await session.start(User.fromJson({ id: 8, tokenSalt: 'secret' }));
  await endedRides.remember(6);
  await endedRides.markSeen(6);
  read.mockResolvedValue(undefined);
  const ended = DemandeCourse.fromJson({ id: 6, statut: 'TERMINEE', passager: {} });
  const look = vi.spyOn(repository, 'getDemandeCourse').mockReset().mockResolvedValue(ended);
  await open();
  await phone.tick(60_000);
  expect(send).toHaveBeenCalledTimes(2);
  await phone.tick(3_600_000);
  expect(send.mock.calls.length).toBeLessThan(10);
  expect(look.mock.calls.length).toBeLessThan(10);
});
