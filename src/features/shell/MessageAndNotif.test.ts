// Tests what the bell counts, and which conversations come back to the inbox.
import { beforeEach, expect, test, vi } from 'vitest';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import type { Query } from '../../data/documents/query';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { session } from '../../services/session';
import { _MessageAndNotifState } from './MessageAndNotif.state';

/** What is followed live, by collection. */
const live = vi.hoisted(() => new Map<string, (found: object[]) => void>());
vi.mock('../../data/documents/database', async actual => ({
  ...(await actual<object>()),
  liveQuery: ({ collection }: Query<unknown>) => ({
    listen(told: (found: object[]) => void) {
      live.set(collection, told);
      return () => live.delete(collection);
    },
  }),
}));

const phone = simulatePhone();
const bringBack = vi.spyOn(FirebaseAPI, 'bringChatBack').mockResolvedValue();
const tell = async (collection: string, ...found: object[]) => {
  live.get(collection)!(found);
  await phone.tick(0);
};
const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000);

async function open() {
  const state = new _MessageAndNotifState(new Page('HomePage', { start: 'INSIDE' }));
  state.follow();
  await phone.tick(0);
  return state;
}
beforeEach(() => session.start(User.fromJson({ id: 7, tokenSalt: 'secret' })));

test('what was put away unread comes back, and counts, only once somebody has written since, on any phone', async () => {
  const state = await open();
  const chat = { id: 'a', users: [7, 8] };
  const left = { date: minutesAgo(10) };
  await tell('messages', chat);
  await tell('messages/a/chats', left);
  expect(state.count).toBe(1);
  await tell('messages', { ...chat, archivedFor: [7], archivedUpTo: { 7: left.date } });
  expect([state.count, bringBack.mock.calls]).toEqual([0, []]);
  await tell('messages/a/chats', left, { date: minutesAgo(0) });
  expect([state.count, bringBack.mock.calls]).toEqual([1, [['a', 7]]]);
});
