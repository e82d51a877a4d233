// The work that the office gives out: school trips, child by child, and rides to and from the airport.
import type { Page } from '@playwright/test';
import { allowed, signIn } from './driver';
import { bodies, button, greeting, pressBack, role, screen, screens, settled, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { remains } from './remains';
import { pass, read } from './time';

test.use({ ...allowed, serviceWorkers: 'allow' });
test.beforeEach(async ({ page }) => {
  await signIn(page);
});

const FAILED = 'Une erreur est survenue. Veuillez réessayer.';
const [MERVEILLE, FIFAME] = [201, 203];

async function openHome(page: Page) {
  await page.goto('/');
  await greeting(page).waitFor();
}
/** The tile of a service on the home screen, with the dot that says that something waits there. */
const tile = (page: Page, name: string) => button(page, `${name} À faire`);
/** In the history. The trip of the subscription, which is there too, takes a third child along. */
const tripCard = (page: Page) =>
  button(screen(page, 'HistoriqueKidway'), /Merveille.*Fifamè/).filter({ hasNotText: 'Elvis' });

/** The office gives out a trip with a child of each of two parents, and the driver opens it. */
async function openTrip(page: Page, simulator: Simulator, inMinutes = 20) {
  const trip = await simulator.school.assign({ inMinutes });
  await openHome(page);
  await tile(page, 'Trivano').tap();
  await tripCard(page).tap();
  await settled(page);
  return trip;
}
const start = (page: Page) => button(page, 'Je suis en route').tap();
/** A child on the card of its parent. */
const child = (page: Page, name: string) =>
  role(screen(page, 'DriverTrajetDetails'), 'listitem').filter({ hasText: name });

test('two children of different parents are taken to school, step by step', async ({ page, simulator, phone }) => {
  const { balance } = (await simulator.state()).driver;
  const trip = await openTrip(page, simulator);
  const steps = watchRequests(page, '/kidway/marquer');
  await start(page);

  const way = [
    ['Je suis là', 'Votre client est informé'],
    ['Récupérer', 'Le départ a été confirmé avec succès'],
    ['Destination', "L'arrivée a été confirmée avec succès"],
  ] as const;
  const map = screen(page, 'DriverTrajetDetails').locator('[data-map]');
  const [home, school] = [
    { latitude: 6.3725, longitude: 2.4061 },
    { latitude: 6.3536, longitude: 2.3995 },
  ];
  await pass(page, 5);
  for (const [name, done] of way) {
    // The map shows the children where the driver is.
    await phone.move(name === 'Destination' ? school : home);
    await button(map, 'Fifamè O.').tap();
    await button(map, name).tap();
    await read(page, done);
  }
  for (const [name, done] of way) {
    await button(child(page, 'Merveille'), name).tap();
    await read(page, done);
  }
  await expect(button(child(page, 'Merveille'), /Je suis là|Récupérer|Destination/)).toHaveCount(0);
  expect(bodies(steps)).toEqual([
    { trip_id: trip, enfant_id: FIFAME },
    { trip_id: trip, enfant_id: FIFAME },
    { trip_id: trip, enfantId: FIFAME },
    { trip_id: trip, enfant_id: MERVEILLE },
    { trip_id: trip, enfant_id: MERVEILLE },
    { trip_id: trip, enfantId: MERVEILLE },
  ]);
  // Fifamè's parent pays in cash.
  const earned = Number(/(\d+) fcfa/.exec(await role(page, 'article').first().innerText())![1]);
  expect((await simulator.state()).driver.balance).toBe(balance + earned);
});

test('a trip can be started from two hours before, without a touch', async ({ page, simulator }) => {
  await openTrip(page, simulator, 125);
  await expect(child(page, 'Merveille')).toBeVisible();
  await expect(button(page, 'Je suis en route')).toHaveCount(0);
  await pass(page, 240);
  await expect(button(page, 'Je suis en route')).toBeVisible();
});

test('a refused step says why, and a second tap on a slow line sends nothing', async ({ page, simulator }) => {
  await openTrip(page, simulator);
  await start(page);
  const [path, said] = ['/kidway/marquer-point-de-rendevous', 'Le parent a annulé pour aujourd’hui.'];
  const arrive = button(child(page, 'Merveille'), 'Je suis là');
  await simulator.network.nextAnswer({ path, status: 409, body: { message: said } });
  await arrive.tap();
  await read(page, said);
  await expect(button(child(page, 'Fifamè'), 'Je suis là')).toBeEnabled();

  const steps = watchRequests(page, path);
  await simulator.network.nextAnswer({ path, held: true });
  await arrive.tap();
  await expect(text(page, 'Veuillez patienter...')).toBeVisible();
  await pressBack(page);
  await arrive.tap();
  await simulator.network.letGo();
  await expect(button(child(page, 'Merveille'), 'Récupérer')).toBeVisible();
  expect(bodies(steps)).toHaveLength(1);
});

test('the map tells who is on board', async ({ page, simulator }) => {
  await openTrip(page, simulator);
  await start(page);
  const map = screen(page, 'DriverTrajetDetails').locator('[data-map]');
  await button(map, 'Enfants à bord').tap();
  await expect(text(map, 'Aucun enfant.s dans le véhicule')).toBeVisible();
  await button(child(page, 'Merveille'), 'Je suis là').tap();
  await read(page, 'Votre client est informé');
  await button(child(page, 'Merveille'), 'Récupérer').tap();
  const aboard = button(map, 'Merveil S.');
  await expect(text(map, 'Aucun enfant.s dans le véhicule')).toHaveCount(0);
  await aboard.last().tap();
  await expect(text(screen(page, 'KidDetails'), 'Arachides')).toBeVisible();
});

test('a trip goes on where it was when the app starts anew', async ({ page, simulator }) => {
  await openTrip(page, simulator);
  await start(page);
  await button(child(page, 'Merveille'), 'Je suis là').tap();
  await read(page, 'Votre client est informé');
  await button(child(page, 'Merveille'), 'Récupérer').tap();
  // Else the app tells of it once it has started, and on a busy machine the bar comes under the next tap.
  await read(page, 'Le départ a été confirmé avec succès');
  await expect(button(child(page, 'Merveille'), 'Destination')).toBeVisible();
  await page.reload();
  await tile(page, 'Trivano').tap();
  await tripCard(page).tap();
  await expect(button(child(page, 'Merveille'), 'Destination')).toBeVisible();
  await expect(button(child(page, 'Fifamè'), 'Je suis là')).toBeVisible();
});

test('no child is shown under the name of another, and none stays on the phone', async ({ page, simulator }) => {
  await openTrip(page, simulator);
  const path = '/kidway/child-by-id';
  const details = screen(page, 'KidDetails');
  await button(child(page, 'Merveille'), /^Merveille/).tap();
  await expect(text(details, 'Arachides')).toBeVisible();
  await button(details, 'Photo').tap();
  await expect(screen(page, 'PhotoViewer').locator('img')).toBeVisible();
  await pressBack(page);
  await pressBack(page);

  // Her record comes late once more, when another child is open.
  await simulator.network.nextAnswer({ path, held: true });
  await button(child(page, 'Merveille'), /^Merveille/).tap();
  await details.waitFor();
  await pressBack(page);
  await simulator.network.nextAnswer({ path, status: 500 });
  await button(child(page, 'Fifamè'), /^Fifamè/).tap();
  await read(page, FAILED);
  const late = page.waitForResponse(response => response.url().includes(path));
  await simulator.network.letGo();
  await (await late).finished();
  await expect(details).not.toContainText(/Merveille|Arachides/);
  await pass(page, 60);
  await expect(role(details, 'heading', /^Fifamè/)).toBeVisible();

  expect(await remains(page)).not.toMatch(/Merveille|Fifamè|Arachides|kidway|face-4[123]/);
});

test('an airport ride is started and ended, each once', async ({ page, simulator }) => {
  // The one that the driver has from the beginning.
  await simulator.shuttles.cancel();
  await openHome(page);
  await expect(tile(page, 'Trivano')).toBeVisible();
  await expect(tile(page, 'Aéroport')).toHaveCount(0);
  await simulator.shuttles.assign();
  // The phone may not listen yet.
  const remind = () =>
    simulator.messages.notify({ kind: 'nouvelle_course_manuelle', text: 'Une navette vous attend.' });
  await expect.poll(() => remind().then(() => tile(page, 'Aéroport').count())).toBe(1);
  await tile(page, 'Aéroport').tap();

  await simulator.network.nextAnswer({ path: '/taximanuel/conducteur/demarrer', status: 500 });
  await button(page, 'Démarrer la navette').tap();
  await read(page, FAILED);
  await button(page, 'Démarrer la navette').tap();
  await read(page, 'Votre navette vient de commencer.');

  const ends = watchRequests(page, '/taximanuel/conducteur/terminer');
  await button(page, 'Terminer la navette').tap();
  await button(page, 'Non').tap();
  expect(ends).toHaveLength(0);
  await button(page, 'Terminer la navette').tap();
  await button(page, 'Oui').tap();
  await read(page, 'Course terminée');
  await pass(page, 2);
  const readings = watchRequests(page, '/taximanuel/detail-course');
  await pass(page, 10);
  await read(page, 'Course terminée');
  expect(readings).toHaveLength(0);
  expect(ends).toHaveLength(1);
});

test('an airport ride that the office takes back offers nothing more', async ({ page, simulator }) => {
  await openHome(page);
  await tile(page, 'Aéroport').tap();
  await expect(button(page, 'Démarrer la navette')).toBeVisible();
  await simulator.shuttles.cancel();
  await expect(button(page, 'Démarrer la navette')).toHaveCount(0);
  await pressBack(page);
  await expect(tile(page, 'Aéroport')).toHaveCount(0);
  await expect(button(page, 'Aéroport')).toBeVisible();
});

test('a ride or trip that cannot be loaded opens nothing', async ({ page, simulator }) => {
  await openHome(page);
  const before = await screens(page);
  // The platform knows of none.
  await simulator.network.nextAnswer({ path: '/taximanuel/detail-course', body: {} });
  await tile(page, 'Aéroport').tap();
  await read(page, FAILED);
  await expect.poll(() => screens(page)).toEqual(before);

  await simulator.school.assign({ inMinutes: 20 });
  await tile(page, 'Trivano').tap();
  await tripCard(page).tap();
  await screen(page, 'DriverTrajetDetails').waitFor();
  await pressBack(page);
  await simulator.network.nextAnswer({ path: '/kidway/one-trip', status: 500 });
  await tripCard(page).tap();
  await read(page, FAILED);
  await expect.poll(() => screens(page)).toEqual([...before, 'HistoriqueKidway']);
});

test('a history shows the chosen day only, and says when it could not be loaded', async ({ page, simulator }) => {
  const path = '/taximanuel/c/course-by-date';
  await simulator.network.nextAnswer({ path, status: 500 });
  await page.goto('/development');
  await button(page, 'HistoriqueAeroport').tap();
  await button(page, 'Réessayez').tap();
  await expect(text(page, 'Aéroport de Cotonou')).toBeVisible();
  await pressBack(page);

  await simulator.network.nextAnswer({ path: '/kidway/dayly-trip', body: [{ id: 9, heure_depart: '07:00' }] });
  await button(page, 'HistoriqueKidway').tap();
  await expect(button(page, 'Heure : 07:00')).toBeVisible();
  await simulator.network.nextAnswer({ path: '/kidway/dayly-trip', held: true });
  const late = page.waitForResponse(/dayly-trip/);
  await button(page, /lun/i).tap();
  await button(page, /dim/i).tap();
  await expect(text(page, 'Aucun trajet.')).toBeVisible();
  await simulator.network.letGo();
  await late;
  await expect(text(page, 'Aucun trajet.')).toBeVisible();
});
