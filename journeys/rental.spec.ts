// An owner earns with vehicles that would stand idle: offers them, answers whoever wants one, and keeps the day in view.
import type { Page } from '@playwright/test';
import { allowed, fillSignIn, signInAs } from './driver';
import { bodies, button, field, fillIn, label, pressBack, role, screen, screens, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { changePhoto, heldUpright } from './photo';
import { dayAfter, pass, read } from './time';
import { turnTo } from './wheels';

test.use(allowed);

const GISELE = '0161000004';
const FAILED = 'Une erreur est survenue.';
const REQUESTS = '/location/zuri-demande';
const VEHICLES = '/auto_moto/list/vtc';

async function openRental(page: Page) {
  await signInAs(page, GISELE);
  await button(page, 'Plus tard').tap();
  await button(page, 'Location').tap();
}
const card = (page: Page, name: string) => role(page, 'article').filter({ hasText: name });
const tab = (page: Page, name: string) => role(page, 'tab', name).tap();
/** The tab is shown anew, and reads its list again. */
async function reread(page: Page) {
  await tab(page, 'Demandes');
  await tab(page, 'Véhicules');
}
/** The clients who want the first vehicle of the list, the newest one last. */
const bookings = (page: Page) => role(role(page, 'article').first(), 'listitem');

test('a vehicle is added, offered once, published and withdrawn', async ({ page, simulator }) => {
  await openRental(page);
  const added = watchRequests(page, '/auto_moto_second');
  await button(page, 'Ajouter un véhicule').tap();
  await button(page, 'Suivant').tap();
  await expect(text(page, 'Veuillez indiquer une valeur.')).toBeVisible();
  await fillIn(page, { Marque: 'SUZUKI', Modèle: 'swift', "Plaque d'immatriculation": 'CA 7788 RB' });
  await button(page, 'Suivant').tap();
  await fillIn(page, { Couleur: 'bleue', 'Nombre de sièges': '5', 'Année de mise en circulation': '2020' });
  // The platform makes the vehicle, and neither its answer nor the list that is asked for then arrives.
  await simulator.network.nextAnswer({ path: '/auto_moto_second', lost: true });
  await simulator.network.nextAnswer({ path: VEHICLES, none: true });
  await button(page, 'Valider').tap();
  await read(page, 'Une erreur est survenue. Veuillez réessayer.');
  // The phone ends the app; the next start finds the vehicle, and nothing is left to be sent again.
  await page.goto('/');
  await read(page, "Nouveau véhicule Suzuki Swift : c'est fait.");
  await button(page, 'Location').tap();
  await button(page, 'Ajouter un véhicule').tap();
  await expect(field(page, 'Marque')).toHaveValue('');
  await pressBack(page);
  expect(added.map(request => request.method())).toEqual(['POST']);

  const swift = card(page, 'Suzuki Swift');
  await expect(swift).toHaveCount(1);
  await expect(button(swift, 'Mettre en location')).toHaveCount(0);
  await button(swift, 'Photo').tap();
  await changePhoto(page, await heldUpright(page, 300, 200));
  await read(page, 'Mise à jour effectuée.');
  await pressBack(page);
  await simulator.rentals.verify();
  await reread(page);

  await button(swift, 'Mettre en location').tap();
  await button(page, 'Suivant').tap();
  await read(page, 'Veuillez remplir tous les champs obligatoires.');
  const company = field(page, "Compagnie d'assurance");
  await company.fill('ASSURANCES DU GOLFE');
  await expect(company).toHaveValue('Assurances du golfe');
  await button(page, 'Suivant').tap();
  await field(page, /^Prix dans/).fill('0');
  await field(page, /^Prix hors/).fill('25000');
  await button(page, 'Valider').tap();
  await expect(text(page, 'Le prix doit être supérieur à 0.')).toBeVisible();
  await field(page, /^Prix dans/).fill('15000');
  const offers = watchRequests(page, '/auto_moto_second/louer-multi');
  // The card tells of the offer before the list does.
  await simulator.network.nextAnswer({ path: VEHICLES, none: true });
  await button(page, 'Valider').tap();
  await expect(role(page, 'status').filter({ hasText: 'Votre demande est transmise avec succès.' })).toBeVisible();
  // It stands still beneath the finger, and is out of reach.
  const again = (await screen(page, 'SetCarInLocationOtherForm').locator('[type=submit]').boundingBox())!;
  await page.touchscreen.tap(again.x + again.width / 2, again.y + again.height / 2);
  await pass(page, 3);
  await expect(screen(page, 'SetCarInLocationOtherForm')).toHaveCount(0);
  expect(bodies(offers)).toEqual([
    {
      boite: 'AUTO',
      prixPublieJournalier: 15000,
      prixPublieJournalierHorsVille: 25000,
      compagnieAssurance: 'Assurances du golfe',
      chauffeur: false,
      numeroAssurance: '',
      autoMoto: expect.any(Number),
    },
  ]);

  await expect(swift).toContainText('Annonce en attente.');
  await simulator.rentals.publish();
  await reread(page);
  await expect(swift).toContainText('En location');
  await simulator.network.nextAnswer({ path: '/auto_moto_second/retrait', lost: true });
  await button(swift, "Retirer l'annonce").tap();
  await read(page, 'Votre auto/moto a été retiré avec succès.');
  await expect(swift).toContainText('Disponible');
});

test('what an owner corrects while nobody knows whether the vehicle stands is not told as saved', async ({
  page,
  simulator,
}) => {
  await openRental(page);
  await button(page, 'Ajouter un véhicule').tap();
  await fillIn(page, { Marque: 'Suzuki', Modèle: 'Swif', "Plaque d'immatriculation": 'CA 7788 RB' });
  await button(page, 'Suivant').tap();
  await fillIn(page, { Couleur: 'Bleue', 'Nombre de sièges': '5', 'Année de mise en circulation': '2020' });
  await simulator.network.nextAnswer({ path: '/auto_moto_second', lost: true });
  await simulator.network.nextAnswer({ path: VEHICLES, none: true });
  await button(page, 'Valider').tap();
  await text(page, 'Une erreur est survenue. Veuillez réessayer.').waitFor();
  await field(page, 'Couleur').fill('Rouge');
  await pass(page, 15);
  await expect(
    text(page, "Nouveau véhicule Suzuki Swif : c'est fait, mais sans vos derniers changements."),
  ).toBeVisible();
  await expect(field(page, 'Couleur')).toHaveValue('Rouge');
  await button(page, 'Valider').tap();
  await read(page, 'Votre auto/moto a été modifié avec succès.');
  await expect(card(page, 'Suzuki')).toHaveCount(1);
});

test('an offer withdrawn in the profile ends on a fresh profile, whatever lies above it by then', async ({ page }) => {
  await signInAs(page, GISELE);
  await button(page, 'Plus tard').tap();
  await button(page, 'Menu').tap();
  await button(page, 'Profil').tap();
  await button(page, /^Véhicule/).tap();
  const tucson = card(page, 'Hyundai');
  await button(tucson, "Retirer l'annonce").tap();
  await button(tucson, 'Modifier le véhicule').tap();
  await read(page, 'Votre auto/moto a été retiré avec succès.');
  await button(screen(page, 'EditAutoMoto'), 'Retour').tap();
  await expect(role(page, 'heading', 'Votre profil')).toBeVisible();
  await expect(role(page, 'dialog')).toHaveCount(0);
});

test('each request is answered once, and its client is one tap away from then on', async ({ page, simulator }) => {
  await openRental(page);
  await tab(page, 'Demandes');
  const answers = watchRequests(page, '/location/action');
  const inTown = bookings(page).first();
  await simulator.network.nextAnswer({ path: '/location/action', status: 500 });
  await button(inTown, 'Accepter').tap();
  await read(page, FAILED);
  await expect(button(inTown, 'Refuser')).toBeVisible();
  await button(inTown, 'Accepter').tap();
  await read(page, 'Demande acceptée.');
  await expect(button(inTown, 'Accepter')).toHaveCount(0);
  await expect(button(inTown, 'Appel direct')).toBeVisible();
  const ids = { idReservation: expect.any(Number), idClient: expect.any(Number) };
  expect(bodies(answers)).toEqual([
    { ...ids, action: 1 },
    { ...ids, action: 1 },
  ]);

  answers.length = 0;
  const outOfTown = bookings(page).nth(1);
  await button(outOfTown, 'Accepter').tap();
  await button(page, 'Fermer').tap();
  await button(outOfTown, 'Accepter').tap();
  const price = label(page, 'Prix journalier');
  await expect(price).toHaveValue('35000');
  await price.fill('');
  const { y: sheet } = (await role(page, 'dialog', 'Prix hors ville').boundingBox())!;
  await button(page, 'Confirmer').tap();
  const edge = await text(page, 'Veuillez entrer un prix').evaluate(bar => innerHeight - parseFloat(bar.style.bottom));
  expect(edge).toBeLessThan(sheet);
  await read(page, 'Veuillez entrer un prix');
  expect(answers).toEqual([]);
  await price.fill('30000');
  await simulator.network.nextAnswer({ path: '/location/action-hville', none: true });
  await button(page, 'Confirmer').tap();
  await read(page, FAILED);
  await expect(price).toHaveValue('30000');
  await button(page, 'Confirmer').tap();
  await read(page, 'Demande acceptée.');
  expect(bodies(answers).at(-1)).toEqual({ ...ids, action: 1, prix: 30000 });
  await expect(outOfTown).toContainText('30000 FCFA/jour');

  // The first tap makes the conversation, and the second finds it.
  for (const sees of [undefined, 'À demain !']) {
    await button(outOfTown, 'Chat').tap();
    await button(page, "C'est compris").tap();
    if (sees) await expect(text(page, sees)).toBeVisible();
    else {
      await field(page, 'Message').fill('À demain !');
      await button(page, 'Envoyer').tap();
      await expect(text(page, 'À demain !')).toBeVisible();
    }
    await pressBack(page);
    await expect(screen(page, 'InboxItem')).toHaveCount(0);
  }

  // The client counts on this price: its notification asks for none either, also once the phone has closed the app.
  await page.goto('/');
  await button(page, /^Messages et notifications/).tap();
  await simulator.network.nextAnswer({ path: REQUESTS, held: true });
  await text(page, 'Ayaba souhaite louer votre véhicule.').tap();
  const coming = role(screen(page, 'NotificationItem'), 'progressbar');
  await expect(coming).toBeVisible();
  await simulator.network.letGo();
  await expect(coming).toHaveCount(0);
  await expect(button(page, 'Valider')).toHaveCount(0);
});

test('a list that comes late brings no answered request back', async ({ page, simulator }) => {
  await openRental(page);
  await tab(page, 'Demandes');
  const [first, second] = [bookings(page).first(), bookings(page).nth(1)];
  await expect(button(first, 'Refuser')).toBeVisible();
  let release = () => {};
  const held = new Promise<void>(done => (release = done));
  let lists = 0;
  await page.route(`**${REQUESTS}`, async route => {
    lists++;
    // What the first answer has asked for comes last, and what the second one has asked for does not come.
    if (lists === 2) return route.abort();
    const response = await route.fetch();
    if (lists === 1) await held;
    return route.fulfill({ response });
  });
  await button(first, 'Refuser').tap();
  await read(page, 'Demande rejetée.');
  await expect.poll(() => lists).toBe(1);

  const answers = watchRequests(page, '/location/action');
  await simulator.network.nextAnswer({ path: '/location/action', held: true });
  await button(second, 'Refuser').tap();
  await pressBack(page);
  await button(second, 'Refuser').tap();
  await simulator.network.letGo();
  await read(page, 'Demande rejetée.');
  await expect.poll(() => lists).toBe(2);
  release();
  await page.waitForTimeout(500);
  await expect(button(first, /Accepter|Refuser/)).toHaveCount(0);
  await expect(button(second, /Accepter|Refuser/)).toHaveCount(0);
  expect(answers).toHaveLength(1);
});

/** Gisèle accepts a rental that begins tomorrow, and opens it in the history of that day. */
async function openReservation(page: Page, simulator: Simulator) {
  await openRental(page);
  await simulator.rentals.request();
  await tab(page, 'Demandes');
  await button(bookings(page).last(), 'Accepter').tap();
  await read(page, 'Demande acceptée.');
  await pressBack(page);
  await findReservation(page);
}
async function findReservation(page: Page) {
  await button(page, 'Historiques').tap();
  await button(screen(page, 'ServiceZel'), 'Location').tap();
  const tomorrow = new Date(dayAfter(1).iso);
  const month = tomorrow.toLocaleDateString('fr-FR', { month: 'long' });
  await button(page, new RegExp(`^(${month}|\\p{L}+) \\d{4}$`, 'iu')).tap();
  await turnTo(page, String(tomorrow.getDate()).padStart(2, '0'), month, String(tomorrow.getFullYear()));
  await button(screen(page, 'HistoriquesLocation'), /^Hyundai/).tap();
}

test('a reservation has its place, client and invoice, and is cancelled with a reason', async ({ page, simulator }) => {
  await openReservation(page, simulator);
  await button(page, 'Afficher la carte').tap();
  await expect(page.locator('[data-map=loaded]')).toBeVisible();
  await button(page, 'Masquer la carte').tap();
  await expect(screen(page, 'LocationReservationDetails').locator('[data-map]')).toHaveCount(0);
  await expect(text(page, 'Non fourni avec chauffeur')).toBeVisible();
  const popup = page.waitForEvent('popup');
  await button(page, 'Ouvrir la facture').tap();
  const viewer = await popup;
  expect(viewer.url()).toMatch(/^blob:/);
  await viewer.close();
  await expect(button(page, 'Appel direct')).toHaveCount(0);

  await simulator.rentals.pay();
  await pressBack(page);
  await pressBack(page);
  await findReservation(page);
  await expect(button(page, 'Appel direct')).toBeVisible();

  const cancelled = watchRequests(page, '/location/annuler');
  await simulator.network.nextAnswer({ path: '/location/annuler', status: 409, body: {} });
  const reason = label(page, 'Annulation').locator('textarea');
  await button(page, 'Annuler').tap();
  await button(page, 'Oui').tap();
  await reason.fill('   ');
  await button(page, 'Suivant').tap();
  await expect(text(page, "Vous devez expliquer les raisons de l'annulation.")).toBeVisible();
  await reason.fill('La voiture est en panne.');
  await button(page, 'Suivant').tap();
  await read(page, 'Conflict');

  await button(page, 'Annuler').tap();
  await button(page, 'Oui').tap();
  await expect(reason).toHaveValue('');
  await reason.fill('La voiture est en panne.');
  await button(page, 'Suivant').tap();
  await read(page, 'Réservation annulée avec succès.');
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
  const sent = { idReservation: expect.any(Number), motifAnnulation: 'La voiture est en panne.' };
  expect(bodies(cancelled)).toEqual([sent, sent]);
  await findReservation(page);
  await expect(text(page, /^Coût de location/)).toBeVisible();
  await expect(button(page, 'Annuler')).toHaveCount(0);
});

test('a heavy photo goes out light, a refused one leaves the former, and a verified vehicle keeps its own', async ({
  page,
  simulator,
}) => {
  await openRental(page);
  await button(page, 'Ajouter un véhicule').waitFor();
  const photo = (page: Page) => role(page, 'img', 'Photo');
  const width = () => photo(page).evaluate((image: HTMLImageElement) => image.naturalWidth);
  await button(card(page, 'Hyundai'), 'Photo').tap();
  await expect(photo(page)).toBeVisible();
  await expect(button(page, 'Modifier la photo')).toHaveCount(0);
  await pressBack(page);

  const made = { autoMotoName: 'Kia', autoMotoModel: 'Rio', autoMotoImmatriculation: 'CB 1 RB', nombreSieges: 5 };
  await page.evaluate(async made => {
    const database = await new Promise<IDBDatabase>(done => {
      const request = indexedDB.open('phone');
      request.onsuccess = () => done(request.result);
    });
    const user = await new Promise<string>(done => {
      const request = database.transaction('preferences').objectStore('preferences').get('user');
      request.onsuccess = () => done(request.result);
    });
    const headers = { Authorization: `Bearer ${JSON.parse(user).tokenSalt}`, 'Content-Type': 'application/json' };
    await fetch('/api/auto_moto_second', { method: 'POST', headers, body: JSON.stringify(made) });
  }, made);
  await reread(page);
  await button(card(page, 'Kia Rio'), 'Photo').tap();
  const heavy = await heldUpright(page, 3200, 2400);
  expect(heavy.length).toBeGreaterThan(2 * 1024 * 1024);
  const uploads = watchRequests(page, '/auto_moto_second/add_picture');
  await changePhoto(page, heavy);
  await read(page, 'Mise à jour effectuée.');
  expect(Number(await uploads[0]!.headerValue('content-length'))).toBeLessThan(heavy.length);
  await expect.poll(width).toBe(1920);

  await simulator.network.nextAnswer({ path: '/auto_moto_second/add_picture', body: { Done: false } });
  await changePhoto(page, await heldUpright(page, 300, 200));
  await read(page, FAILED);
  expect(await width()).toBe(1920);
  await pressBack(page);
  const shown = card(page, 'Kia Rio').locator('img');
  await expect.poll(() => shown.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(1920);
});

test('a cut line is told, and costs nothing that was typed', async ({ page, phone, simulator }) => {
  await simulator.network.nextAnswer({ path: VEHICLES, status: 500 });
  await openRental(page);
  await button(page, 'Réessayez').tap();
  await button(card(page, 'Toyota'), 'Mettre en location').tap();
  await field(page, "Compagnie d'assurance").fill('Nsia');
  await label(page, 'Boîte').selectOption('MANUELLE');
  await phone.setOnline(false);
  await expect(text(page, 'Connexion internet non disponible...').first()).toBeVisible();
  await phone.setOnline(true);
  await expect(field(page, "Compagnie d'assurance")).toHaveValue('Nsia');
  await expect(label(page, 'Boîte')).toHaveValue('MANUELLE');
});

test('who signs in next sees none of the vehicles before', async ({ page, simulator }) => {
  await openRental(page);
  await expect(card(page, 'Hyundai')).toBeVisible();
  await pressBack(page);
  await button(page, 'Menu').tap();
  await button(page, 'Profil').tap();
  await button(page, /^Déconnexion/).tap();
  await button(page, 'Oui').tap();
  await fillSignIn(page, '0161000001');
  await simulator.network.nextAnswer({ path: VEHICLES, held: true });
  await button(page, 'Location').tap();
  await expect(role(page, 'progressbar', 'Chargement')).toBeVisible();
  await expect(role(page, 'article')).toHaveCount(0);
  await simulator.network.letGo();
  await expect(role(page, 'article')).toHaveCount(1);
  await expect(role(page, 'article')).toContainText('Bajaj');
});
