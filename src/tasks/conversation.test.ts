import { beforeEach, expect, test, vi } from 'vitest';
import { FirebaseAPI } from '../data/documents/FirebaseAPI';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { session } from '../services/session';
import { openConversation } from './conversation';
import { messages } from '../flow/messages';
import { nav } from '../flow/navigator';

simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const search = vi.spyOn(FirebaseAPI, 'checkIfChatAlreadyExists');
const create = vi.spyOn(FirebaseAPI, 'createChat');

beforeEach(async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.restart('HomePage', { start: 'INSIDE' });
  search.mockReset();
  create.mockReset();
});

test.each([
  ['a conversation that exists is opened', 'old', '', 'old'],
  ['otherwise a new one is', '', 'new', 'new'],
  ['none can be opened without the database', '', '', undefined],
])('%s', async (_, found, made, chat) => {
  search.mockResolvedValue(found);
  create.mockResolvedValue(made);
  await openConversation(nav.top!, 2);
  // Among the driver's own: with whom somebody else writes is none of this phone's business.
  expect(search.mock.calls).toEqual([[7, 2]]);
  expect(create.mock.calls).toEqual(found ? [] : [[[2, 7]]]);
  expect(nav.top).toMatchObject(chat ? { name: 'InboxItem', needs: { chat, person: 2 } } : { name: 'HomePage' });
  expect(messages.current?.text).toBe(chat ? undefined : 'Une erreur est survenue.');
});

test('two screens that ask for the same conversation make one', async () => {
  search.mockResolvedValue('');
  create.mockResolvedValue('new');
  const first = openConversation(nav.top!, 2);
  void nav.push('Courses');
  await Promise.all([first, openConversation(nav.top!, 2)]);
  expect(create).toHaveBeenCalledTimes(1);
});

test('whoever signs in while a conversation is looked for does not get into that of the driver before', async () => {
  let find!: (chat: string) => void;
  search.mockReturnValueOnce(new Promise(done => (find = done))).mockResolvedValue('own');
  void openConversation(nav.top!, 2);
  await session.start(User.fromJson({ id: 8, tokenSalt: 'other' }));
  void nav.restart('HomePage', { start: 'INSIDE' });
  const opened = openConversation(nav.top!, 2);
  find('foreign');
  await opened;
  expect(nav.top!.needs).toMatchObject({ chat: 'own' });
});
