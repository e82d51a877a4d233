import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { session } from '../../services/session';
import { _EditPasswordState } from './EditPassword.state';

test('only the password that stands in the form is said to be the new one', async () => {
  const phone = simulatePhone();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  const state = new _EditPasswordState(new Page('EditPassword', {}));
  const answers: (() => void)[] = [];
  const edit = vi
    .spyOn(repository, 'editPassword')
    .mockImplementation(() => new Promise<void>(done => answers.push(done)));
  const submit = (text: string) => {
    state.password.entry.type(text);
    state.password.confirmation.type(text);
    void state.submit();
  };
  submit('premier1');
  submit('second22');
  answers[0]!();
  await phone.tick(0);
  expect(messages.current).toBeUndefined();
  submit('second22');
  answers[1]!();
  await phone.tick(0);
  expect(messages.current?.text).toBe('Votre mot de passe a bien été changé.');
  expect(edit.mock.calls.map(([{ password }]) => password)).toEqual(['premier1', 'second22']);
});
