import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { Page } from '../../flow/page';
import { strictPasswordRules } from '../../lib/password';
import { simulatePhone } from '../../phone/simulated';
import { openAwaitedCode } from './awaited-code';
import { NewPassword } from './NewPassword';
import { _ResetPasswordStepsPageState } from './ResetPasswordStepsPage.state';

const phone = simulatePhone();
const needs = { mode: 'SMS', telephone: '0161000001', indicatif: '+229' } as const;

test('whoever has gone back to sign in meanwhile hears that the password is a new one, and goes on typing', async () => {
  let answer = () => {};
  vi.spyOn(repository, 'passwordRestore').mockReturnValue(
    new Promise(done => (answer = () => done(undefined as never))),
  );
  void nav.restart('LoginPage', {});
  const signIn = nav.top;
  void nav.push('ResetPasswordStepsPage', needs);
  const page = nav.top as Page<'ResetPasswordStepsPage'>;
  const state = new _ResetPasswordStepsPageState(page);
  const password = new NewPassword(strictPasswordRules);
  password.entry.type('Cotonou!2026');
  password.confirmation.type('Cotonou!2026');
  void state.confirm(password);
  nav.close(page);
  answer();
  await phone.tick(0);
  expect(messages.current?.text).toBe("Nouveau mot de passe : c'est fait.");
  await phone.tick(6000);
  expect(nav.top).toBe(signIn);
});

test.each([
  ['as long as the code holds', 299, false, 'ResetPasswordStepsPage'],
  ['and no longer', 301, false, 'LandingPage'],
  ['unless they had left it', 1, true, 'LandingPage'],
])('a driver whose phone has closed the app finds the page again, %s', async (_, seconds, hasLeft, shown) => {
  const page = new Page('ResetPasswordStepsPage', needs);
  const state = new _ResetPasswordStepsPageState(page);
  await phone.tick(seconds * 1000);
  if (hasLeft) page.end(undefined);
  void nav.restart('LandingPage');
  await openAwaitedCode(nav.top!);
  expect(nav.top!.name).toBe(shown);
  if (shown !== 'LandingPage') expect(nav.top!.needs).toMatchObject(needs);
  expect(state.step).toMatchObject({ secondsLeft: Math.max(0, 300 - seconds) });
});
