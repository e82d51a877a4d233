import 'fake-indexeddb/auto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Stamp } from '../lib/stamp';
import { preferences, secureStore } from '../phone/store';
import { AutoMoto, Preferences, User } from '../records/account';
import type { Json } from '../records/codec';
import { isReminderDue } from './store/intervals';
import { initHttpClient } from './http';
import { wholeAccount } from './refresh';
import { repository } from './repository';

/** What the back end answers to each path; a path that is not listed answers 500. */
let replies: Record<string, Json | (() => Promise<Json> | Json)>;
const asked = vi.fn<(call: { path: string; headers: Headers; body?: unknown }) => void>();
vi.stubGlobal('fetch', async (address: string, init: RequestInit) => {
  const path = `${init.method} ${new URL(address).pathname.replace('/api', '')}`;
  asked({ path, headers: new Headers(init.headers), body: init.body && JSON.parse(init.body as string) });
  if (!(path in replies)) return new Response('', { status: 500 });
  const reply = replies[path]!;
  return Response.json(typeof reply === 'function' ? await reply() : reply);
});
const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
vi.spyOn(console, 'info').mockImplementation(() => {});

const driver = User.fromJson({ id: 7, tokenSalt: 'secret', firstname: 'Afi', ville: 'Cotonou', latitude: 6.4 });
const forget = async () => {
  await repository.logOutUser();
  await repository.forgetSignIn();
  for (const key of ['last_execution_time', 'credit_wallet_remin', 'already_launched']) await preferences.remove(key);
};

beforeEach(async () => {
  await forget();
  replies = {};
  vi.clearAllMocks();
});
afterEach(() => vi.useRealTimers());

test('records read back as they were, and an unreadable one counts as none without telling what it held', async () => {
  await repository.saveUserData(driver);
  expect(await repository.fetchUser()).toEqual(driver);
  for (const damaged of ['{"tokenSalt":"secret', '{"id":"secret"}', '"secret"', { tokenSalt: 'secret' }]) {
    await preferences.set('user', damaged);
    expect(await repository.fetchUser()).toBeUndefined();
  }
  expect(warn).toHaveBeenCalledTimes(4);
  expect(JSON.stringify(warn.mock.calls)).not.toContain('secret');
});

test('signing out removes the session and leaves the phone its own', async () => {
  await repository.saveUserData(driver);
  await repository.logUser();
  await repository.saveUserPrefs(Preferences.fromJson({ userType: 'TAXIMAN' }));
  await repository.setAppLaunched();
  await repository.saveCreditWalletReminDate();
  await repository.setPassword('sealed');
  expect(await repository.getCurrentUserType()).toBe('TAXIMAN');

  expect(await repository.logOutUser()).toBe(true);
  expect(await repository.fetchUser()).toBeUndefined();
  expect(await repository.isLoggedIn()).toBe(false);
  expect(await repository.getCurrentUserType()).toBe('moto');
  expect(await repository.appLaunched()).toBe(true);
  expect(await repository.checkCreditWalletReminDate()).toBe(false);
  expect(await repository.getPassword()).toBe('sealed');

  expect(await repository.forgetSignIn()).toBe(true);
  expect(await repository.getPassword()).toBe('');
});

test('signing out tries every key, also after one that cannot be removed', async () => {
  await repository.saveUserData(driver);
  const remove = preferences.remove;
  preferences.remove = key => (key === 'logged_in' ? Promise.reject(new Error('full')) : remove(key));
  expect(await repository.logOutUser()).toBe(false);
  preferences.remove = remove;
  expect(await repository.fetchUser()).toBeUndefined();
});

test('the remembered password is never among the plain preferences', async () => {
  await repository.setPassword('sealed');
  expect(await preferences.get('pwd_driver')).toBeUndefined();
  expect(await secureStore.get('pwd_driver')).toBe('sealed');
});

const me = {
  user: { cniVerified: true, ville: 'Porto-Novo', assuranceVerified: true, firstname: 'Other', tokenSalt: 'other' },
  personne: { longitude: 2, workPlaceName: 'Dantokpa', adresse: 'Akpakpa' },
};

test('"/me" replaces only its own members of the stored account, and clears those it lacks', async () => {
  await repository.saveUserData({ ...driver, emailVerified: true });
  replies['GET /me'] = me;
  const merged = {
    ...driver,
    cniVerified: true,
    ville: 'Porto-Novo',
    longitude: 2,
    latitude: 0,
    workPlaceName: 'Dantokpa',
  };
  expect(await repository.getUser()).toEqual(merged);
  expect(await repository.fetchUser()).toEqual(merged);
  expect(await repository.getUser(wholeAccount)).toEqual({ ...merged, assuranceVerified: true, adresse: 'Akpakpa' });
});

test.each<Json>([
  { user: {} },
  { user: { cniVerified: 'oui' }, personne: {} },
  { user: {}, personne: { latitude: '6.4' } },
  [],
])('a "/me" of %j fails and changes nothing', async reply => {
  await repository.saveUserData(driver);
  replies['GET /me'] = reply;
  await expect(repository.getUser()).rejects.toThrow();
  expect(await repository.fetchUser()).toEqual(driver);
});

test('what the driver changes while "/me" is on its way stays', async () => {
  await repository.saveUserData({ ...driver, cniVerified: true });
  const changed = { adresse: 'Parakou', cniVerified: false, firstname: 'Afiavi' };
  replies['GET /me'] = async () => {
    await repository.changeUser(changed);
    return { user: { cniVerified: true }, personne: { adresse: 'Akpakpa', firstname: 'Afi' } };
  };
  expect(await repository.getUser(wholeAccount)).toMatchObject(changed);
});

test('an answer that comes after the sign-out brings nothing of the former driver back', async () => {
  const late = (reply: Json) => async () => {
    await repository.logOutUser();
    return reply;
  };
  replies = { 'GET /me': late(me), 'GET /auto_moto_vtc': late({ id: 3 }), 'GET /permis': late({ assureur: 'NSIA' }) };
  for (const refresh of [repository.getUser, repository.fetchAutoMoto, repository.retrievePermis]) {
    await repository.saveUserData(driver);
    await refresh();
  }
  expect(asked).toHaveBeenCalledTimes(3);
  expect(await repository.fetchUser()).toBeUndefined();
  expect(await repository.fetchUserAuto()).toBeUndefined();
  expect(await repository.fetchPermisLocal()).toBeUndefined();

  for (const refresh of [repository.getUser, repository.fetchAutoMoto, repository.retrievePermis]) await refresh();
  expect(asked).toHaveBeenCalledTimes(3);
});

test('the vehicle is kept when it comes, and stays as it was when the call fails', async () => {
  await repository.saveUserData(driver);
  replies['GET /auto_moto_vtc'] = { id: 3 };
  await repository.fetchAutoMoto();
  delete replies['GET /auto_moto_vtc'];
  await repository.fetchAutoMoto();
  expect(await repository.fetchUserAuto()).toEqual(AutoMoto.fromJson({ id: 3 }));
});

test('positions are uploaded every 30 seconds at most', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2025, 2, 1) });
  expect(await repository.shouldUpdatePosition()).toBe(true);
  await repository.updateLastExecutionTime();
  vi.setSystemTime(Date.now() + 29_999);
  expect(await repository.shouldUpdatePosition()).toBe(false);
  vi.setSystemTime(Date.now() + 1);
  expect(await repository.shouldUpdatePosition()).toBe(true);
});

test('the wallet reminder is put off, and comes back at its times', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2025, 2, 1, 9, 5, 7) });
  expect(await repository.checkCreditWalletReminDate()).toBe(true);
  await repository.saveCreditWalletReminDate();
  expect(await preferences.get('credit_wallet_remin')).toBe('2025-03-05 09:05:07.000');
  expect(await repository.checkCreditWalletReminDate()).toBe(false);
  await preferences.set('credit_wallet_remin', 'demain');
  expect(await repository.checkCreditWalletReminDate()).toBe(true);
});

test.each([
  [0, 1, false],
  [3, 0, false],
  [3, 1, true],
  [4, 23, true],
  [5, 0, false],
  [7, 23, false],
  [8, 0, true],
  [40, 0, true],
])('%i days and %i hours after an answer the reminder is due: %s', (days, hours, due) => {
  const answered = Stamp.of(2025, 3, 1, 9);
  expect(isReminderDue(answered.addDays(4), answered.addDays(days).add(hours * 3_600_000))).toBe(due);
});

test('a worker reports internet access with the stored token, whatever its own client carries', async () => {
  initHttpClient('');
  await repository.markUserAsInternet();
  expect(asked).not.toHaveBeenCalled();
  await repository.saveUserData(driver);
  await repository.markUserAsInternet();
  const [{ path, headers, body }] = asked.mock.lastCall!;
  expect([path, headers.get('Authorization'), body]).toEqual([
    'PUT /marquer-internet-access',
    'Bearer secret',
    undefined,
  ]);
  await repository.saveUserData({ ...driver, tokenSalt: undefined });
  await repository.markUserAsInternet();
  expect(asked.mock.lastCall![0].headers.get('Authorization')).toBe('');
});

test('rides by the hour start and end by their own calls', async () => {
  const ended = { id: 5 };
  replies = {
    'PUT /demarrer-course': {},
    'POST /taxi-horraire/demarrer-course': {},
    'PUT /terminer-course': ended,
    'POST /taxi-horraire/terminer-course': ended,
  };
  for (const hourly of [false, true]) {
    await repository.demarrerCourse(5, hourly);
    expect((await repository.terminerCourser(5, hourly)).id).toBe(5);
  }
  expect(asked.mock.calls.map(([{ path, body }]) => [path, body])).toEqual([
    ['PUT /demarrer-course', { courseId: 5 }],
    ['PUT /terminer-course', { courseId: 5, onWallet: true }],
    ['POST /taxi-horraire/demarrer-course', { courseId: 5 }],
    ['POST /taxi-horraire/terminer-course', { courseId: 5, onWallet: true }],
  ]);
});

test('only bank transfers are listed, in their order', async () => {
  const typed = (id: number, typeVirement: string) => ({ id, typeVirement });
  replies['GET /virements/bydate'] = {
    virementsTraites: [typed(1, 'VIREMENT'), typed(2, 'REMBOURSEMENT'), typed(3, 'VIREMENT')],
  };
  expect((await repository.getVirementsByDate('2025-03-01')).map(({ id }) => id)).toEqual([1, 3]);
});

test.each<Json>([{}, { id: null, statut: null }, { id: 6, statut: 'ENCOURS' }])(
  'an answer without the ride that it is about, such as %j, is none',
  async answer => {
    const end = { courseId: 5, lieuArrive: {} };
    const calls = {
      'GET /one-course': () => repository.getDemandeCourse({ courseId: 5 }),
      'PUT /terminer-course': () => repository.terminerCourser(5, false),
      'PUT /finish-course/without-demande': () => repository.finishPickup(end),
    };
    for (const [path, call] of Object.entries(calls)) {
      replies = { [path]: answer };
      await expect(call()).rejects.toMatchObject({ isLost: true });
      replies = { [path]: { id: 5 } };
      expect((await call()).id).toBe(5);
    }
  },
);

test.each([
  ['/kidway/child-by-id', () => repository.getChildById({ id: 5 })],
  ['/assistance/one-ticket', () => repository.followFeedback({ ticketId: 5 })],
])('an empty answer of %s tells of nobody and nothing', async (path, read) => {
  replies = { [`GET ${path}`]: {} };
  await expect(read()).rejects.toThrow('expected a record with its id');
  replies = { [`GET ${path}`]: { id: 5 } };
  expect((await read()).id).toBe(5);
});
