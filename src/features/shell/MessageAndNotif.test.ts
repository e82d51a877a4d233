// Tests what the bell counts.
import { beforeEach, expect, test, vi } from 'vitest';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import type { Message } from '../../data/documents/queries';
import type { Query } from '../../data/documents/query';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { DemandeCourse } from '../../records/ride';
import { currentRide } from '../../services/current-ride';
import { session } from '../../services/session';
import { _MessageAndNotifState } from './MessageAndNotif.state';

/** What is followed live, and what was asked for once, by collection. */
const live = vi.hoisted(() => new Map<string, (found: object[]) => void>());
const once = vi.hoisted(() => vi.fn(async (_collection: string): Promise<object[]> => []));
vi.mock('../../data/documents/database', async actual => ({
  ...(await actual<object>()),
  openDatabase: async () => ({ doc() {}, async setDoc() {} }),
  once: ({ collection }: Query<unknown>) => once(collection),
  liveQuery: ({ collection }: Query<unknown>) => ({
    listen(told: (found: object[]) => void) {
      live.set(collection, told);
      return () => live.delete(collection);
    },
  }),
}));

const trips = vi.hoisted(() => ({ rides: [] as object[], travels: [] as object[] }));
vi.mock('../../holders/TripsProvider', () => ({ tripsProvider: trips }));

const phone = simulatePhone();
const tell = async (collection: string, ...found: object[]) => {
  live.get(collection)!(found);
  await phone.tick(0);
};
const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000);

async function open(page = new Page('HomePage', { start: 'INSIDE' })) {
  const state = new _MessageAndNotifState(page);
  state.follow();
  await phone.tick(0);
  return state;
}
beforeEach(() => session.start(User.fromJson({ id: 7, tokenSalt: 'secret' })));

test('what is written in a conversation that was put away counts only where something can be opened', async () => {
  const state = await open();
  await tell('messages', { id: 'a', users: [7, 8], archivedFor: [7] });
  await tell('messages/a/chats', { date: minutesAgo(10) }, { date: minutesAgo(0) });
  expect(state.count).toBe(0);
  await tell('notificationstaxi', {});
  expect(state.count).toBe(3);
  await tell('notificationstaxi');
  currentRide.follow(DemandeCourse.fromJson({ id: 1, passager: { id: 8 } }));
  expect(state.count).toBe(2);
});

test('an old conversation costs a look an hour, whatever home screens open, and is followed once somebody may write', async () => {
  const ids = ['carpool', 'new', 'old', 'passenger', 'planned', 'recent', 'written'];
  const newest: Record<string, object[]> = {
    'messages/new/chats': [],
    'messages/recent/chats': [{ date: minutesAgo(5000) }],
  };
  once.mockImplementation(async collection => newest[collection] ?? [{ date: minutesAgo(6000) }]);
  const followed = () => ids.filter(id => live.has(`messages/${id}/chats`));
  const looks = () => once.mock.calls.filter(([collection]) => collection === 'messages/old/chats').length;
  const chats = ids.map((id, index) => ({ id, users: [7, index] }));
  const page = new Page('HomePage', { start: 'INSIDE' });
  await open(page);
  await tell('messages', ...chats);
  expect(followed()).toEqual(['new', 'recent']);
  page.end(undefined);
  await open();
  await tell('messages', ...chats);
  const rideOf = (id: string) =>
    DemandeCourse.fromJson({ id: 5, statut: 'ACCEPTEE', passager: { id: ids.indexOf(id) } });
  currentRide.follow(rideOf('passenger'));
  await phone.tick(0);
  expect(followed()).toEqual(['new', 'passenger', 'recent']);
  trips.rides = [rideOf('planned')];
  trips.travels = [{ passagers: [{ idClient: ids.indexOf('carpool') }] }];
  await FirebaseAPI.sendMessage('written', 'a', {} as Message);
  newest['messages/written/chats'] = newest['messages/old/chats'] = [{ date: minutesAgo(0) }];
  await phone.tick(60_000);
  expect([followed(), looks()]).toEqual([ids.filter(id => id !== 'old'), 1]);
  await phone.tick(3_600_000);
  expect([followed(), looks()]).toEqual([ids, 2]);
});
