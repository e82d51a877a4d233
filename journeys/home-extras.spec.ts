// What the idle home screen opens: a street pickup, planned trips, radars, and the way to the support.
import type { Page } from '@playwright/test';
import { allowed, openHome, signIn } from './driver';
import { beneath, bodies, button, label, pressBack, role, screen, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { pass, read } from './time';
import { swipe, tapTwice } from './touch';

test.use(allowed);

test.describe('a street pickup', () => {
  const START = '/initiate-course/without-demande';
  const sheet = (page: Page) => role(page, 'dialog', 'Info client');

  test('keeps what was entered through every refusal, and starts where the driver stands', async ({
    page,
    phone,
    simulator,
  }) => {
    await simulator.accounts.set({ online: true });
    await openHome(page);
    const sent = watchRequests(page, START);
    await button(page, /^Vokalo - Pickup/).tap();
    const confirm = async () => {
      const question = role(page, 'dialog', 'Confirmation de course');
      await button(sheet(page), 'Confirmer').tap();
      await button(question, 'Confirmer').tap();
      await expect(question).toHaveCount(0);
    };
    await button(page, 'Confirmer').tap();
    await expect(text(page, 'Veuillez renseigner le contact')).toBeVisible();
    await pressBack(page);
    await label(page, 'Numéro WhatsApp client').fill('01 62 00 00 01');
    await label(page, 'Code parrain').fill('QUI');

    await button(page, 'Où allez-vous ?').tap();
    await label(page, 'Tapez un lieu').fill('Marché Ganhi');
    const details = page.waitForResponse(/place\/details/);
    await role(page, 'listitem').first().tap();
    const { lat: latitude, lng: longitude } = (await (await details).json()).result.geometry.location;
    const destination = button(sheet(page), /^Marché Ganhi/);
    await expect(destination).toBeVisible();

    // 49 m to the south of it.
    await phone.move({ latitude: latitude - 49 / 111_320, longitude });
    await confirm();
    await expect(text(page, 'Vous ne pouvez pas lancer une course de moins de 50m')).toBeVisible();
    expect(sent).toEqual([]);

    const here = { latitude: 6.3725, longitude: 2.4163 };
    await phone.move(here);
    await confirm();
    await expect(text(page, 'Ce code parrain n’existe pas.')).toBeVisible();
    await label(page, 'Code parrain').fill('');

    await simulator.network.nextAnswer({ path: START, status: 402, body: {} });
    await confirm();
    await read(page, /^Solde insuffisant/);
    await role(screen(page, 'Wallet'), 'button').first().tap();
    await expect(label(page, 'Numéro WhatsApp client')).toHaveValue('01 62 00 00 01');
    await expect(destination).toBeVisible();

    await confirm();
    await expect(screen(page, 'ClickCollect')).toBeVisible();
    await expect(sheet(page)).toHaveCount(0);
    const nowhere = { id: null, nom: null, nameDepartVtc: null, placeId: null };
    expect(sent.at(-1)!.postDataJSON()).toEqual({
      lieuDepart: { ...nowhere, ...here },
      lieuArrive: { ...nowhere, latitude, longitude, nom: expect.stringMatching(/^Marché Ganhi/) },
      indicatifTel: '+229',
      tel: '01 62 00 00 01',
      type: 'ZEM',
      codeParrain: '',
    });
  });

  test('has no destination after a search without a choice, and is given up by a pull', async ({ page, simulator }) => {
    await simulator.accounts.set({ online: true });
    await openHome(page);
    await button(page, /^Vokalo - Pickup/).tap();
    await label(page, 'Numéro WhatsApp client').fill('0162000001');
    await button(page, 'Où allez-vous ?').tap();
    await label(page, 'Tapez un lieu').fill('Dantokpa');
    await role(page, 'listitem').first().tap();
    const destination = button(sheet(page), /Dantokpa/);
    await destination.tap();
    await pressBack(page);
    await expect(destination).toBeVisible();
    await button(page, 'Confirmer').tap();
    await read(page, "Veuillez définir votre point d'arrivée");
    await swipe(role(page, 'heading', 'Info client'), { y: 200 });
    await expect(sheet(page)).toHaveCount(0);
  });
});

test.describe('a radar', () => {
  const REPORT = '/report-radar';
  const report = async (page: Page) => {
    await button(page, 'Alertes du trafic').tap();
    await button(page, 'Signaler radar ou trafic').tap();
  };

  const countDown = async (page: Page) => {
    for (const left of ['2', '1', 'GO!']) {
      await pass(page, 1);
      await expect(role(page, 'timer')).toHaveText(left);
    }
    await pass(page, 1);
  };

  test('is reported after "GO!", unless the driver calls it off', async ({ page, simulator }) => {
    await openHome(page);
    const sent = watchRequests(page, REPORT);
    await report(page);
    await expect(role(page, 'timer')).toHaveText('2');
    await button(page, 'Annuler').tap();
    await expect(screen(page, 'CountdownPage')).toHaveCount(0);
    await pass(page, 5);

    await report(page);
    await countDown(page);
    await read(page, 'Radar signalé avec succès.');
    await expect(screen(page, 'CountdownPage')).toHaveCount(0);
    expect(bodies(sent)).toEqual([{ ...allowed.geolocation, type: 'mobile' }]);

    // The platform's own word, then the page closes, and none that was opened since.
    await report(page);
    await countDown(page);
    const said = text(page, 'Vous avez déjà signalé ce radar.');
    await expect(said).toBeVisible();
    await pressBack(page);
    await button(page, 'Alertes du trafic').tap();
    await button(page, 'Voir les alertes').tap();
    await pass(page, 6);
    await expect(said).toBeHidden();
    await expect(screen(page, 'RadarMapScreen')).toBeVisible();
    await button(page, /Roulez à moins de 50/)
      .first()
      .tap();
    await expect(role(page, 'dialog')).toContainText('Roulez à moins de 50 km/h dans cette zone');
    expect((await simulator.network.log()).filter(({ path }) => path.endsWith(REPORT))).toHaveLength(2);
  });
});

test('the dot of a radar stays free of the cards south of it', async ({ page, simulator }) => {
  const { latitude, longitude } = allowed.geolocation;
  const radar = { type: 'Radar', longitude };
  // Some 60 px apart.
  const north = { ...radar, id: 1, nom: 'Au nord', latitude: latitude + 0.009 };
  await simulator.network.nextAnswer({
    path: '/find_arround',
    body: [north, { ...radar, id: 2, nom: 'Au sud', latitude }],
  });
  await signIn(page);
  await button(page, 'RadarMapScreen').tap();
  await page.locator('[data-map=loaded]').waitFor();
  const marker = button(page, /^Au nord/);
  const { height } = (await marker.boundingBox())!;
  await marker.tap({ position: { x: 16, y: height - 16 } });
  await expect(role(page, 'dialog')).toContainText('Au nord');
});

test('what is planned opens on the page of its service, whichever of them was down', async ({ page, simulator }) => {
  await signIn(page);
  await simulator.network.nextAnswer({ path: '/zuri/courses-incomming', status: 503, body: {} });
  await button(page, 'UpcomingTripsPage').tap();
  const trips = screen(page, 'UpcomingTripsPage');
  await expect(trips).toContainText('Vous avez 3 trajets à venir');
  await expect(role(trips, 'alert')).toContainText('Certains trajets manquent peut-être.');
  await button(page, 'Réessayez').tap();
  await expect(trips).toContainText('Vous avez 4 trajets à venir');
  for (const [service, opened] of [
    ['Navette Aéroport', 'DetailsCourseNavette'],
    ['Trivano', 'HistoriqueKidway'],
    ['Covoiturage', 'TrajetDetails'],
    ['Courses planifiées', 'DetailsCourses'],
  ] as const) {
    await role(trips.locator('section', { has: role(page, 'heading', service) }), 'button').tap();
    await expect(screen(page, opened)).toBeVisible();
    await pressBack(page);
    await expect(screen(page, opened)).toHaveCount(0);
  }
  await expect(text(trips, 'Planifié', { exact: true })).toBeVisible();
});

test('the support gets the screen as the driver saw it, with what they drew and wrote', async ({ page, simulator }) => {
  await simulator.accounts.set({ online: true });
  await openHome(page);
  await page.locator('[data-map=loaded]').waitFor();
  await button(page, /^Vokalo - Pickup/).waitFor();
  await button(page, 'Signaler un problème').tap();
  // A nervous finger taps twice, and does not open the score that lies beneath.
  await tapTwice(button(page, 'Écrire au support'));
  const picture = screen(page, 'SupportTicket').getByAltText("Image de l'écran");
  await expect(picture).toBeVisible();
  await swipe(picture, { x: 60, y: 60 });
  await role(page, 'textbox').fill('La carte ne bouge plus');
  await simulator.network.nextAnswer({ path: '/assistance/add-ticket', status: 500, body: {} });
  await button(page, 'Envoyer').tap();
  await expect(text(page, 'Une erreur est survenue')).toBeVisible();
  await expect(role(page, 'textbox')).toHaveValue('La carte ne bouge plus');
  await button(page, 'Envoyer').tap();
  await read(page, 'Feedback envoyé avec succès !');
  await expect(screen(page, 'SupportTicket')).toHaveCount(0);
  await expect.poll(() => page.locator('[data-screen]').count()).toBe(1);
});

test.describe('a driver', () => {
  test('whose account is not active yet is told from when on, and reaches the support', async ({ page, simulator }) => {
    await simulator.accounts.set({ eligible: false, eligibleFrom: Date.parse('2027-05-03T14:30:00Z') });
    await openHome(page);
    await button(page, /^Support client/).tap();
    await expect(beneath(page)).toContainText('Votre compte sera activé le 03/05/2027 à 15:30');
    await expect(role(page, 'dialog', 'Choisissez votre canal')).toBeVisible();
  });

  test('who drives no children yet can ask for it, once', async ({ page, simulator }) => {
    await simulator.accounts.set({ kidway: 'NONE' });
    await openHome(page);
    const card = button(page, /^Service Trivano/);
    await simulator.network.nextAnswer({ path: '/kidway/demande-activation', status: 500, body: {} });
    await card.tap();
    await expect(text(page, 'Une erreur est survenue. Veuillez réessayer.')).toBeVisible();
    await card.tap();
    await expect(text(page, "Demande d'activation envoyée avec succès.")).toBeVisible();
    await expect(card).toHaveCount(0);
  });
});
