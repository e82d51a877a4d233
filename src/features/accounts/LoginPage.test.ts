import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { signInClient } from '../../data/operations/sign-in';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { _LoginPageState } from './LoginPage.state';

test('a corrected sign-in goes out at once, and the answer to the old one no longer counts', async () => {
  const phone = simulatePhone();
  phone.finger = 'none';
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('no network')));
  vi.spyOn(console, 'warn').mockReturnValue();
  const calls: { answer: (user: User) => void; refuse: (error: Error) => void }[] = [];
  vi.spyOn(signInClient, 'loginWithHeroku').mockImplementation(
    () => new Promise((answer, refuse) => calls.push({ answer, refuse })),
  );
  void nav.clearTo('LoginPage');
  const state = new _LoginPageState(nav.top as Page<'LoginPage'>);
  state.password.type('demo1234');
  state.phone.number.type('0161000002');
  void state.signIn();
  state.phone.number.type('0161000001');
  const corrected = state.signIn();
  calls[0]!.refuse(new HttpFailure('POST /auth/login/zentaxi', 404));
  await phone.tick(0);
  expect(messages.current).toBeUndefined();
  calls[1]!.answer(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  await corrected;
  expect(nav.top?.name).toBe('HomePage');
});
