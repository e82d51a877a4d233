import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { session } from '../../services/session';
import { _EditPasswordState } from './EditPassword.state';

test.each([
  ['sees that it holds', false, 'Votre mot de passe a bien été changé.'],
  ['hears it where a ride has led them', true, "Nouveau mot de passe : c'est fait."],
])('nobody corrects a password on its way, and its driver %s', async (_, isLeft, told) => {
  const phone = simulatePhone();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  void nav.push('EditPassword');
  const page = nav.top as Page<'EditPassword'>;
  const state = new _EditPasswordState(page);
  let answer = () => {};
  vi.spyOn(repository, 'editPassword').mockReturnValue(new Promise<void>(done => (answer = done)));
  state.password.entry.type('premier1');
  state.password.confirmation.type('premier1');
  void state.submit();
  nav.back();
  expect([nav.top, page.dialogs.length]).toEqual([page, 1]);
  if (isLeft) nav.close(page);
  await phone.tick(0);
  answer();
  await phone.tick(0);
  expect(messages.current?.text).toBe(told);
  await phone.tick(5000);
  expect(nav.top?.name).toBe('HomePage');
});
