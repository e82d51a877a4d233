// The road of a ride offer to the driver: with the app in front, hidden, closed, and after a sign-out.
import type { Page } from '@playwright/test';
import type { PushMessage } from '../simulator/push';
import { allowed, signIn } from './driver';
import { button, role, text } from './find';
import { expect, test } from './fixtures';
import { kept } from './modules';
import { titles, worker } from './notices';
import { countRinging, ringing } from './ringing';
import { pass } from './time';

test.use({ ...allowed, serviceWorkers: 'allow' });

const OFFER = 'Nouvelle demande de course';

test.beforeEach(async ({ page }) => {
  await countRinging(page);
  await signIn(page);
});

const start = async (page: Page) => {
  await page.goto('/');
  await text(page, 'Bonjour Koffi').tap();
  // The very first start fetches the whole app before it can show a notification.
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => {}));
};
const offers = (page: Page) => button(page, 'Accepter');

test('an offer that comes on every road is shown once, and rings once', async ({ page, simulator }) => {
  // Its screen is there before it: the line may be bad by then.
  const fetched = page.waitForResponse(/ShowCourseAppLaunch|\/offers-/);
  await start(page);
  await fetched;
  await simulator.rides.request();
  await expect(offers(page)).toHaveCount(1);
  await expect.poll(() => ringing(page)).toBe('1');
  const looked = page.evaluate(
    () => new Promise<void>(done => (new BroadcastChannel('update').onmessage = () => done())),
  );
  // The background worker's own look.
  await pass(page, 16);
  await looked;
  await expect(offers(page)).toHaveCount(1);
  await expect.poll(() => kept(page, 'processed_notifications')).toHaveLength(1);
});

/**
 * The page calls the driver, or the service worker if it hears of the offer first. Each call takes the place of the one before,
 * and on a busy machine two may follow each other unseen.
 */
function tellCalls(): void {
  const { showNotification } = ServiceWorkerRegistration.prototype;
  const told = new BroadcastChannel('calls');
  ServiceWorkerRegistration.prototype.showNotification = function (title, options) {
    told.postMessage(title);
    return showNotification.call(this, title, options);
  };
}

test('a hidden app rings and calls its driver four times, who comes back to the offer', async ({
  page,
  context,
  phone,
  simulator,
}) => {
  await page.addInitScript(tellCalls);
  await start(page);
  await (await worker(context)).evaluate(tellCalls);
  let calls = 0;
  await page.exposeFunction('countCall', (title: string) => void (calls += Number(title === OFFER)));
  await page.evaluate(() => {
    const { countCall } = globalThis as unknown as { countCall(title: string): void };
    new BroadcastChannel('calls').onmessage = ({ data }) => countCall(data);
  });
  await phone.setVisible(false);
  await simulator.rides.request();
  await expect.poll(() => ringing(page)).toBe('1');
  await expect.poll(() => calls).toBe(1);
  for (const times of [2, 3, 4]) {
    await pass(page, 5);
    await expect.poll(() => calls).toBeGreaterThanOrEqual(times);
  }
  expect(calls).toBe(4);
  await phone.setVisible(true);
  await expect(offers(page)).toBeVisible();
  await expect.poll(() => titles(context)).toEqual([]);
  // It may have come to the front by itself.
  expect(await ringing(page)).toBe('1');
  await button(page, 'Décliner').tap();
  await expect.poll(() => ringing(page)).toBe('0');
});

test('a phone that keeps the app silent says so, and rings from the first touch on', async ({ page, simulator }) => {
  // As a browser does until the driver has touched the page.
  await page.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype;
    let isTouched = false;
    addEventListener('pointerup', () => (isTouched = true), { capture: true });
    HTMLMediaElement.prototype.play = function () {
      return isTouched ? play.call(this) : Promise.reject(new DOMException('Not touched yet', 'NotAllowedError'));
    };
  });
  await page.goto('/');
  await text(page, 'Bonjour Koffi').waitFor();
  const hint = text(page, 'Touchez l’écran pour activer la sonnerie');
  await expect(hint).toBeVisible();
  await simulator.rides.request();
  await expect(offers(page)).toBeVisible();
  expect(await ringing(page)).not.toBe('1');
  await page.touchscreen.tap(200, 40);
  await expect.poll(() => ringing(page)).toBe('1');
  await simulator.rides.cancel();
  await expect(offers(page)).toHaveCount(0);
  await expect(hint).toBeHidden();
});

test('a push reaches the driver of a closed app, and the app opens with the offer', async ({
  page,
  context,
  simulator,
}) => {
  await start(page);
  const session = await context.newCDPSession(page);
  const registered = new Promise<string>(done =>
    session.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
      if (registrations[0]) done(registrations[0].registrationId);
    }),
  );
  await session.send('ServiceWorker.enable');
  const registrationId = await registered;
  // The simulator's own page is no page of the app.
  await page.goto('/simulator/log');
  const { ride } = await simulator.rides.request();
  const message: PushMessage = {
    data: {
      type_alert: 'notifcation',
      data: JSON.stringify({
        secondTypeNotif: 'nouvelle_course',
        data: { docId: 'x', courseId: ride, courseInfo: {} },
      }),
    },
  };
  await session.send('ServiceWorker.deliverPushMessage', {
    origin: new URL(page.url()).origin,
    registrationId,
    data: JSON.stringify(message),
  });
  await expect.poll(() => titles(context)).toEqual([OFFER]);
  await page.goto('/');
  await expect(offers(page)).toBeVisible();
  await expect.poll(() => titles(context)).toEqual([]);
});

test('that rides are awaited stands on the phone only while the hidden app awaits them', async ({
  page,
  context,
  phone,
  simulator,
}) => {
  const WAITING = 'Service de courses VTC';
  /** What stands there after a look of the background. */
  const look = async () => {
    await page.evaluate(() => new BroadcastChannel('update').postMessage({}));
    return titles(context);
  };
  await start(page);
  await expect(role(page, 'img', 'Hors ligne')).toBeVisible();
  await phone.setVisible(false);
  await look();
  await page.waitForTimeout(1000);
  expect(await look()).toEqual([]);

  await simulator.accounts.set({ online: true });
  await start(page);
  await phone.setVisible(false);
  await expect.poll(look).toEqual([WAITING]);
  // The app closes.
  await page.goto('/simulator/log');
  await expect.poll(() => titles(context)).toEqual([]);
});

test('nothing reaches a driver who has signed out', async ({ page, context, phone, simulator }) => {
  const { driver } = await simulator.state();
  // The home screen tells the platform where to reach the driver.
  await start(page);
  await phone.setVisible(false);
  const notify = () => simulator.messages.notify({ kind: 'retrait', text: 'Votre retrait est arrivé, Koffi.' });
  await expect.poll(() => notify().then(() => titles(context))).toContain('Kavindo');
  await page.goto('/development');
  await button(page, 'Déconnexion').tap();
  await button(page, 'Se connecter').waitFor();
  await simulator.rides.request({ driver: driver.id });
  await pass(page, 16);
  await page.waitForTimeout(500);
  await expect(offers(page)).toHaveCount(0);
  expect(await ringing(page)).not.toBe('1');
  expect(await titles(context)).toEqual([]);
});
