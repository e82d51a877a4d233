import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { session } from '../../services/session';
import { _EditPasswordState } from './EditPassword.state';

const DONE = 'Votre mot de passe a bien été changé.';

async function open() {
  const phone = simulatePhone();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  void nav.push('EditPassword');
  const state = new _EditPasswordState(nav.top as Page<'EditPassword'>);
  const sent: string[] = [];
  const answers: (() => void)[] = [];
  vi.spyOn(repository, 'editPassword').mockImplementation(({ password }) => {
    sent.push(password);
    return new Promise<void>(done => answers.push(done));
  });
  const type = (text: string) => {
    state.password.entry.type(text);
    state.password.confirmation.type(text);
  };
  const answer = () => {
    answers.shift()!();
    return phone.tick(0);
  };
  return { phone, state, sent, type, answer };
}

test('a password that is corrected on its way follows the old one, and is the one that holds', async () => {
  const { phone, state, sent, type, answer } = await open();
  type('premier1');
  void state.submit();
  type('second22');
  void state.submit();
  expect(sent).toEqual(['premier1']);
  await answer();
  expect(sent).toEqual(['premier1', 'second22']);
  await answer();
  expect(messages.current?.text).toBe(DONE);
  await phone.tick(5000);
  expect(nav.top?.name).toBe('HomePage');
});

test('an accepted password is told to a driver who has typed on, and to one who has left', async () => {
  const { phone, state, type, answer } = await open();
  type('premier1');
  void state.submit();
  type('premier12');
  await answer();
  expect(messages.current?.text).toBe(DONE);
  await phone.tick(5000);
  expect(nav.top?.name).toBe('EditPassword');

  void state.submit();
  nav.close(nav.top!);
  await answer();
  expect(messages.current?.text).toBe(DONE);
});
