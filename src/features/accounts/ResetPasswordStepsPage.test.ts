import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { strictPasswordRules } from '../../lib/password';
import { simulatePhone } from '../../phone/simulated';
import { NewPassword } from './NewPassword';
import { _ResetPasswordStepsPageState } from './ResetPasswordStepsPage.state';

const phone = simulatePhone();

test('whoever has gone back to sign in meanwhile hears that the password is a new one, and goes on typing', async () => {
  let answer = () => {};
  vi.spyOn(repository, 'passwordRestore').mockReturnValue(
    new Promise(done => (answer = () => done(undefined as never))),
  );
  void nav.restart('LoginPage', {});
  const signIn = nav.top;
  void nav.push('ResetPasswordStepsPage', { mode: 'SMS', telephone: '0161000001', indicatif: '+229' });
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
