import { beforeEach, expect, test, vi } from 'vitest';
import { FirebaseAPI } from '../data/documents/FirebaseAPI';
import { read, write } from '../data/store/keys';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { outbox } from './outbox';
import { session } from './session';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const send = vi.spyOn(FirebaseAPI, 'sendMessage');
const has = vi.spyOn(FirebaseAPI, 'hasMessage');

const message = (text: string) => ({
  text,
  date: new Date(0),
  seen: false,
  sender: 7,
  receiver: 2,
  senderName: 'Koffi M',
});
const left = (...texts: string[]) => texts.map(text => ({ chat: 'chat', id: text, message: message(text) }));

const signIn = () => session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));

outbox.start();
beforeEach(async () => {
  send.mockReset().mockResolvedValue();
  has.mockReset().mockResolvedValue(false);
  await signIn();
});

test('a start sends what is left under its old id, and nothing that has arrived', async () => {
  await write('unsent_messages', left('a', 'b'));
  has.mockImplementation(async (_, id) => id === 'a');
  // The first question gets no answer.
  has.mockRejectedValueOnce(new Error('unavailable'));
  await signIn();
  await phone.tick(6000);
  expect(send.mock.calls).toEqual([['chat', 'b', message('b')]]);
  expect(outbox.unsent).toEqual([]);
});

test('a driver who has to sign in anew finds what is still to be sent, and it is sent', async () => {
  send.mockRejectedValueOnce(new Error('The database did not open'));
  void outbox.send('chat', message('Bonjour'));
  await phone.tick(10);
  has.mockRejectedValueOnce(new Error('unavailable'));
  await signIn();
  await phone.tick(10);
  expect(outbox.unsent).toMatchObject([{ message: { text: 'Bonjour' } }]);
  await phone.tick(6000);
  expect(send).toHaveBeenCalledTimes(2);
  expect(outbox.unsent).toEqual([]);
});

test('a message is kept until the database has it, and goes with its driver', async () => {
  let arrive = () => {};
  send.mockImplementation(() => new Promise<void>(done => (arrive = done)));
  send.mockRejectedValueOnce(new Error('The database did not open'));
  void outbox.send('chat', message('Bonjour'));
  await phone.tick(60_000);
  expect(await read('unsent_messages')).toMatchObject([{ id: send.mock.lastCall![1], message: { text: 'Bonjour' } }]);
  arrive();
  await phone.tick(0);
  expect([outbox.unsent, await read('unsent_messages')]).toEqual([[], []]);

  void outbox.send('chat', message('Encore'));
  await phone.tick(0);
  await session.end();
  expect([outbox.unsent, await read('unsent_messages')]).toEqual([[], undefined]);
});
