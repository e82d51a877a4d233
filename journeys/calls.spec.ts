// Voice calls: both sides hear each other, and nobody is left ringing for somebody who has gone.
import type { Browser, Page } from '@playwright/test';
import { acceptRide, allowed, signIn } from './driver';
import { button, pressBack, role, screen, screens, text } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { notices, touchNotice } from './notices';
import { tapAsItComes, tapTwice } from './touch';

test.use({
  serviceWorkers: 'allow',
  ...allowed,
});

/** Remembers the sound that reaches a page, before the page begins. */
const listenIn = (page: Page) =>
  page.addInitScript(() => {
    const Real = RTCPeerConnection;
    globalThis.RTCPeerConnection = class extends Real {
      constructor(...given: ConstructorParameters<typeof Real>) {
        super(...given);
        this.addEventListener('track', ({ streams }) => Object.assign(globalThis, { heard: streams[0] }));
      }
    };
  });
/** Whether the page hears the other side: its loudest moment of two seconds tells. */
const hears = (page: Page) =>
  page.evaluate(async () => {
    const { heard } = globalThis as { heard?: MediaStream };
    if (!heard) return false;
    const audio = new AudioContext();
    const analyser = audio.createAnalyser();
    audio.createMediaStreamSource(heard).connect(analyser);
    const curve = new Float32Array(analyser.fftSize);
    let loudest = 0;
    for (let look = 0; look < 40; look++) {
      await new Promise(done => setTimeout(done, 50));
      analyser.getFloatTimeDomainData(curve);
      loudest = Math.max(loudest, ...curve.map(Math.abs));
    }
    await audio.close();
    return loudest > 0.01;
  });
const expectHearing = (page: Page) => expect.poll(() => hears(page)).toBe(true);

/** The passenger's phone: the control page, in a browser of its own. */
async function openOther(browser: Browser, address: string) {
  const desk = { viewport: { width: 1280, height: 900 }, isMobile: false, hasTouch: false };
  const other = await browser.newPage({ baseURL: address, permissions: ['microphone'], ...desk });
  await listenIn(other);
  await other.goto('/simulator/');
  await role(other, 'tab', 'Messages et appels').click();
  return other;
}
const running = (simulator: Simulator) => simulator.messages.state().then(({ calls }) => calls.length);

test.beforeEach(async ({ page }) => {
  await listenIn(page);
  await signIn(page);
});

test('a free call from the ride is heard at both ends, until one tap ends it', async ({
  page,
  browser,
  address,
  simulator,
}) => {
  await page.goto('/');
  await simulator.rides.request();
  await acceptRide(page);
  await button(page, 'Appel gratuit').tap();
  const call = screen(page, 'VoiceCallerScreen');
  await expect(text(call, 'Appel sortant...')).toBeVisible();
  await pressBack(page);
  const other = await openOther(browser, address);
  await button(other, 'Répondre').click();
  await expect(role(call, 'timer')).toHaveText(/^04:/);
  await Promise.all([expectHearing(page), expectHearing(other)]);
  await button(call, 'Couper le micro').tap();
  await expect.poll(() => hears(other)).toBe(false);
  await expectHearing(page);
  await button(call, 'Raccrocher').tap();
  await expect(call).toHaveCount(0);
  await expect.poll(() => running(simulator)).toBe(0);
  const last = await simulator.messages.lastCall();
  expect(last).toMatchObject({ isActive: false, isAccepted: true, endTime: expect.stringMatching(/^[\d-]+T[\d:.]+$/) });
  await other.close();
});

test('a second caller and a ride offer leave the running call alone', async ({ page, browser, address, simulator }) => {
  await page.goto('/');
  const other = await openOther(browser, address);
  // Many a driver has switched the animations of a slow phone off.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const slip = tapAsItComes(page, '[data-screen=VoiceCallScreen] [data-look=end]');
  const { channel } = await simulator.messages.ring();
  await slip;
  await button(page, 'Décrocher').tap({ trial: true });
  // A nervous finger taps twice, and the second tap finds other buttons there.
  await tapTwice(button(page, 'Décrocher'), { x: 15, y: 30 });
  await role(page, 'timer').waitFor();
  await expect(button(page, 'Couper le micro')).toHaveAttribute('aria-pressed', 'false');
  await expectHearing(page);
  await simulator.messages.ring();
  await button(page, 'Décrocher').waitFor();
  await button(page, 'Raccrocher').tap();
  await expect(role(page, 'timer')).toBeVisible();
  await expectHearing(page);

  await simulator.rides.request();
  await button(page, 'Accepter').waitFor();
  // One that comes now rings beneath the offer.
  const late = await simulator.messages.ring();
  await expect.poll(() => screens(page)).toContain('VoiceCallScreen');
  await expect(button(page, 'Accepter')).toBeVisible();
  await simulator.messages.hangUp(late);
  await simulator.rides.cancel();
  await expect(role(page, 'timer')).toBeVisible();
  await expectHearing(page);
  expect((await simulator.messages.state()).calls).toMatchObject([{ channel, accepted: true }]);

  // A reload ends it for both.
  await page.reload();
  await expect.poll(() => running(simulator)).toBe(0);
  await other.close();
});

test('without the microphone nobody is rung, and without a network a call ends all the same', async ({
  page,
  context,
  phone,
  simulator,
}) => {
  await page.goto('/');
  await simulator.rides.request();
  await acceptRide(page);
  await button(page, 'Appel gratuit').waitFor();
  // Started anew, the app has the ride in its first screen.
  await page.goto('/');
  await button(page, 'Appel gratuit').waitFor();
  await phone.permit('microphone', 'denied');
  await button(page, 'Appel gratuit').tap();
  await button(page, 'Accepter').tap();
  await expect(role(page, 'switch', 'Microphone')).not.toBeChecked();
  expect(await simulator.messages.lastCall()).toBeNull();
  // The passenger waits all the same.
  await button(page, 'Fermer').tap();
  await expect(button(page, 'Je suis là')).toBeVisible();
  await phone.permit('microphone', 'granted');
  const call = async () => {
    await button(page, 'Appel gratuit').tap();
    await button(page, 'Raccrocher').waitFor();
    await expect.poll(() => running(simulator)).toBe(1);
  };
  // Given up before it rings.
  await simulator.network.nextAnswer({ path: '/voice/token', held: true });
  await button(page, 'Appel gratuit').tap();
  await role(page, 'alertdialog', 'Veuillez patienter...').waitFor();
  await pressBack(page);
  await expect(role(page, 'alertdialog')).toHaveCount(0);
  await simulator.network.letGo();
  expect(await simulator.messages.lastCall()).toBeNull();
  await call();
  // The other side hears of it from the page itself.
  await page.reload();
  await expect.poll(() => running(simulator), { timeout: 10_000 }).toBe(0);

  // Hung up on a line that lets no word of it through, and then closed.
  await call();
  const path = '/google.firestore.v1.Firestore/Write/channel';
  await simulator.network.answer({ path, none: true });
  await button(page, 'Raccrocher').tap();
  await expect(screen(page, 'VoiceCallerScreen')).toHaveCount(0);
  expect(await running(simulator)).toBe(1);
  await page.reload();
  await expect.poll(() => running(simulator), { timeout: 10_000 }).toBe(0);
  await simulator.network.forgetAnswers();

  await call();
  await context.setOffline(true);
  await button(page, 'Raccrocher').tap();
  await expect(screen(page, 'VoiceCallerScreen')).toHaveCount(0, { timeout: 10_000 });
  await context.setOffline(false);
  await expect.poll(() => running(simulator)).toBe(0);
});

test('a call reaches a phone in the pocket, and leaves nothing behind when it is given up', async ({
  page,
  browser,
  address,
  context,
  phone,
  simulator,
}) => {
  await page.goto('/');
  await text(page, 'Bonjour Koffi').tap();
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => {}));
  const other = await openOther(browser, address);
  await phone.setVisible(false);
  await simulator.messages.ring();
  const { calls } = await simulator.messages.state();
  await expect.poll(() => notices(context)).toMatchObject([{ title: 'Appel entrant...', body: calls[0]!.name }]);
  await touchNotice(context);
  await phone.setVisible(true);
  await button(page, 'Décrocher').tap();
  await Promise.all([expectHearing(page), expectHearing(other)]);
  await button(page, 'Raccrocher').tap();
  await expect.poll(() => running(simulator)).toBe(0);

  await phone.setVisible(false);
  await simulator.messages.ring();
  await expect.poll(() => notices(context)).toHaveLength(1);
  await simulator.messages.hangUp();
  await expect(screen(page, 'VoiceCallScreen')).toHaveCount(0);
  await expect.poll(() => notices(context)).toEqual([]);
  await other.close();
});

test('beside another app, or on a lying phone, a call can be answered and ended', async ({ page }) => {
  await button(page, 'VoiceCallScreen').tap();
  for (const [width, height] of [
    [360, 284],
    [640, 280],
  ] as const) {
    await page.setViewportSize({ width, height });
    for (const name of ['Décrocher', 'Raccrocher']) await expect(button(page, name)).toBeInViewport({ ratio: 1 });
  }
});
