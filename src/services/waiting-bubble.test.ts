// Tests what the bubble makes of the messages it gets every second.
import { beforeEach, expect, test } from 'vitest';
import { remembered } from '../data/store/remembered';
import { simulatePhone } from '../phone/simulated';
import { DemandeCourse } from '../records/ride';
import { waitingBubble } from './waiting-bubble';

const phone = simulatePhone();
/** To the platform's knowledge the driver is still far away from the pickup point. */
const ride = (fields = {}) =>
  DemandeCourse.fromJson({
    statut: 'ACCEPTEE',
    departLat: 6.37,
    departLng: 2.43,
    position: { latitude: 6.4, longitude: 2.43 },
    ...fields,
  });
/** In truth they are this many metres north of it. */
const stand = (metres: number) => phone.moveTo({ latitude: 6.37 + metres / 111_319.49, longitude: 2.43 });

beforeEach(async () => {
  stand(0);
  await waitingBubble.send({ course: ride() });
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
  await waitingBubble.send({ course: ride({ statut: 'ANNULEE' }) });
  expect(phone.overlay).toBeDefined();
  await waitingBubble.send({ course: ride({ statut: 'ENCOURS', dateHeureDepart: '2026-01-05T08:00:00' }) });
  expect(phone.overlay).toBeUndefined();
});

test.each([
  ['999 m away', 999, ride(), 0],
  ['1 km away', 1001, ride(), 3],
  ['far away on a ride under way', 5000, ride({ dateHeureDepart: '2026-01-05T08:00:00' }), 0],
])('a driver %s is warned as often as it takes', async (_, metres, course, times) => {
  stand(metres);
  await waitingBubble.send({ course });
  await waitingBubble.send({ course });
  await phone.tick(60_000);
  expect(phone.played).toEqual(Array(times).fill('attention_demarre'));
});

test('one warning is enough for a ride, and ends with the waiting', async () => {
  stand(5000);
  waitingBubble.showOverlay();
  await waitingBubble.send({ course: ride() });
  await phone.tick(5000);
  waitingBubble.hideOverlay();
  await waitingBubble.send({ course: ride() });
  await phone.tick(60_000);
  expect([phone.played.length, await remembered.getPlaySound()]).toEqual([1, true]);
});
