// The idle home screen: going to work, looking around, setting off for a planned ride, and waiting for admission.
import type { Page } from '@playwright/test';
import { acceptRide, allowed, openHome, signIn } from './driver';
import { button, pressBack, role, screen, text } from './find';
import { expect, test } from './fixtures';
import { BEGINNING, read } from './time';
import { press, swipe } from './touch';

test.use(allowed);

const online = (page: Page) => role(page, 'switch', 'En ligne');

test('a driver goes to work and home again, by a tap or by drawing the knob', async ({ page, simulator }) => {
  await openHome(page);
  await simulator.network.nextAnswer({ path: '/change-online-status', status: 500 });
  await online(page).tap();
  await expect(text(page, 'Une erreur est survenue')).toBeVisible();
  await expect(online(page)).not.toBeChecked();
  await expect(text(page, 'Vokalo - Pickup')).toBeHidden();

  // After each change it rests for a moment.
  await expect(online(page)).toBeEnabled();
  await swipe(online(page), { x: 190 });
  await expect(online(page)).toBeChecked();
  expect((await simulator.state()).driver.online).toBe(true);
  await expect(text(page, 'Vokalo - Pickup')).toBeVisible();

  // A short move is no decision, nor is a thumb that only rests there.
  await expect(online(page)).toBeEnabled();
  await swipe(online(page), { x: -60 });
  await press(online(page));
  await online(page).press('Enter');
  await expect(online(page)).not.toBeChecked();
  const asked = (await simulator.network.log()).filter(({ path }) => path.endsWith('/change-online-status'));
  expect(asked).toHaveLength(3);
});

test('a double tap takes the driver to work, and not home again', async ({ page, simulator }) => {
  await openHome(page);
  const { x, y, width, height } = (await online(page).boundingBox())!;
  for (let tap = 0; tap < 2; tap++) {
    await page.touchscreen.tap(x + width / 2, y + height / 2);
    await page.waitForTimeout(100);
  }
  await expect(online(page)).toBeEnabled();
  await expect(online(page)).toBeChecked();
  expect((await simulator.state()).driver.online).toBe(true);
});

test('a driver whose session has ended signs in again before going to work', async ({ page, simulator }) => {
  // The home screen asks for the driver's records by itself: the last answer must have come with the old token.
  const read = page.waitForResponse('**/preferences');
  await openHome(page);
  await (await read).finished();
  await simulator.accounts.revokeTokens();
  await online(page).tap();
  await expect(role(page, 'heading', 'Connexion')).toBeVisible();
});

test('a driver who puts the question for their position away is asked again only for a tap that needs it', async ({
  page,
  phone,
}) => {
  await openHome(page);
  await page.evaluate(() => {
    const { geolocation, permissions } = navigator;
    const query = permissions.query.bind(permissions);
    permissions.query = async asked => Object.defineProperty(await query(asked), 'state', { value: 'prompt' });
    const putAway = (_: PositionCallback, failed?: PositionErrorCallback | null) => {
      document.body.dataset.questions += '?';
      failed?.({ code: 1, PERMISSION_DENIED: 1 } as GeolocationPositionError);
      return 0;
    };
    Object.assign(geolocation, { watchPosition: putAway, getCurrentPosition: putAway });
    document.body.dataset.questions = '';
  });
  const expectQuestions = (questions: string) =>
    expect(page.locator('body')).toHaveAttribute('data-questions', questions);
  await button(page, /^Messages et notifications/).tap();
  await role(page, 'tab', 'Messages').tap();
  await button(page, /Porto-Novo/).tap();
  await button(page, "C'est compris").tap();
  await button(page, 'Envoyer ma position').tap();
  await text(page, 'Veuillez activer les services de localisation.').waitFor();
  await expectQuestions('?');
  await phone.setVisible(true);
  await expectQuestions('??');
  await pressBack(page);
  await pressBack(page);
  await button(page, 'Actualiser').tap();
  await screen(page, 'PermissionsManagerPage').waitFor();
  await expectQuestions('??');
});

test('the search reaches a kilometre further', async ({ page }) => {
  await openHome(page);
  await button(page, 'Rayon').tap();
  const sheet = role(page, 'dialog', 'Ajuster le rayon');
  await expect(sheet).toContainText('5 KM');
  const sent = page.waitForRequest('**/zuri/update-rayon');
  await button(sheet, 'Agrandir le rayon').tap();
  expect((await sent).postDataJSON()).toEqual({ rayon: 6 });
  await expect(sheet).toContainText('6 KM');
});

test('colleagues are asked for each time the map turns to them', async ({ page }) => {
  await openHome(page);
  const [colleagues, position] = [button(page, 'Collègues'), button(page, 'Ma position')];
  await expect(position).toHaveAttribute('aria-pressed', 'true');
  for (let time = 0; time < 2; time++) {
    const asked = page.waitForResponse('**/zentaxi-collegues');
    await colleagues.tap();
    await asked;
    await expect(position).toHaveAttribute('aria-pressed', 'false');
    await colleagues.tap();
    await expect(colleagues).toHaveAttribute('aria-pressed', 'false');
  }
});

test('a planned ride counts as a trip to come, and the driver sets off for it from its reminder', async ({
  page,
  simulator,
}) => {
  await simulator.accounts.set({ online: true });
  await openHome(page);
  const trips = button(page, /^Trajets à venir/);
  await expect(trips).toHaveText('04');
  // An old offer that nobody has ever seen hides no new one.
  const old = { kind: 'nouvelle_course', text: 'Nouvelle course', at: BEGINNING, quiet: true };
  await simulator.messages.notify(old);
  await simulator.rides.request({ inMinutes: 120 });
  await acceptRide(page);
  await expect(trips).toHaveText('05');

  await simulator.rides.remind();
  const setOff = button(page, 'Je me mets en route');
  // It leaves the way to all of them free, on a low phone, too.
  await setOff.waitFor();
  await page.setViewportSize({ width: 360, height: 640 });
  await trips.tap();
  await screen(page, 'UpcomingTripsPage').waitFor();
  await pressBack(page);
  await simulator.network.nextAnswer({
    path: '/aller-course-planifier',
    status: 404,
    body: { message: 'Pas encore.' },
  });
  await setOff.tap();
  await expect(text(page, 'Pas encore.')).toBeVisible();
  await setOff.tap();
  await read(page, 'Confirmation effectuée.');
  await expect(button(page, 'Je suis là')).toBeVisible();
});

test('a driver who is not admitted yet finds the support, and the whole screen once they are', async ({
  page,
  simulator,
}) => {
  await simulator.accounts.set({ eligible: false });
  await openHome(page);
  await expect(text(page, 'Support client')).toBeVisible();
  await expect(online(page)).toBeHidden();
  await expect(button(page, 'Alertes du trafic')).toBeHidden();
  await expect(button(page, 'Collègues')).toBeVisible();
  await simulator.accounts.set({ eligible: true });
  await expect(online(page)).toBeVisible();
  await expect(text(page, 'Support client')).toBeHidden();
});

test('the panel takes the place of the map when it is drawn up', async ({ page }) => {
  await openHome(page);
  const grip = text(page, 'Objectifs du jour');
  await expect(button(page, 'Ma position')).toBeVisible();
  await swipe(grip, { y: -190 });
  await expect(button(page, 'Ma position')).toBeHidden();
  await expect(button(page, 'Aides')).toBeInViewport();
});

test('every way from the home screen leads to its page, and back', async ({ page }) => {
  await signIn(page, '/');
  const panel = role(page, 'navigation', 'Actions rapides');
  for (const [way, opened] of [
    [button(page, /^Trajets à venir/), 'UpcomingTripsPage'],
    [button(page, /^Trajets \d/), 'DashboardPage'],
    [button(page, /^CA Courses/), 'DashboardPage'],
    [button(page, /^Objectifs du jour/), 'Objectifs'],
    [button(page, /^Scores/), 'ScorePage'],
    [button(panel, 'Portefeuille'), 'Wallet'],
    [button(panel, 'Historiques'), 'ServiceZel'],
    [button(panel, 'Covoiturage'), 'PublishTravel'],
    [button(panel, 'Location'), 'VehiculesDemandes'],
    [button(panel, /^Aéroport/), 'DetailsCourseNavette'],
    [button(panel, /^Trivano/), 'HistoriqueKidway'],
    [button(panel, 'Parrainage'), 'ParainageHome'],
    [button(panel, 'Avantages'), 'ShopPage'],
    [button(panel, 'Aides'), 'HowItWorks'],
  ] as const) {
    await way.tap();
    await expect(screen(page, opened)).toBeVisible();
    await pressBack(page);
    await expect(screen(page, opened)).toHaveCount(0);
  }
});
