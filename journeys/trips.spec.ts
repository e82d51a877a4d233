// A driver offers the free seats of a trip: one question after the other, up to the published trip.
import type { Page } from '@playwright/test';
import { allowed, signIn, signInAs } from './driver';
import { bodies, button, field, pressBack, role, screen, screens, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { beginAt, dayAfter as day, read } from './time';
import {
  acceptPrice,
  answerOptions,
  answerTrip,
  chooseArrival,
  chooseDay,
  chooseDepart,
  chooseHour,
  expectPublished,
  next,
  publish,
  publishAsSuggested,
} from './trip';

test.use(allowed);

const TOMORROW = day(1);

async function openWizard(page: Page) {
  await signIn(page);
  await button(page, 'PublishTravel').tap();
}
async function openFromHome(page: Page) {
  await page.goto('/');
  await button(page, 'Covoiturage').tap();
}
/** What stands there already may be tapped as fast as a finger can. */
async function press(page: Page, name: string, times: number) {
  await button(page, name).tap();
  const { x, y, width, height } = (await button(page, name).boundingBox())!;
  for (let count = 1; count < times; count++) await page.touchscreen.tap(x + width / 2, y + height / 2);
}

/** All that is planned: the demo driver begins with four journeys of all kinds. */
async function expectTrips(page: Page, count: number) {
  await page.goto('/development');
  await button(page, 'UpcomingTripsPage').tap();
  await expect(text(page, `Vous avez ${count} trajets à venir`)).toBeVisible();
}
/** The trips that the app sends to the platform from now on. */
function watchTrips(page: Page) {
  const requests = watchRequests(page, '/trajets');
  return () => bodies(requests.filter(request => request.method() === 'POST'));
}

test('a trip that is made once goes to the platform as its driver saw it', async ({ page }) => {
  const published = watchTrips(page);
  const told = watchRequests(page, '/alerte-passager');
  await signIn(page);
  await openFromHome(page);
  await button(page, /^Trajets ponctuels/).tap();
  await button(page, /^Aller simple/).tap();
  await chooseDepart(page);
  const roads = page.waitForResponse(/directions/);
  await chooseArrival(page);
  await role(page, 'radio').nth(1).tap();
  await expect(page.locator('.maplibregl-map')).toHaveCount(1);
  await next(page);
  await chooseDay(page, TOMORROW);
  await chooseHour(page, '08 : 15');
  await button(page, /Bajaj/).tap();
  await expect(text(page, '200 fcfa / Passager')).toBeVisible();
  await publishAsSuggested(page);

  const nothing = { dateHeureDepartRetour: null, lieuDepartRetour: null, pointDeRencontreRetour: null };
  const dateHeureDepart = `${TOMORROW.iso}T08:15:00.000`;
  const [body] = published();
  expect(body).toMatchObject({ prix: 0, prixPublie: 200, dateHeureDepart, nombrePlace: 1, detour: true, ...nothing });
  const { routes } = await (await roads).json();
  const { start_location: start } = routes[1].legs[0];
  expect(body.coord[0].lat).toBeCloseTo(start.lat, 3);
  expect(body.coord.length).toBeGreaterThan(2);
  expect([published().length, told.length]).toEqual([1, 1]);
  await expectTrips(page, 5);
});

test('a way to work and back becomes one trip for each day and direction', async ({ page }) => {
  const published = watchTrips(page);
  const days = [day(9), day(8)];
  await openWizard(page);
  await button(page, /^Trajets réguliers/).tap();
  await button(page, /^Aller-retour/).tap();
  const chooseDays = async () => {
    await button(page, 'Sélection des dates').tap();
    const sheet = role(page, 'dialog', 'Sélection des dates');
    for (const { name } of days) await button(sheet, name).tap();
    await button(sheet, 'Confirmer').tap();
    await expect(text(page, '2 jours sélectionnés')).toBeVisible();
  };
  const go = () => button(page, 'Continuer').tap();
  await chooseDays();
  await press(page, 'Une heure plus tard', 7);
  await press(page, 'Des minutes plus tard', 6);
  await go();
  await chooseDepart(page);
  await chooseDays();
  await go();
  await expect(text(page, 'Veuillez sélectionner une heure de retour pour continuer.')).toBeVisible();
  await press(page, 'Une heure plus tard', 7);
  await press(page, 'Des minutes plus tard', 2);
  await go();
  await expect(text(page, /^Une des valeurs choisies/)).toBeVisible();
  await press(page, 'Une heure plus tard', 11);
  await press(page, 'Des minutes plus tôt', 6);
  await role(page, 'switch', 'Répétition mensuelle').tap();
  await go();
  await chooseArrival(page);
  await next(page);
  await next(page);
  await button(page, /Bajaj/).tap();
  await publishAsSuggested(page);

  const [body] = published();
  const { periode, periodeRetour, periodeArrivee, dateHeureDepart, dateHeureArrive } = body;
  expect(body.estHebdo).toBe(true);
  expect(periode).toEqual([day(8), day(9)].map(({ iso }) => `${iso}T07:30:00.000`));
  expect(periodeRetour).toEqual([day(8), day(9)].map(({ iso }) => `${iso}T18:00:00.000`));
  const way = Date.parse(dateHeureArrive) - Date.parse(dateHeureDepart);
  expect(way).toBeGreaterThan(0);
  expect(Date.parse(periodeArrivee[1]) - Date.parse(periode[1])).toBe(way);
  expect([body.lieuDepartRetour, body.pointDeRencontreRetour]).toEqual([body.lieuArrivee, body.pointDeDescentePrevu]);
  await expectTrips(page, 8);
});

test('a trip that is made once takes its way back along, and the seats that its driver saw last', async ({
  page,
  simulator,
}) => {
  const published = watchTrips(page);
  const [there, back] = [day(1), day(2)];
  await openWizard(page);
  await button(page, /^Trajets ponctuels/).tap();
  await button(page, 'Comment ça marche').tap();
  await expect(screen(page, 'GuidePage')).toBeVisible();
  await button(page, 'Fermer').tap();
  await button(page, /^Aller-retour/).tap();
  await chooseDepart(page);
  await chooseArrival(page);
  await next(page);
  await chooseDay(page, there);
  await simulator.network.nextAnswer({ path: '/trajet-existe', held: true });
  const late = page.waitForResponse(/trajet-existe/);
  await chooseHour(page, '08 : 15');
  await text(page, 'Veuillez patienter...').waitFor();
  await pressBack(page);
  await button(page, 'Un siège de plus').tap();
  await simulator.network.letGo();
  await (await late).finished();
  await expect(text(page, '2 sièges')).toBeVisible();
  await next(page);
  await chooseDay(page, back);
  const checks = watchRequests(page, '/trajet-existe');
  await simulator.network.nextAnswer({ path: '/trajet-existe', held: true });
  await chooseHour(page, '18 : 00');
  // Nothing tells that the platform is asked: whoever taps again, or beside the button, is led on all the same.
  await next(page);
  await role(page, 'heading', /^À quelle heure/).tap();
  await simulator.network.letGo();
  await button(page, /Bajaj/).tap();
  expect(checks).toHaveLength(1);
  await publishAsSuggested(page);
  const [body] = published();
  expect(body).toMatchObject({
    nombrePlace: 2,
    dateHeureDepart: `${there.iso}T08:15:00.000`,
    dateHeureDepartRetour: `${back.iso}T18:00:00.000`,
    lieuDepartRetour: body.lieuArrivee,
    pointDeDescentePrevuRetour: body.pointDeRencontre,
    periodeRetour: [],
  });
  const [way, wayBack] = ['', 'Retour'].map(
    leg => Date.parse(body[`dateHeureArrive${leg}`]) - Date.parse(body[`dateHeureDepart${leg}`]),
  );
  expect(way).toBeGreaterThan(0);
  expect(wayBack).toBe(way);
});

test('a changed price stays within its bounds, and is forgotten when the suggested one will do', async ({
  page,
  simulator,
}) => {
  const published = watchTrips(page);
  await openWizard(page);
  await answerTrip(page);
  await simulator.network.nextAnswer({
    path: '/prix',
    body: { prix: 1000, prixMin: 600, prixJaune: 1025, prixRouge: 1060 },
  });
  await button(page, /Bajaj/).tap();
  await button(page, 'Non, je modifie ce montant').tap();
  await button(page, 'Modifier').tap();
  const price = role(page, 'status').last();
  for (const [amount, zone] of [
    ['1025', 'amber'],
    ['1050', 'red'],
    ['1050', 'red'],
  ] as const) {
    await button(page, 'Augmenter le prix').tap();
    await expect(price).toHaveText(amount);
    await expect(price).toHaveAttribute('data-zone', zone);
  }
  await pressBack(page);
  await acceptPrice(page);
  await expect(role(page, 'heading', 'Mode de réservation')).toBeVisible();
  await answerOptions(page);
  await publish(page);
  await expectPublished(page);
  expect(published()).toMatchObject([{ prixPublie: 1000 }]);
});

for (const [trouble, answer, tries] of [
  ['is refused', { path: '/trajets', status: 500, body: {} }, 2],
  ['is heard, but not answered', { path: '/trajets', lost: true }, 1],
  ['is taken, but passengers are not told', { path: '/alerte-passager', status: 500, body: {} }, 1],
] as const) {
  test(`a trip that ${trouble} is published once`, async ({ page, simulator }) => {
    await openWizard(page);
    await answerTrip(page);
    await button(page, /Bajaj/).tap();
    await acceptPrice(page);
    await answerOptions(page);
    await simulator.network.nextAnswer(answer);
    await publish(page);
    if (tries > 1) {
      await expect(text(page, /Une erreur est survenue\.\s+Veuillez réessayer\./)).toBeVisible();
      await publish(page);
    }
    await expectPublished(page);
    await expectTrips(page, 5);
  });
}

test('the answers wait for a driver whose phone has closed the app, and go when the driver leaves', async ({
  page,
}) => {
  await openWizard(page);
  await answerTrip(page);
  await button(page, /Bajaj/).tap();
  await acceptPrice(page);
  for (const answer of [/^Non, je validerai/, /^Bien sûr/]) {
    await role(page, 'radio', answer).tap();
    await next(page);
  }
  await expect(role(page, 'heading', 'Bagages & Flexibilité')).toBeVisible();
  await openFromHome(page);
  await button(page, /^Trajets ponctuels/).tap();
  await button(page, /^Aller simple/).tap();
  await expect(button(page, /Marché Dantokpa/)).toBeVisible();
  await next(page);
  await expect(field(page, 'Rechercher un point de rencontre')).not.toHaveValue('');
  await button(page, 'Confirmer le point de rencontre').tap();
  await expect(button(page, /Akpakpa/)).toBeVisible();
  await next(page);
  await button(page, 'Confirmer le point de dépose').tap();
  await next(page);
  await expect(button(page, TOMORROW.name)).toHaveAttribute('aria-pressed', 'true');
  await next(page);
  await expect(button(page, /^Heure de départ\s*08:15/)).toBeVisible();

  for (let question = 9; question > 0; question--) await pressBack(page);
  await expect(screen(page, 'PublishTravel')).toHaveCount(0);
  await button(page, 'Covoiturage').tap();
  await button(page, /^Trajets ponctuels/).tap();
  await button(page, /^Aller simple/).tap();
  await expect(button(page, 'Rechercher un lieu')).toBeVisible();
});

test('without the deposit, a driver with a trip to come is led to the wallet', async ({ page, simulator }) => {
  await simulator.wallet.set({ balance: 0 });
  await openWizard(page);
  for (const kind of [/^Trajets réguliers/, /^Trajets ponctuels/, /^Trajets ponctuels/]) {
    await button(page, kind).tap();
  }
  await read(page, /^Montrez votre engagement/);
  await expect(screen(page, 'Wallet')).toBeVisible();
  expect((await screens(page)).slice(-2)).toEqual(['PublishTravel', 'Wallet']);
});

test('roads may come late, or not at all', async ({ page, simulator }) => {
  const path = '/maps/api/directions/json';
  const published = watchTrips(page);
  await openWizard(page);
  await button(page, /^Trajets ponctuels/).tap();
  await button(page, /^Aller simple/).tap();
  await chooseDepart(page);
  await simulator.network.nextAnswer({ path, held: true });
  await chooseArrival(page);
  await expect(text(page, 'Recherche des itinéraires...')).toBeVisible();
  await expect(button(page, 'Suivant')).toBeDisabled();
  await simulator.network.letGo();
  await expect(role(page, 'radio').first()).toBeChecked();
  await pressBack(page);
  await pressBack(page);
  await simulator.network.nextAnswer({ path, status: 500, body: {}, times: 2 });
  await chooseArrival(page, 'Ganhi');
  await expect(text(page, 'Aucun itinéraire disponible')).toBeVisible();
  await next(page);
  await chooseDay(page, TOMORROW);
  await chooseHour(page, '08 : 15');
  await button(page, /Bajaj/).tap();
  await publishAsSuggested(page);
  expect(published()).toMatchObject([{ coord: [] }]);
});

test('a driver is told when they already drive at that time', async ({ page }) => {
  await openWizard(page);
  await answerTrip(page, '15 : 00');
  await expect(text(page, 'STOP ! Trajet déjà programmé à cette date.')).toBeVisible();
  await chooseHour(page, '15 : 15');
  await expect(button(page, /Bajaj/)).toBeVisible();
});

test('on 31 January the next month is February', async ({ page, simulator }) => {
  await beginAt(simulator, '2027-01-31');
  await openWizard(page);
  await button(page, /^Trajets réguliers/).tap();
  await button(page, /^Aller simple/).tap();
  await button(page, 'Sélection des dates').tap();
  await button(page, 'Mois suivant').tap();
  await expect(role(page, 'heading', 'février 2027')).toBeVisible();
});

test('the summary shows the vehicle of this trip, and only women are asked about women', async ({
  page,
  simulator,
}) => {
  await signInAs(page, '0161000004');
  await simulator.wallet.set({ balance: 5000 });
  await openFromHome(page);
  await answerTrip(page);
  await button(page, /Tucson/).tap();
  await acceptPrice(page);
  await answerOptions(page, [/^Oui, avec plaisir/, /^Non, je préfère/, /^Tous les sexes/, 'Petit']);
  await expect(role(page, 'heading', /Tucson/)).toBeVisible();
  await expect(text(page, /Corolla/)).toHaveCount(0);
});
