import { expect, test, vi } from 'vitest';
import type { Found } from '../../../data/documents/database';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { Message } from '../../../data/documents/queries';
import { repository } from '../../../data/repository';
import { nav } from '../../../flow/navigator';
import { hearPlatform } from '../../../lib/platform-time';
import { simulatePhone } from '../../../phone/simulated';
import { User } from '../../../records/account';
import { session } from '../../../services/session';
import { _InboxItemState } from './InboxItem.state';

const phone = simulatePhone();
vi.spyOn(repository, 'getPersonDetails').mockRejectedValue(new Error('not asked here'));
vi.spyOn(console, 'warn').mockReturnValue();
const read = vi.spyOn(FirebaseAPI, 'readNotification').mockResolvedValue();
vi.spyOn(FirebaseAPI, 'getUserName').mockReturnValue({ listen: () => () => {} });

test('what the driver writes stands there at once, however slow the line is, and never twice', async () => {
  let tell: (found: Found<Message>[]) => void = () => {};
  vi.spyOn(FirebaseAPI, 'listenChat').mockReturnValue({ listen: told => ((tell = told), () => {}) });
  let arrive = () => {};
  const send = vi.spyOn(FirebaseAPI, 'sendMessage').mockReturnValue(new Promise(done => (arrive = done)));
  await session.start(User.fromJson({ id: 7, firstname: 'Koffi', tokenSalt: 'secret' }));
  void nav.restart('InboxItem', { chat: 'chat', person: 2 });
  const state = new _InboxItemState(nav.top as never);
  state.start();
  const shown = () => state.days.flat().map(({ text, isPending = false }) => [text, isPending]);

  state.type(' Bonjour ');
  state.send();
  await phone.tick(0);
  expect([shown(), state.isLoading]).toEqual([[[' Bonjour ', true]], true]);
  arrive();
  await phone.tick(0);
  expect(shown()).toEqual([[' Bonjour ', false]]);

  const [, id, message] = send.mock.lastCall!;
  const older = { ...message, text: 'Où êtes-vous ?', date: new Date(0), sender: 2 };
  tell([
    { ...older, id: 'a' },
    { ...older, id: 'odd', date: 'hier' as never },
    { ...message, id },
  ]);
  expect([shown(), state.isLoading]).toEqual([
    [
      ['Où êtes-vous ?', false],
      [' Bonjour ', false],
    ],
    false,
  ]);
});

test('an answer stands below what it answers, also on a phone whose clock is slow', async () => {
  let tell: (found: Found<Message>[]) => void = () => {};
  vi.spyOn(FirebaseAPI, 'listenChat').mockReturnValue({ listen: told => ((tell = told), () => {}) });
  vi.spyOn(FirebaseAPI, 'sendMessage').mockReturnValue(new Promise(() => {}));
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.restart('InboxItem', { chat: 'slow', person: 2 });
  const state = new _InboxItemState(nav.top as never);
  state.start();
  const date = new Date(Date.now() + 300_000);
  tell([{ id: 'a', text: 'Où êtes-vous ?', date, seen: false, sender: 2, receiver: 7, senderName: '' }]);
  for (const text of ['Au carrefour', 'En bleu']) {
    state.type(text);
    state.send();
  }
  expect(state.days.flat().map(({ text }) => text)).toEqual(['Où êtes-vous ?', 'Au carrefour', 'En bleu']);
});

test('a message bears the platform’s time: an answer stands below it, also where the phone’s clock is ahead', async () => {
  vi.spyOn(FirebaseAPI, 'listenChat').mockReturnValue({ listen: () => () => {} });
  const send = vi.spyOn(FirebaseAPI, 'sendMessage').mockReturnValue(new Promise(() => {}));
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.restart('InboxItem', { chat: 'ahead', person: 2 });
  const state = new _InboxItemState(nav.top as never);
  const answered = Date.now() - 3_540_000;
  hearPlatform(new Date(Date.now() - 3_600_000).toUTCString(), Date.now());
  state.type('Où êtes-vous ?');
  state.send();
  await phone.tick(0);
  expect(Number(send.mock.lastCall![2].date)).toBeLessThan(answered);
  hearPlatform(new Date().toUTCString(), Date.now());
});

test('what comes while it is open stays unread, and the rest counts as read once the line allows it', async () => {
  let tell: (found: Found<Message>[]) => void = () => {};
  vi.spyOn(FirebaseAPI, 'listenChat').mockReturnValue({ listen: told => ((tell = told), () => {}) });
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.restart('InboxItem', { chat: 'chat', person: 2 });
  read.mockClear();
  read.mockRejectedValueOnce(new Error('unavailable'));
  new _InboxItemState(nav.top as never).start();
  const message = { date: new Date(), seen: false, sender: 2, receiver: 7, senderName: '' };
  tell([{ ...message, id: 'a', text: 'Où êtes-vous ?' }]);
  await phone.tick(60_000);
  tell([
    { ...message, id: 'a', text: 'Où êtes-vous ?', seen: true },
    { ...message, id: 'b', text: 'Je vous vois.' },
  ]);
  await phone.tick(60_000);
  expect(read.mock.calls).toEqual([
    ['chat', 7],
    ['chat', 7],
  ]);
});
