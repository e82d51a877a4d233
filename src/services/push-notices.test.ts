// Tests what a push message puts on the phone of a driver who does not see the app.
import { beforeEach, expect, test } from 'vitest';
import { remembered } from '../data/store/remembered';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { DemandeCourse } from '../records/ride';
import { offerMemory } from './offers/offer-memory';
import { showPush } from './push-notices';

const phone = simulatePhone();
const titles = () => phone.notices.map(({ title }) => title);

const WAITING = 'Service de courses VTC';
const pushed = (content: object, notification?: object) => ({
  data: { type_alert: 'notifcation', data: JSON.stringify(content) },
  ...(notification && { notification }),
});
const offer = (receiver?: number) =>
  pushed(
    { secondTypeNotif: 'nouvelle_course', data: { docId: `for ${receiver}`, receiver, courseId: 5, courseInfo: {} } },
    { title: 'Kavindo', body: 'Nouvelle course' },
  );
const check = pushed({ type: 'access_network' });

beforeEach(async () => {
  phone.notices = [];
  await remembered.saveUserData(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  await remembered.setOnlineStatus(true);
  await remembered.saveCurrentRide(undefined);
});

test.each([
  ['an offer', offer(), ['Nouvelle demande de course']],
  ["this driver's offer", offer(7), ['Nouvelle demande de course']],
  ["another driver's offer", offer(8), [WAITING]],
  ['a check of the network', check, [WAITING]],
])('%s', async (_, push, shown) => {
  void showPush(push, false);
  await phone.tick(0);
  expect(titles()).toEqual(shown);
});

test('an offer that the driver has dealt with does not call them again, however late its push message comes', async () => {
  await offerMemory.markNotificationAsProcessed('for 7');
  void showPush(offer(7), false);
  await phone.tick(0);
  expect(titles()).toEqual([WAITING]);
});

test.each([
  ['is offline', () => remembered.setOnlineStatus(false)],
  ['is on a ride', () => remembered.saveCurrentRide(DemandeCourse.fromJson({ id: 5 }))],
])('no driver who %s is said to await offers', async (_, happen) => {
  await showPush(check, false);
  expect(titles()).toEqual([WAITING]);
  await happen();
  await showPush(check, false);
  expect(titles()).toEqual([]);
});

test.each([
  [{ title: 'Retrait', body: '<b>45&nbsp;000&nbsp;F</b>' }, 'Retrait', '45\u00a0000\u00a0F'],
  [{ title: null, body: null }, 'Nouvelle notification', ''],
  [{ title: 'Points', body: 25 }, 'Points', '25'],
])('whatever its texts are, a push message is shown: %j', async (notification, title, body) => {
  const push = pushed({}, notification);
  await showPush(push, true);
  expect(phone.notices).toEqual([{ title, body, data: push }]);
  // A message for a driver who has signed out is for nobody else's eyes.
  phone.notices = [];
  await remembered.logOutUser();
  await showPush(push, false);
  expect(phone.notices).toEqual([]);
});
