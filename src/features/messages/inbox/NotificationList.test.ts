import { beforeEach, expect, test, vi } from 'vitest';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { Found } from '../../../data/documents/database';
import type { AppNotification } from '../../../data/documents/queries';
import type { Question } from '../../../flow/dialogs';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { _InboxState } from './Inbox.state';
import { NotificationList } from './NotificationList';

const phone = simulatePhone();

/** Number 0 is the oldest; one more comes every minute. */
const made = (count: number, visible: (index: number) => boolean | undefined = () => undefined) =>
  Array.from({ length: count }, (_, index) => ({
    id: String(index),
    receiver: 1,
    seen: true,
    date: new Date(index * 60_000),
    ...(visible(index) !== undefined && { visible: visible(index)! }),
  }));

let all: Found<AppNotification>[];
let steps: (() => void)[];
beforeEach(() => {
  steps = [];
  vi.spyOn(FirebaseAPI, 'getUserChats').mockResolvedValue([]);
  vi.spyOn(FirebaseAPI, 'listenNotifications').mockImplementation((_, count, from) => ({
    listen(told) {
      const read = () =>
        told(
          all
            .filter(({ date }) => !from || date <= from)
            .toReversed()
            .slice(0, count),
        );
      steps.push(read);
      read();
      return () => {};
    },
  }));
});

test('two thousand notifications cost no more than twenty-five until the driver scrolls', () => {
  all = made(2000);
  const list = new NotificationList(1);
  list.follow();
  expect([steps.length, list.shown!.length, list.shown![0]!.id]).toEqual([1, 25, '1999']);
  list.more();
  expect([steps.length, list.shown!.length, list.shown!.at(-1)!.id]).toEqual([2, 49, '1951']);

  // A new one pushes another out of its step, which stays in the list.
  all.push(...made(2001).slice(2000));
  steps.forEach(read => read());
  expect(list.shown!.map(({ id }) => Number(id))).toEqual(Array.from({ length: 50 }, (_, index) => 2000 - index));
});

test('what was put away leaves the screen filled, or empty once there is no more', () => {
  all = made(300, index => (index < 120 ? undefined : false));
  const list = new NotificationList(1);
  list.follow();
  expect(list.shown!.length).toBeGreaterThanOrEqual(15);
  expect(list.shown![0]!.id).toBe('119');

  steps = [];
  all = made(2000, () => false);
  const empty = new NotificationList(1);
  empty.follow();
  expect(empty.shown).toEqual([]);
  // On a slow line each one is a wait of its own.
  expect(steps.length).toBeLessThan(8);
});

test('older ones come when the driver puts away all that is there', () => {
  all = made(80);
  const list = new NotificationList(1);
  list.follow();
  all = all.map((one, index) => (index < 10 ? one : { ...one, visible: false }));
  steps.forEach(read => read());
  expect(list.shown!.map(({ id }) => Number(id))).toEqual(Array.from({ length: 10 }, (_, index) => 9 - index));
});

test('more than a step of one moment ends the list, and not the phone', () => {
  all = made(60).map(one => ({ ...one, date: new Date(0) }));
  const list = new NotificationList(1);
  list.follow();
  for (let scrolls = 0; scrolls < 5; scrolls++) list.more();
  expect(steps).toHaveLength(2);
});

test('nothing that the driver puts away stays in view, also where newer ones have pushed it out of its step', async () => {
  all = made(80);
  const page = new Page('Inbox', {});
  const inbox = new _InboxState(page);
  const { notifications } = inbox;
  notifications.follow();
  all.push(...made(100).slice(80));
  steps.forEach(read => read());
  const putAway = (isOne: (id: string) => boolean) => async () => {
    all = all.map(one => (isOne(one.id) ? { ...one, visible: false } : one));
    steps.forEach(read => read());
  };
  vi.spyOn(FirebaseAPI, 'archiveNotification').mockImplementation(id => putAway(other => other === id)());
  inbox.archiveNotification('60');
  await phone.tick(0);
  expect(notifications.shown!.map(({ id }) => id)).not.toContain('60');

  vi.spyOn(FirebaseAPI, 'removeUserChats').mockImplementation(putAway(() => true));
  vi.spyOn(FirebaseAPI, 'getUserChats').mockResolvedValue([]);
  const removing = inbox.removeAll();
  (page.dialogs[0] as Question).answer(true);
  await removing;
  expect(notifications.shown).toEqual([]);
});
