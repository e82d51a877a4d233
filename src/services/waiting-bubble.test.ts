// Tests what the bubble makes of the messages it gets every second.
import { beforeEach, expect, test } from 'vitest';
import { remembered } from '../data/store/remembered';
import { simulatePhone } from '../phone/simulated';
import { DemandeCourse } from '../records/ride';
import { waitingBubble } from './waiting-bubble';

const phone = simulatePhone();
/** The pickup point, and a driver this many metres north of it. */
const ride = (metres: number | undefined, fields = {}) =>
  DemandeCourse.fromJson({
    statut: 'ACCEPTEE',
    departLat: 6.37,
    departLng: 2.43,
    position: metres === undefined ? null : { latitude: 6.37 + metres / 111_319.49, longitude: 2.43 },
    ...fields,
  });

beforeEach(async () => {
  await waitingBubble.send({ course: ride(0) });
  await waitingBubble.send({ reset: true });
  waitingBubble.hideOverlay();
  phone.played = [];
});

test('the time stands above other apps until the ride has started', async () => {
  await waitingBubble.send({ elapsedTime: 3725 });
  expect(phone.overlay).toBeUndefined();
  waitingBubble.showOverlay();
  expect(phone.overlay).toEqual(['Attente payante', '01 : 02 : 05']);
  await waitingBubble.send({ elapsedTime: 90_000 });
  expect(phone.overlay?.[1]).toBe('25 : 00 : 00');
  await waitingBubble.send({ course: ride(0, { statut: 'ANNULEE' }) });
  expect(phone.overlay).toBeDefined();
  await waitingBubble.send({ course: ride(0, { statut: 'ENCOURS', dateHeureDepart: '2026-01-05T08:00:00' }) });
  expect(phone.overlay).toBeUndefined();
});

test.each([
  ['999 m away', ride(999), 0],
  ['1 km away', ride(1001), 3],
  ['somewhere', ride(undefined), 0],
  ['far away on a ride under way', ride(5000, { dateHeureDepart: '2026-01-05T08:00:00' }), 0],
])('a driver %s is warned as often as it takes', async (_, course, times) => {
  await waitingBubble.send({ course });
  await waitingBubble.send({ course });
  await phone.tick(60_000);
  expect(phone.played).toEqual(Array(times).fill('attention_demarre'));
});

test('one warning is enough for a ride, and ends with the waiting', async () => {
  waitingBubble.showOverlay();
  await waitingBubble.send({ course: ride(5000) });
  await phone.tick(5000);
  waitingBubble.hideOverlay();
  await waitingBubble.send({ course: ride(5000) });
  await phone.tick(60_000);
  expect([phone.played.length, await remembered.getPlaySound()]).toEqual([1, true]);
});
