// Tests what a failed call says, and that a refused token ends its own session and no later one.
import { autorun } from 'mobx';
import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { DemandeCourse } from '../records/ride';
import { session } from '../services/session';
import { ErrorMessage, ErrorUtils, failureText, signInAgain } from './errors';
import { goToSignIn } from './home';
import { messages } from './messages';
import { nav } from './navigator';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const failure = (status?: number, body?: unknown, token = 'old') => new HttpFailure('GET /me', status, body, token);

test.each<[unknown, string]>([
  ...[400, 401, 404, 409, 498].map(
    status => [failure(status, { message: 'Déjà fait' }), 'Déjà fait'] as [unknown, string],
  ),
  [failure(403, { message: 'Forbidden' }), 'Une erreur est survenue.'],
  [failure(500, { message: 'Stack trace' }), 'Une erreur est survenue.'],
  [failure(409, { message: { code: 3 } }), 'Une erreur est survenue.'],
  [failure(409, 'Déjà fait'), 'Une erreur est survenue.'],
  [failure(), 'Une erreur est survenue.'],
  [new TypeError('x is undefined'), 'Une erreur est survenue.'],
])('%s says "%s"', (error, text) => {
  expect(failureText(error)).toBe(text);
});

const general = 'Une erreur est survenue.';
const taken = { message: 'Ce numéro est déjà pris.' };
test.each([
  ['handleLoginError', failure(404), "Cet utilisateur n'existe pas."],
  ['handleLoginError', failure(400, taken), 'Identifiants incorrects. Veuillez réessayer.'],
  ['handleLoginError', failure(401, taken), general],
  ['handleLoginError', failure(), general],
  ['handleSigninError', failure(400, taken), taken.message],
  ['handleSigninError', failure(409, taken), taken.message],
  ['handleSigninError', failure(422, taken), taken.message],
  ['handleSigninError', failure(409, {}), general],
  ['handleSigninError', failure(500, taken), general],
  ['handleSigninError', new TypeError('no record'), general],
  ['getErrorMessage', failure(500, taken), taken.message],
  ['getErrorMessage', failure(400, { message: ['Trop lourd.', 'Trop petit.'] }), 'Trop lourd. Trop petit.'],
  ['getErrorMessage', failure(413, '<html>'), general],
  ['getErrorMessage', failure(), general],
  ['getErrorMessage', new TypeError('no record'), general],
] as const)('%s says of %s: %s', (name, error, text) => {
  expect(ErrorUtils[name](error)).toBe(text);
});

test.each([
  [failure(401), 'HomePage'],
  [failure(498), 'HomePage'],
  [failure(401, undefined, 'older'), 'DetailsCourses'],
  [failure(409), 'DetailsCourses'],
  [failure(), 'DetailsCourses'],
])('after "%s" a driver at work is on %s', async (error, name) => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'old' }));
  void nav.clearTo('DetailsCourses', { travelRequest: DemandeCourse.fromJson({}) });
  signInAgain(error);
  expect(nav.top?.name).toBe(name);
});

test('two refused calls show one message, then one login page; whoever signs in again stays', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'old' }));
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  const logins = new Set<unknown>();
  const stop = autorun(() => nav.shows('LoginPage') && logins.add(nav.top));
  void ErrorMessage(failure(401, { message: 'Session expirée' }));
  await phone.tick(1000);
  void ErrorMessage(failure(401, { message: 'Session expirée' }));
  await phone.tick(3999);
  expect(messages.current?.text).toBe('Session expirée');
  expect([nav.top?.name, session.signedIn]).toEqual(['HomePage', true]);
  await phone.tick(1);
  expect(messages.current).toBeUndefined();
  expect([nav.top?.name, session.signedIn]).toEqual(['LoginPage', false]);
  await phone.tick(0);
  stop();
  expect(logins.size).toBe(1);

  // One more answer from before comes late.
  void ErrorMessage(failure(401, { message: 'Session expirée' }));
  await session.start(User.fromJson({ id: 7, tokenSalt: 'new' }));
  await phone.tick(20_000);
  expect(session.signedIn).toBe(true);
});

test.each([
  [7, { about: 'Ponctuel' }],
  [8, {}],
])('driver %i signs in after a refused token of driver 7 and finds %j typed', async (id, typed) => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'old' }));
  await repository.saveTyped('form', { about: 'Ponctuel' });
  void ErrorMessage(failure(401, { message: 'Session expirée' }));
  await phone.tick(5000);
  expect([session.signedIn, await repository.fetchUser()]).toEqual([false, undefined]);
  await session.start(User.fromJson({ id, tokenSalt: 'new' }));
  expect(await repository.fetchTyped('form')).toEqual(typed);
});

test('a driver who has begun to sign in anew is left alone by the refusals that come late', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'old' }));
  void nav.restart('HomePage', { start: 'INSIDE' });
  void ErrorMessage(failure(401, { message: 'Session expirée' }));
  // The home screen has found out by itself.
  goToSignIn();
  const login = nav.top;
  signInAgain(failure(401));
  await phone.tick(5000);
  expect([nav.top?.name, nav.top === login, session.signedIn]).toEqual(['LoginPage', true, false]);
});
