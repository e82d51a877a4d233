import { beforeEach, expect, test, vi } from 'vitest';
import { http } from '../data/http';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import { preferences } from '../phone/store';
import { AutoMoto, User } from '../records/account';
import { session } from './session';

const driver = (id: number, tokenSalt: string) => User.fromJson({ id, tokenSalt });
beforeEach(async () => {
  simulatePhone();
  await session.end();
  await session.start(driver(7, 'refused'));
  await repository.saveUserAuto(AutoMoto.fromJson({ id: 3 }));
  await repository.setMemorySearchResult(['{"nom":"Dantokpa"}']);
});

test('a driver who signs in again after a refusal finds everything as it was', async () => {
  await session.start(driver(7, 'new'));
  expect(http.token).toBe('new');
  expect(session.user?.tokenSalt).toBe('new');
  expect((await repository.fetchUserAuto())?.id).toBe(3);
});

test.each([
  ['whose token was refused', () => undefined],
  [
    'that the phone can no longer read',
    async () => {
      await preferences.set('user', '{"id":"7"}');
      // The app starts anew.
      session.user = undefined;
      await session.restore();
    },
  ],
])('another driver finds nothing of a session %s', async (_, happen) => {
  await happen();
  await session.start(driver(8, 'other'));
  expect([session.user?.id, (await repository.fetchUser())?.id, http.token]).toEqual([8, 8, 'other']);
  expect(await repository.isLoggedIn()).toBe(true);
  expect(await repository.fetchUserAuto()).toBeUndefined();
  expect(await repository.getMemorySearchResult()).toEqual([]);
});

test('a session ends for good, also when something that belongs to it does not', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const ended = vi.fn(() => [session.user?.id, http.token]);
  session.whenEnding(() => Promise.reject(new Error('no network')));
  session.whenEnding(ended);
  await session.end();
  expect(warn).toHaveBeenCalled();
  // What ends may still speak for the driver.
  expect(ended).toHaveReturnedWith([7, 'refused']);
  expect([session.signedIn, http.token, await repository.fetchUser()]).toEqual([false, undefined, undefined]);
});

test('a window goes on as nobody once another driver has signed in elsewhere, and leaves them what is theirs', async () => {
  const ended = vi.fn();
  session.whenEnding(ended);
  await session.restore();
  await repository.saveUserData(driver(8, 'other'));
  await vi.waitFor(() => expect([session.signedIn, http.token]).toEqual([false, undefined]));
  expect(ended).toHaveBeenCalledWith(8);
});
