import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { rememberedSignIn } from '../../services/remembered-sign-in';
import { session } from '../../services/session';
import { _AboutPageState } from './AboutPage.state';

test.each([
  ['a deleted account leaves no way in on the phone', true],
  ['an account that could not be deleted leaves all as it was', false],
])('%s', async (_, works) => {
  simulatePhone().finger = 'none';
  vi.spyOn(console, 'warn').mockReturnValue();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  await rememberedSignIn.remember('0161000001', '+229', 'demo1234');
  void nav.clearTo('AboutPage');
  const remove = vi.spyOn(repository, 'deleteUserAccount');
  if (works) remove.mockResolvedValue();
  else remove.mockRejectedValue(new Error('no reply'));
  await new _AboutPageState(nav.top as Page<'AboutPage'>).deleteAccount();
  expect([session.signedIn, await rememberedSignIn.exists()]).toEqual([!works, !works]);
  expect(nav.top?.name).toBe(works ? 'LoginPage' : 'AboutPage');
});
