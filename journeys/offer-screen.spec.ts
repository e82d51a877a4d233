// The ride offer in the driver's hand: every way in which it ends, and where that leads.
import type { Page } from '@playwright/test';
import { acceptRide, allowed, signIn } from './driver';
import { button, field, greeting, pressBack, role, screens, settled, text } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { kept } from './modules';
import { pass, read } from './time';
import { enlarge, press, tapAsItComes } from './touch';

test.use({ ...allowed, serviceWorkers: 'allow' });

/** The first screen, whose place the home shell has taken. */
const BELOW = ['DividerRoute'];

/** The signed-in driver is on the home shell when the passenger asks for a ride. */
async function receive(page: Page, simulator: Simulator, ride: Parameters<Simulator['rides']['request']>[0] = {}) {
  await signIn(page, '/');
  await greeting(page).tap();
  const asked = await simulator.rides.request(ride);
  await expect(role(page, 'timer')).toHaveText(/^\d+$/);
  return asked;
}
const answers = async (simulator: Simulator) =>
  (await simulator.network.log()).filter(({ path }) => path === '/api/action-course').map(({ status }) => status);

test('an accept leads to the ride, which a reload does not lose', async ({ page, simulator }) => {
  const from = 'Place de l’Étoile Rouge, Cotonou';
  const { ride } = await receive(page, simulator, { from, cash: false });
  await expect(text(role(page, 'emphasis'), 'Portefeuille')).toBeInViewport();
  await acceptRide(page);
  await expect.poll(() => screens(page)).toEqual([...BELOW, 'DetailsCourses']);
  await expect.poll(() => answers(simulator)).toEqual([200]);
  await expect.poll(() => simulator.network.joined()).toEqual([{ user: expect.any(Number), courseId: ride }]);

  await page.reload();
  await expect(text(page, from)).toBeVisible();
});

test('two fingers that have enlarged a page leave the next one whole', async ({ page, simulator }) => {
  const scale = () => page.evaluate(() => visualViewport!.scale);
  await signIn(page, '/');
  await button(page, 'Portefeuille').tap();
  for (const openNext of [() => pressBack(page), () => simulator.rides.request()]) {
    await settled(page);
    await enlarge(role(page, 'heading').first());
    expect(await scale()).toBeGreaterThan(1.2);
    await openNext();
    await settled(page);
    await expect.poll(scale).toBe(1);
  }
});

test('a thumb that rests on the button accepts, too', async ({ page, simulator }) => {
  await receive(page, simulator);
  await press(button(page, 'Accepter'));
  await expect.poll(() => answers(simulator)).toEqual([200]);
});

test('the accept of a planned ride leads home', async ({ page, simulator }) => {
  await receive(page, simulator, { inMinutes: 24 * 60 });
  await expect(text(page, /^Planifiée Demain à \d\d:\d\d$/)).toBeInViewport();
  await acceptRide(page);
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
});

test('a declined offer gives way to what the driver did before, and does not come back', async ({
  page,
  simulator,
}) => {
  await receive(page, simulator);
  await button(page, 'Décliner').tap();
  await read(page, 'Demande de course rejetée');
  await expect.poll(() => screens(page)).toEqual(BELOW);
  await expect.poll(() => answers(simulator)).toEqual([200]);
});

test('a tap that was aimed at what lay beneath an offer does not answer it', async ({ page, simulator }) => {
  // Many a driver has switched the animations of a slow phone off.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(page, '/');
  await greeting(page).tap();
  const slip = tapAsItComes(page, '[data-screen=ShowCourseAppLaunch] [data-look=danger]');
  await simulator.rides.request();
  await slip;
  await button(page, 'Décliner').tap({ trial: true });
  expect(await answers(simulator)).toEqual([]);
});

test('an offer that the passenger withdraws closes', async ({ page, simulator }) => {
  const { ride } = await receive(page, simulator);
  await simulator.rides.cancel({ ride });
  await expect.poll(() => screens(page)).toEqual(BELOW);
});

test('an offer that another driver takes closes', async ({ page, simulator }) => {
  const { ride } = await receive(page, simulator);
  const body = { id: ride, statut: 'ACCEPTEE', conducteur: { id: 999 } };
  await simulator.network.nextAnswer({ path: '/one-course', body });
  await expect.poll(() => screens(page)).toEqual(BELOW);
});

test('a tap that comes as an offer goes reaches what lies beneath only when its driver has accepted', async ({
  page,
  simulator,
}) => {
  /** Sooner than a journey's own finger. */
  const tapOnceFree = (name: string, right = 0) =>
    page.evaluate(
      async ([name, right]) => {
        const isFree = (found: Element) => found.textContent === name && !found.closest('[inert]');
        let target: Element | undefined;
        while (!target) {
          await new Promise(requestAnimationFrame);
          target = [...document.querySelectorAll('button')].find(isFree);
        }
        const { x, y } = target.getBoundingClientRect();
        const tap = { clientX: x + right, clientY: y, detail: 1, bubbles: true, cancelable: true };
        target.dispatchEvent(new PointerEvent('pointerdown', tap));
        target.dispatchEvent(new MouseEvent('click', tap));
      },
      [name, right] as const,
    );
  await signIn(page, '/');
  await simulator.rides.request();
  await button(page, 'Accepter').tap();
  await text(page, 'Demande de course acceptée').waitFor();
  // In life it stands for seconds.
  await page.waitForTimeout(600);
  const arrival = tapOnceFree('Je suis là');
  await pass(page, 6);
  await arrival;
  await read(page, /vient d'être notifié/);

  const { ride } = await simulator.rides.request();
  await button(page, 'Décliner').waitFor();
  await page.waitForTimeout(600);
  // In the same place it would be taken for the second one of a quick hand.
  const start = tapOnceFree('Démarrer', 50);
  await simulator.rides.cancel({ ride });
  await pass(page, 2);
  await start;
  await expect(button(page, 'Démarrer')).toBeEnabled();
  expect(await role(page, 'dialog').count()).toBe(0);
});

test('an offer above a half-filled form outlasts a gap in the network, and leaves the form as it was', async ({
  page,
  context,
  simulator,
}) => {
  await signIn(page, '/editPassword');
  const typed = field(page, 'Nouveau mot de passe');
  await typed.fill('Zem-2026');
  const { ride } = await simulator.rides.request();
  await expect(role(page, 'timer')).toHaveText(/^\d+$/);
  const gap = text(page, 'Connexion internet non disponible...');
  await context.setOffline(true);
  await pass(page, 3);
  await expect(gap).toBeVisible();
  await expect(button(page, 'Accepter')).toBeEnabled();
  await context.setOffline(false);
  await expect(gap).toBeHidden();
  await simulator.rides.cancel({ ride });
  await expect.poll(() => screens(page)).toEqual([...BELOW, 'EditPassword']);
  await expect(typed).toHaveValue('Zem-2026');
});

test('a driver whose accept got lost sees it, and tries again', async ({ page, simulator }) => {
  await receive(page, simulator);
  await simulator.network.nextAnswer({ path: '/action-course', none: true });
  const accept = button(page, 'Accepter');
  await accept.tap();
  const message = text(page, 'Une erreur est survenue.');
  await expect(message).toBeVisible();
  // It does not lie on the buttons.
  const isFree = () =>
    accept.evaluate(button => {
      const { x, y, width, height } = button.getBoundingClientRect();
      return button.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    });
  await expect.poll(async () => (await isFree()) && (await message.isVisible())).toBe(true);
  await accept.tap();
  await expect(text(page, 'Demande de course acceptée')).toBeVisible();
  await expect.poll(() => answers(simulator)).toEqual([0, 200]);
});

test('the back key leaves the offer without an answer', async ({ page, simulator }) => {
  await receive(page, simulator);
  await pressBack(page);
  await expect.poll(() => screens(page)).toEqual(BELOW);
  expect(await answers(simulator)).toEqual([]);
});

test('an offer that stood there when the app ended is there again after its next start', async ({
  page,
  simulator,
}) => {
  await receive(page, simulator);
  await expect.poll(() => kept(page, 'processed_notifications')).toHaveLength(1);
  await page.reload();
  await acceptRide(page);
  await expect.poll(() => answers(simulator)).toEqual([200]);
});
