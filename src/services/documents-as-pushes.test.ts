// Tests what tells the driver of new notifications on a phone without push messages.
import { expect, test, vi } from 'vitest';
import { write } from '../data/store/keys';
import type { PushMessage } from '../phone/service-worker';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { followDocuments, postNews } from './documents-as-pushes';
import { session } from './session';

const database = vi.hoisted(() => ({ tell: (() => undefined) as (found: object[]) => void, found: [] as object[] }));
vi.mock('../data/documents/database', () => ({
  once: async () => database.found,
  liveQuery: () => ({
    listen(told: (found: object[]) => void) {
      database.tell = told;
      return () => (database.tell = () => {});
    },
  }),
}));

const document = (id: string, minute: number, secondTypeNotif = 'information') => ({
  id,
  secondTypeNotif,
  text: `<b>${id}</b>`,
  date: new Date(2026, 0, 1, 12, minute),
});

test('only what is new is told, once and in its order, and never a ride offer', async () => {
  const phone = simulatePhone();
  const taken: PushMessage[] = [];
  followDocuments(push => taken.push(push));
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));

  const [old, offer] = [document('old', 0), document('offer', 1, 'nouvelle_course')];
  const [first, second] = [document('first', 2), document('second', 3)];
  database.tell([old]);
  database.tell([offer, old]);
  database.tell([second, first, offer, old]);
  database.tell([second, first, offer]);
  await phone.tick(0);
  expect(phone.notices.map(({ title, body }) => [title, body])).toEqual([
    ['Kavindo', 'first'],
    ['Kavindo', 'second'],
  ]);
  expect(taken.map(({ data }) => JSON.parse(data!.data!).data.docId)).toEqual(['first', 'second']);

  // Whoever has nothing yet gets the very first one.
  await session.end();
  await session.start(User.fromJson({ id: 8, tokenSalt: 'other' }));
  database.tell([]);
  database.tell([old]);
  await phone.tick(0);
  expect(phone.notices.at(-1)).toMatchObject({ body: 'old' });
});

test('the closed app tells of what has come since it was open, and of nothing twice', async () => {
  const phone = simulatePhone();
  const told = () => phone.notices.map(({ body }) => body);
  const [known, fresh, offer] = [document('known', 0), document('fresh', 1), document('offer', 2, 'nouvelle_course')];
  await session.start(User.fromJson({ id: 9, tokenSalt: 'secret' }));
  // On a phone where the app has never been open, all of it may be old.
  database.found = [known];
  await postNews(9);
  expect(told()).toEqual([]);

  database.tell([known]);
  await phone.tick(0);
  database.found = [offer, fresh, known];
  for (let look = 0; look < 2; look++) await postNews(9);
  expect(told()).toEqual(['fresh']);
});

test('an app that the phone itself has started tells of what came while it was off', async () => {
  const phone = simulatePhone();
  phone.setVisible(false);
  await session.start(User.fromJson({ id: 10, tokenSalt: 'secret' }));
  await write('known_notifications', ['known']);
  database.tell([document('missed', 1), document('known', 0)]);
  await phone.tick(0);
  expect(phone.notices.map(({ body }) => body)).toEqual(['missed']);
});

test.each([
  ['years ahead', new Date(2099, 0, 1)],
  ['an hour ahead', new Date(2026, 0, 1, 13, 1)],
  ['by a text', '2026-01-01T12:01:00'],
])('a notification that is dated %s is told once, and keeps no later one from its driver', async (_, date) => {
  const phone = simulatePhone();
  const [odd, old] = [{ ...document('odd', 0), date }, document('old', 0)];
  await session.start(User.fromJson({ id: 11, tokenSalt: 'secret' }));
  // The last ones come while the phone is off.
  const missed = ['d', 'c', 'b', 'a'].map((id, index) => document(id, 9 - index));
  for (const found of [[old], [odd, old], [odd, document('next', 2), old], [odd, ...missed]]) {
    database.tell(found);
    await phone.tick(0);
  }
  expect(phone.notices.map(({ body }) => body)).toEqual(['odd', 'next', 'a', 'b', 'c', 'd']);
  await session.end();
});
