import { expect, test } from 'vitest';
import { badge } from './badge';
import { clock } from './clock';
import { notifications } from './notifications';
import { permissions } from './permissions';
import { position } from './position';
import { preferences } from './store';
import { simulatePhone } from './simulated';

const cotonou = { latitude: 6.37, longitude: 2.43 };
/** About 11 m further north each. */
const road = [0, 1, 2, 3, 4].map(step => ({ ...cotonou, latitude: cotonou.latitude + step * 0.0001 }));

test('time passes as the test says, and what a timer starts settles before the next', async () => {
  const phone = simulatePhone();
  const start = clock.now();
  const seen: string[] = [];
  clock.after(2500, () => seen.push('after'));
  const stop = clock.every(1000, async () => {
    await preferences.set('time', clock.now() - start);
    seen.push(`${await preferences.get('time')}`);
  });
  await phone.tick(3000);
  stop();
  await phone.tick(3000);
  expect(seen).toEqual(['1000', '2000', 'after', '3000']);
  expect(clock.now() - start).toBe(6000);
});

test('a watch tells the fixes that lie far enough apart, and none while the app is hidden', async () => {
  const phone = simulatePhone();
  const told: number[] = [];
  position.watch(fix => told.push(road.findIndex(place => place.latitude === fix.latitude)), { metres: 20 });
  phone.follow(road);
  await phone.tick(2000);
  expect(told).toEqual([0, 2]);
  phone.setVisible(false);
  await phone.tick(5000);
  expect(told).toEqual([0, 2]);
  phone.setVisible(true);
  expect(told).toEqual([0, 2, 4]);
});

test('the position is refused, late, or the next one', async () => {
  const phone = simulatePhone();
  phone.permit('position', 'denied');
  await expect(position.current()).rejects.toMatchObject({ reason: 'denied' });
  phone.permit('position', 'prompt');
  expect(await permissions.ask('position')).toBe('granted');
  const late = expect(position.current(5000)).rejects.toMatchObject({ reason: 'late' });
  await phone.tick(5000);
  await late;
  const next = position.current();
  phone.moveTo(cotonou);
  expect(await next).toMatchObject(cotonou);
});

test('notifications replace each other by tag and lead back to the app', async () => {
  const phone = simulatePhone();
  const taps: unknown[] = [];
  notifications.onTap(tap => taps.push(tap));
  await notifications.show({ title: 'Course', body: '1', tag: 'ride' });
  await notifications.show({ title: 'Course', body: '2', tag: 'ride', route: '/ride', data: 7 });
  await badge.show(1);
  expect([phone.notices.map(notice => notice.body), phone.badge]).toEqual([['2'], 1]);
  phone.tap(phone.notices[0]!, 'open_app');
  expect(taps).toEqual([{ route: '/ride', action: 'open_app', data: 7 }]);
  expect(phone.notices).toEqual([]);
});
