// A ride for somebody met in the street, from the home shell to its invoice.
import type { Page } from '@playwright/test';
import { allowed, signIn } from './driver';
import { actions, beneath, button, pressBack, role, screen, screens, text } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { swipe } from './touch';

test.use(allowed);

const FINISH = '/finish-course/without-demande';
const time = async (page: Page) => (await role(page, 'timer').textContent())!;

/** Taps a button that asks first, and answers the question. */
async function tap(page: Page, name: string, answer: 'Oui' | 'Non') {
  await button(page, name).tap();
  await button(page, answer).tap();
  // It leaves slowly.
  await expect(role(page, 'dialog')).toHaveCount(0);
}

async function start(page: Page, simulator: Simulator) {
  await signIn(page);
  const { ride } = await simulator.rides.startPickup({ to: 'Marché Dantokpa, Cotonou' });
  await page.goto('/');
  await expect(actions(page)).toHaveText(['Terminer', 'Activer pause']);
  return ride;
}

test('a street pickup is driven, paused and finished, and leaves its invoice', async ({ page, simulator, phone }) => {
  const ride = await start(page, simulator);
  const before = await time(page);
  await page.reload();
  await expect(actions(page)).toHaveText(['Terminer', 'Activer pause']);
  await expect.poll(async () => (await time(page)) > before).toBe(true);

  await tap(page, 'Activer pause', 'Non');
  await tap(page, 'Activer pause', 'Oui');
  await expect(text(page, 'Course en pause.')).toBeVisible();
  await expect(actions(page)).toHaveText(['Terminer Pause-stop']);
  await page.reload();
  await expect(actions(page)).toHaveText(['Terminer Pause-stop']);
  await tap(page, 'Terminer Pause-stop', 'Oui');
  await expect(actions(page)).toHaveText(['Terminer', 'Activer pause']);
  await expect(text(page, /Pause : ?00 : 00 : \d\d \+ 0 F/)).toBeVisible();

  await phone.move({ latitude: 6.3736, longitude: 2.4356 });
  await simulator.network.nextAnswer({ path: FINISH, status: 500, body: {} });
  await tap(page, 'Terminer', 'Oui');
  await expect(text(page, 'Une erreur est survenue', { exact: true })).toBeVisible();
  await tap(page, 'Terminer', 'Oui');
  await expect.poll(() => screens(page)).toEqual(['PickupDetails']);

  const price = text(page, /^\d+ FCFA$/);
  await expect(price).toBeVisible();
  const paid = parseInt((await price.textContent())!, 10);
  await expect.poll(() => simulator.rides.invoices({ ride })).toHaveLength(1);
  const opened = page.waitForEvent('popup');
  await button(page, 'Télécharger la facture').tap();
  const viewer = await opened;
  expect(viewer.url()).toMatch(/^blob:/);
  await viewer.close();
  await button(page, 'Voir le détail facture').tap();
  await expect(text(page, `Montant total${paid} F`)).toBeVisible();
  await pressBack(page);
  await button(screen(page, 'PickupDetails'), 'Retour').tap();
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
  await expect(role(page, 'timer')).toHaveCount(0);
});

test('a street pickup never ends where its driver switched the location off, and ends once it is back on', async ({
  page,
  simulator,
}) => {
  await start(page, simulator);
  // As browsers on Android do: the watch falls silent, and only a new one asks for the location, which the driver first refuses.
  await page.evaluate(() => {
    const { geolocation, permissions } = navigator;
    const query = permissions.query.bind(permissions);
    permissions.query = async asked =>
      Object.defineProperty(await query(asked), 'state', { value: isOn ? 'granted' : 'prompt' });
    let isOn = false;
    geolocation.watchPosition = (_, failed) => {
      delete (geolocation as Partial<Geolocation>).watchPosition;
      failed?.({ code: 1, PERMISSION_DENIED: 1 } as GeolocationPositionError);
      addEventListener('pointerdown', () => (isOn = true), { once: true });
      return 0;
    };
  });
  await tap(page, 'Terminer', 'Oui');
  await expect(text(page, 'Veuillez activer les services de localisation.')).toBeVisible();
  await tap(page, 'Terminer', 'Oui');
  await expect.poll(() => screens(page)).toEqual(['PickupDetails']);
});

test('a street pickup that the platform cancels lets its driver go on', async ({ page, simulator }) => {
  const ride = await start(page, simulator);
  await button(page, 'Terminer').tap();
  await simulator.rides.cancel({ ride });
  await expect(beneath(page)).toContainText('Course annulée');
  // The question came too late.
  await button(page, 'Oui').tap();
  await button(page, "Retour à l'accueil").tap();
  await expect(role(page, 'timer')).toHaveCount(0);
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
  expect((await simulator.network.log()).filter(({ path }) => path.endsWith(FINISH))).toEqual([]);
});

test('the map follows its driver, and finds them again after it was pushed aside', async ({
  page,
  simulator,
  phone,
}) => {
  await start(page, simulator);
  const map = page.locator('[data-map=loaded]');
  await map.waitFor();
  const isInSight = async () => {
    const { x, y } = (await map.locator('svg[viewBox="0 0 48 48"]').boundingBox())!;
    const sheet = (await role(page, 'timer').boundingBox())!;
    return x > 0 && x < 380 && y > 60 && y < sheet.y - 80;
  };
  await expect.poll(isInSight).toBe(true);
  await swipe(map, { x: 150, y: 100 });
  await swipe(map, { x: 150, y: 100 });
  expect(await isInSight()).toBe(false);
  // With the next position.
  for (const north of [0.003, 0.006, 0.009]) {
    await phone.move({ ...allowed.geolocation, latitude: allowed.geolocation.latitude + north });
    await expect.poll(isInSight).toBe(true);
  }
});
