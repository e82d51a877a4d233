import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { goToSignIn } from '../flow/home';
import { nav } from '../flow/navigator';
import { simulatePhone } from '../phone/simulated';
import { AccountValidation, User } from '../records/account';
import { rememberedSignIn } from '../services/remembered-sign-in';
import { session } from '../services/session';
import { AccountDeletion } from './leave-account';

const fails = (status?: number) => () => Promise.reject(new HttpFailure('POST', status));
const answers = () => Promise.resolve();

test.each<[string, isGone: boolean, remove: () => Promise<void>, ask?: () => Promise<void>]>([
  ['a deleted account leaves no way in on the phone', true, answers],
  ['nor does one whose deletion was confirmed in vain', true, fails(), fails(401)],
  ['an account that could not be deleted leaves all as it was', false, fails(400), fails(401)],
  ['so does one that is still there after a lost reply', false, fails(), answers],
  ['or one that cannot be asked about', false, fails(), fails()],
])('%s', async (_, isGone, remove, ask = answers) => {
  const phone = simulatePhone();
  phone.finger = 'none';
  vi.spyOn(console, 'warn').mockReturnValue();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  session.endedElsewhere = goToSignIn;
  await rememberedSignIn.remember('0161000001', '+229', 'demo1234');
  void nav.clearTo('AboutPage');
  vi.spyOn(repository, 'deleteUserAccount').mockImplementation(remove);
  vi.spyOn(repository, 'checkAccountValidate').mockImplementation(() =>
    ask().then(() => AccountValidation.fromJson({})),
  );
  await new AccountDeletion(nav.top!, { wait: () => '', succeeded: () => {}, failed: () => {} }).confirm();
  await phone.tick(0);
  expect([session.signedIn, await rememberedSignIn.exists()]).toEqual([!isGone, !isGone]);
  expect(nav.top?.name).toBe(isGone ? 'LoginPage' : 'AboutPage');
});
