import { beforeEach, expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { enterApp } from './enter-app';

beforeEach(() => {
  simulatePhone();
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('no network')));
  vi.spyOn(console, 'warn').mockReturnValue();
});

test.each([
  ['a new member is asked for a referral code', true, 'REGISTER'],
  ['everybody else is not', false, 'LOGIN'],
])('%s', async (_, isCodeDue, start) => {
  if (isCodeDue) await repository.setCodeParrainageUi();
  void nav.push('LandingPage');
  void nav.push('LoginPage');
  await enterApp(User.fromJson({ id: 7, tokenSalt: 'token' }), 'REGISTER');
  expect(nav.pages.map(({ name, needs }) => [name, needs])).toEqual([['HomePage', { start }]]);
});
