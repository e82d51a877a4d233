// The work that the office gives out: school trips, child by child, and rides to and from the airport.
import type { Page } from '@playwright/test';
import { allowed, signIn } from './driver';
import { bodies, button, greeting, role, screen, screens, watchRequests } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { read } from './time';

test.use(allowed);
test.beforeEach(async ({ page }) => {
  await signIn(page);
});

/** The tile of a service on the home screen; a dot says that something waits there. */
const tile = (page: Page, name: string, isWaiting = true) => button(page, isWaiting ? `${name} À faire` : name);

/** The driver opens a trip that leaves soon, from the home screen. */
async function openTrip(page: Page, simulator: Simulator, inMinutes = 20) {
  const trip = await simulator.school.assign({ inMinutes });
  await page.goto('/');
  await greeting(page).waitFor();
  await tile(page, 'Trivano').tap();
  // The one of the subscription takes a third child along.
  await button(screen(page, 'HistoriqueKidway'), /Merveille.*Fifamè/)
    .filter({ hasNotText: 'Elvis' })
    .tap();
  await screen(page, 'DriverTrajetDetails').waitFor();
  return trip;
}
/** What the driver sees of a child on its card. */
const card = (page: Page, name: string) =>
  role(screen(page, 'DriverTrajetDetails'), 'listitem').filter({ hasText: name });

test('two children of different parents are taken to school, step by step', async ({ page, simulator }) => {
  const { balance } = (await simulator.state()).driver;
  const trip = await openTrip(page, simulator);
  const steps = watchRequests(page, '/kidway/marquer');
  await button(page, 'Je suis en route').tap();

  const take = async (name: string, done: string, on = card(page, 'Merveille')) => {
    await button(on, name).tap();
    await read(page, done);
  };
  await take('Je suis là', 'Votre client est informé');
  await take('Récupérer', 'Le départ a été confirmé avec succès');
  const map = page.locator('[data-map]');
  for (const [name, done] of [
    ['Je suis là', 'Votre client est informé'],
    ['Récupérer', 'Le départ a été confirmé avec succès'],
    ['Destination', "L'arrivée a été confirmée avec succès"],
  ] as const) {
    await button(map, /^Fifamè/).tap();
    await take(name, done, map);
  }
  await take('Destination', "L'arrivée a été confirmée avec succès");
  await expect(button(card(page, 'Merveille'), /./)).toHaveCount(1);

  const [merveille, fifame] = [201, 203];
  expect(bodies(steps)).toEqual([
    { trip_id: trip, enfant_id: merveille },
    { trip_id: trip, enfant_id: merveille },
    { trip_id: trip, enfant_id: fifame },
    { trip_id: trip, enfant_id: fifame },
    { trip_id: trip, enfantId: fifame },
    { trip_id: trip, enfantId: merveille },
  ]);
  expect((await simulator.state()).driver.balance).toBeGreaterThan(balance);
  expect(await screens(page)).toEqual(['DividerRoute', 'HistoriqueKidway', 'DriverTrajetDetails']);
});
