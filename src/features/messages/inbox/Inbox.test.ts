import { expect, test, vi } from 'vitest';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { Question } from '../../../flow/dialogs';
import { messages } from '../../../flow/messages';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { _InboxState } from './Inbox.state';

const phone = simulatePhone();

test('a conversation that was put away does not come back with a reading that had left before', async () => {
  const chats = [{ id: 'a', users: [1, 2] }];
  const read = vi.spyOn(FirebaseAPI, 'getUserChats').mockResolvedValue(chats);
  vi.spyOn(FirebaseAPI, 'archiveChat').mockReturnValue(new Promise(() => {}));
  const state = new _InboxState(new Page('Inbox', {}));
  state.select('messages');
  await phone.tick(0);
  let answer = () => {};
  read.mockReturnValueOnce(new Promise(done => (answer = () => done(chats))));
  state.select('messages');
  state.archiveChat('a');
  answer();
  await phone.tick(0);
  expect(state.chats.answer).toEqual([]);
});

test('a driver whom a ride has led away hears that their inbox is empty', async () => {
  let take = () => {};
  vi.spyOn(FirebaseAPI, 'removeUserChats').mockReturnValue(new Promise(done => (take = done)));
  const page = new Page('Inbox', {});
  void new _InboxState(page).removeAll();
  (page.dialogs[0] as Question).answer(true);
  await phone.tick(0);
  page.end(undefined);
  take();
  await phone.tick(0);
  expect(messages.current?.text).toBe("Suppression des notifications et messages : c'est fait.");
});

test('whoever takes the phone out of the pocket sees that somebody new has written', async () => {
  const read = vi.spyOn(FirebaseAPI, 'getUserChats').mockReset().mockResolvedValue([]);
  const state = new _InboxState(new Page('Inbox', {}));
  await phone.tick(0);
  phone.setVisible(false);
  read.mockResolvedValue([{ id: 'b', users: [1, 3] }]);
  phone.setVisible(true);
  await phone.tick(0);
  expect(state.chats.answer).toHaveLength(1);
});
