import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { userProvider } from '../../../holders/UserProvider';
import { simulatePhone } from '../../../phone/simulated';
import { AccountValidation, Preferences, User } from '../../../records/account';
import { session } from '../../../services/session';
import { _PreferencesUpdaterPageState } from './PreferencesUpdaterPage.state';

simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const send = vi.spyOn(repository, 'addUserPreferences');
vi.spyOn(repository, 'checkAccountValidate').mockResolvedValue(AccountValidation.fromJson({ preference: false }));

let page: Page<'PreferencesUpdaterPage'>;
let state: _PreferencesUpdaterPageState;
beforeEach(async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  if (messages.current) messages.close(messages.current.id);
  send.mockReset().mockImplementation(async () => Preferences.fromJson({ genre: 'F', eatInCar: 'NEVER' }));
  void nav.restart('HomePage', { start: 'INSIDE' });
  void nav.push('PreferencesUpdaterPage');
  page = nav.top as Page<'PreferencesUpdaterPage'>;
  state = new _PreferencesUpdaterPageState(page);
});
const answer = (...answers: string[]) => answers.forEach(state.answer);
const answerAll = () => answer('TAXIMAN', 'F', 'ALWAYS', 'DEPEND', 'NEVER', 'ALWAYS', 'DEPEND', 'NEVER');
const hear = (text: string) => vi.waitFor(() => expect(messages.current?.text).toBe(text));
const SAVED = 'Préférences mis à jour avec succès';

test('all answers go out at once, and what the platform makes of them is kept', async () => {
  answerAll();
  await hear(SAVED);
  expect(JSON.stringify(send.mock.calls)).toBe(
    '[[{"userType":"TAXIMAN","genre":"F","enjoyMusicInCar":"ALWAYS","discussInCar":"DEPEND","smokeInCar":"NEVER",' +
      '"eatInCar":"ALWAYS","acceptPeopleDisabilities":"DEPEND","tolerateStops":"NEVER"}]]',
  );
  expect(await repository.fetchUserPrefs()).toEqual(Preferences.fromJson({ genre: 'F', eatInCar: 'NEVER' }));
  // The platform's own record may take a while to say so.
  expect(userProvider.accountValidation).toMatchObject({ preference: true });
});

test.each([
  ['before the last question', () => answer('TAXIMAN'), false],
  ['while the message of success stands', () => (answerAll(), hear(SAVED)), true],
])('the way back %s tells %s whether the answers were saved', async (_, reach, isSaved) => {
  await reach();
  state.leave();
  expect(await page.result).toBe(isSaved);
});

test.each([
  ['before the last question', () => answer('TAXIMAN'), undefined],
  ['while the answers are on their way', answerAll, true],
  ['while the message of success stands', () => (answerAll(), hear(SAVED)), true],
])('a ride %s tells whoever has asked for the answers %s', async (_, reach, isSaved) => {
  await reach();
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  expect(await page.result).toBe(isSaved);
});

test('nobody leaves answers that are on their way, and after a failure the last one sends them all again', async () => {
  let fail: (error: unknown) => void;
  send.mockReturnValueOnce(new Promise((_, failed) => (fail = failed)));
  answerAll();
  nav.back();
  nav.back();
  expect(nav.top).toBe(page);
  fail!(new HttpFailure('PUT /preferences', 500));
  await hear('Une erreur est survenue lors de la mise à jour des préférences.');
  expect(state.currentPage).toBe(7);
  answer('NEVER');
  await vi.waitFor(() => expect(state.isSaved).toBe(true));
  answer('ALWAYS');
  expect(send).toHaveBeenCalledTimes(2);
  expect(send.mock.calls[1]).toEqual(send.mock.calls[0]);
});
