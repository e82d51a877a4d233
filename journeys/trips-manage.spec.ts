// A driver looks after the carpool trips that they have published: who comes along, and what has changed.
import type { Page } from '@playwright/test';
import { allowed, signIn } from './driver';
import { beneath, bodies, button, field, label, pressBack, role, screen, screens, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { dayAfter, pass, read } from './time';
import { acceptPrice, chooseHour, next } from './trip';

test.use(allowed);

const BY_DATE = '/trajets-by-date';
const TOMORROW = 1;

const chooseDay = (page: Page, from: number) => button(page, dayAfter(from).name).tap();
const cards = (page: Page) => role(screen(page, 'Trajets'), 'article');
const card = (page: Page, words: string) => cards(page).filter({ hasText: words });

async function openTrip(page: Page, words = '32Porto-Novo') {
  await button(card(page, words), 'Ouvrir').tap();
  await button(page, 'Non').tap();
  await screen(page, 'TrajetDetails').waitFor();
}
async function openTomorrow(page: Page) {
  await signIn(page, '/trajets');
  await chooseDay(page, TOMORROW);
  await openTrip(page);
}
/** The platform answers for this day with other trips, made from those that it knows. */
async function openDay(
  { page, simulator }: { page: Page; simulator: Simulator },
  from: number,
  change: (day: any) => object[],
) {
  await signIn(page, '/trajets');
  await cards(page).first().waitFor();
  const known = page.waitForResponse(new RegExp(`${BY_DATE}.*date=${dayAfter(from).iso}`));
  await chooseDay(page, from);
  const trajetConducteur = change(await (await known).json());
  await simulator.network.nextAnswer({ path: BY_DATE, body: { trajetConducteur, trajetPassager: [] }, times: 9 });
  await chooseDay(page, from);
}

const part = (page: Page, title: string) =>
  screen(page, 'TrajetDetails').locator('section', { has: role(page, 'heading', { name: title }) });
const requests = (page: Page) => role(part(page, 'Demandes en attente'), 'listitem');
const failure = (page: Page) => text(page, 'Une erreur est survenue.');

test('the day chosen last is shown, with the alerts of every day', async ({ page, simulator }) => {
  await signIn(page);
  await button(page, 'ServiceZel').tap();
  await button(screen(page, 'ServiceZel'), 'Covoiturage').tap();
  await expect(text(page, 'Aucun trajet pour cette date')).toBeVisible();
  await simulator.network.nextAnswer({ path: BY_DATE, held: true });
  const late = page.waitForResponse(new RegExp(`date=${dayAfter(TOMORROW).iso}`));
  await chooseDay(page, TOMORROW);
  await chooseDay(page, 0);
  await expect(text(page, 'Aucun trajet pour cette date')).toBeVisible();
  await simulator.network.letGo();
  await late;
  await pass(page, 1);
  await expect(cards(page)).toHaveText([/Alerte.*Cotonou.*Parakou/]);

  await chooseDay(page, TOMORROW);
  await expect(cards(page)).toHaveText([/Parakou/, /575 fcfa.*Cotonou - Place de l’Étoile Rouge.*Porto-Novo/]);
  await openTrip(page);
  await expect(text(page, 'Total prix par passager')).toBeVisible();
  await pressBack(page);

  await simulator.network.nextAnswer({ path: '/delete-alerte', status: 500, body: {} });
  await button(page, 'Supprimer').tap();
  await read(page, 'Une erreur est survenue lors de la suppression.');
  await button(page, 'Supprimer').tap();
  const deleted = text(page, 'Votre alerte est supprimée avec succès');
  await deleted.waitFor();
  await expect(cards(page)).toHaveText([/Porto-Novo/]);
  await pass(page, 3);
  await expect(deleted).toHaveCount(0);
});

test('each request is answered by one tap', async ({ page, simulator }) => {
  await simulator.trips.book();
  await simulator.trips.book();
  await openTomorrow(page);
  await expect(requests(page).locator('b')).toHaveCount(3);
  const names = await requests(page).locator('b').allTextContents();
  await button(requests(page).first(), 'Valider').tap();
  await expect(requests(page).last()).toContainText(`${names[0]}1 place(s)Demande validée`);
  await button(requests(page).first(), 'Rejeter').tap();
  await expect(requests(page).locator('b')).toHaveText([names[2]!, names[0]!]);
  await simulator.network.nextAnswer({ path: '/reservation/accepte', status: 500, body: {} });
  await button(page, 'Valider').tap();
  await expect(failure(page)).toBeVisible();
  await expect(role(requests(page), 'button', /Valider|Rejeter/)).toHaveCount(2);

  const [trip] = await simulator.trips.coming();
  await simulator.trips.pay({ booking: trip!.bookings[0]!.id });
  const day = page.waitForResponse(reply => reply.url().includes(BY_DATE));
  await pressBack(page);
  await day;
  await expect(role(page, 'progressbar')).toHaveCount(0);
  await openTrip(page);
  await expect(role(part(page, 'Passagers'), 'button')).toHaveText([new RegExp(`^${names[0]}`)]);
  await expect(button(page, 'Annuler le trajet')).toBeVisible();
  await expect(button(page, /Modifier|Supprimer/)).toHaveCount(0);
});

test('an answer that comes late counts for the trip that it was given for', async ({ page, simulator }) => {
  await openDay({ page, simulator }, TOMORROW, ({ trajetConducteur: [trip] }) => {
    const passagers = trip.passagers.map((booking: { id: number }) => ({ ...booking, id: booking.id + 1000 }));
    return [trip, { ...trip, id: trip.id + 1000, lieuArrivee: { nom: 'Abomey' }, passagers }];
  });
  await openTrip(page);
  await simulator.network.nextAnswer({ path: '/reservation/accepte', held: true });
  const answer = page.waitForResponse(/reservation\/accepte/);
  await button(page, 'Valider').tap();
  await text(page, 'Veuillez patienter...').waitFor();
  await pressBack(page);
  await pressBack(page);
  await openTrip(page, 'Abomey');
  await simulator.network.letGo();
  await answer;
  await expect(button(page, 'Valider')).toBeVisible();
  await pressBack(page);
  await openTrip(page);
  await expect(text(page, 'Demande validée')).toBeVisible();
  await expect(button(page, 'Valider')).toHaveCount(0);
});

test('a trip is withdrawn for a reason, which a refusal does not lose', async ({ page, simulator }) => {
  const sent = watchRequests(page, '/trajets/annuler');
  await openTomorrow(page);
  const withdraw = async () => {
    await button(page, 'Supprimer').tap();
    await button(page, 'Oui').tap();
  };
  const reason = field(role(page, 'dialog', 'Raison de la suppression'), /./);
  await withdraw();
  await reason.fill('   ');
  await button(page, 'Confirmer').tap();
  await expect(text(page, 'Veuillez expliquez les raisons')).toBeVisible();
  await reason.fill('  Panne ');
  await simulator.network.nextAnswer({ path: '/trajets/annuler', status: 409, body: {} });
  await button(page, 'Confirmer').tap();
  await read(page, 'Conflict');
  await withdraw();
  await expect(reason).toHaveValue('  Panne ');
  await button(page, 'Confirmer').tap();
  await screen(page, 'HomePage').waitFor();
  expect(await screens(page)).toEqual(['HomePage']);
  await pressBack(page);
  await expect(role(page, 'dialog')).toBeVisible();
  await expect(beneath(page)).toHaveCount(1);
  expect(bodies(sent).map(({ motifAnnulation }) => motifAnnulation)).toEqual(['  Panne ', '  Panne ']);
  expect(await simulator.trips.coming()).toEqual([]);
});

test('a trip is changed from what was published, and a failure costs nothing', async ({ page, simulator }) => {
  const sent = watchRequests(page, '/trajets/update');
  const checks = watchRequests(page, '/trajet-existe');
  await openTomorrow(page);
  await button(page, 'Modifier').tap();
  await expect(button(page, /^Cotonou/)).toBeVisible();
  await next(page);
  await expect(field(page, 'Rechercher un point de rencontre')).toHaveValue(/Étoile Rouge/);
  await button(page, 'Confirmer le point de rencontre').tap();
  await expect(button(page, /^Porto-Novo/)).toBeVisible();
  await simulator.network.nextAnswer({ path: '/maps/api/directions/json', status: 500, body: {} });
  await next(page);
  await read(page, "Une erreur est survenue lors de la récupération des coordonnées de l'itinéraire");
  await next(page);
  await button(page, 'Confirmer le point de dépose').tap();
  await expect(role(page, 'radio').first()).toBeChecked();
  await next(page);
  await next(page);
  await expect(button(page, /^Heure de départ\s*15:00/)).toBeVisible();
  for (let seats = 1; seats < 3; seats++) await button(page, 'Un siège de plus').tap();
  await next(page);
  await button(page, /Bajaj/).tap();
  await read(page, 'Veuillez renseigner le nombre correct de sièges');
  await button(page, 'Un siège de moins').tap();
  await next(page);
  await button(page, /Bajaj/).tap();
  await expect(text(page, '675 fcfa / Passager')).toBeVisible();
  await button(page, 'Non, je modifie ce montant').tap();
  await button(page, 'Modifier').tap();
  await button(page, 'Augmenter le prix').tap();
  await next(page);
  await next(page);
  await next(page);
  await expect(role(page, 'radio', 'Moyen')).toBeChecked();
  await expect(label(page, /^Flexibilité/)).toHaveValue('10');
  await expect(field(page, 'Informations complémentaires')).toHaveValue(/^Départ à l’heure/);
  await next(page);
  await simulator.network.nextAnswer({ path: '/trajets/update', status: 500, body: {} });
  await button(page, 'Modifier le trajet').tap();
  await read(page, /Une erreur est survenue\.\s+Veuillez réessayer\./);
  await expect(text(page, '700 FCFA')).toBeVisible();
  await button(page, 'Modifier le trajet').tap();
  await expect(text(page, 'Votre trajet a été modifié avec succès')).toBeVisible();
  await pressBack(page);
  await expect(text(screen(page, 'TrajetDetails'), '700 fcfa')).toBeVisible();
  await pressBack(page);
  await expect(card(page, 'Porto-Novo')).toContainText('700 fcfa');

  const [trip] = await simulator.trips.coming();
  expect(checks).toHaveLength(0);
  expect(bodies(sent)).toHaveLength(2);
  expect(bodies(sent)[1]).toMatchObject({
    idTrajet: trip!.id,
    typeTrajet: null,
    nombrePlace: 2,
    prixPublie: 700,
    flexibilite: 10,
  });
});

test('only the day of a regular trip that its driver has opened moves to another hour', async ({ page, simulator }) => {
  const sent = watchRequests(page, '/trajets/update');
  const at = (day: number, time: string) => `${dayAfter(day).iso}T${time}:00.000`;
  let trip = {};
  await openDay({ page, simulator }, TOMORROW, ({ trajetConducteur: [known] }) => {
    const periode = [at(1, '15:00'), at(3, '15:00')];
    trip = { ...known, typeTrajet: 'REGULIER', periode, tailleBagageAutorise: 'Très grand' };
    return [trip];
  });
  await openTrip(page);
  await simulator.network.nextAnswer({ path: '/trajet', body: trip });
  await button(page, 'Modifier').tap();
  await next(page);
  await button(page, 'Confirmer le point de rencontre').tap();
  await next(page);
  await button(page, 'Confirmer le point de dépose').tap();
  await next(page);
  await next(page);
  await chooseHour(page, '16 : 15');
  await button(page, /Bajaj/).tap();
  await acceptPrice(page);
  for (let question = 0; question < 3; question++) await next(page);
  await button(page, 'Modifier le trajet').tap();
  await expect(text(page, 'Votre trajet a été modifié avec succès')).toBeVisible();
  const [body] = bodies(sent);
  expect(body).toMatchObject({
    dateHeureDepart: at(1, '16:15'),
    periode: [at(1, '16:15'), at(3, '15:00')],
    prixPublie: 675,
    tailleBagageAutorise: 'Très grand',
  });
  expect(body.periodeArrivee[0]).toBe(body.dateHeureArrive);
});

test('a trip that does not load is not changed', async ({ page, simulator }) => {
  const sent = watchRequests(page, '/trajets/update');
  await openTomorrow(page);
  await simulator.network.nextAnswer({ path: '/trajet', status: 500, body: {} });
  await button(page, 'Modifier').tap();
  await expect(failure(page)).toBeVisible();
  await expect(screen(page, 'EditTravel')).toHaveCount(0);
  await expect(button(page, 'Modifier')).toBeVisible();
  expect(sent).toHaveLength(0);
});

test('a shared trip tells the hour that passengers must be there', async ({ page, simulator }) => {
  await page.addInitScript(() => {
    const share = async ({ text }: ShareData) => void (document.body.dataset.shared = text);
    Object.defineProperty(navigator, 'share', { value: share });
  });
  let id = 0;
  await openDay({ page, simulator }, TOMORROW, ({ trajetConducteur: [trip] }) => {
    id = trip.id;
    return [
      {
        ...trip,
        dateHeureDepart: trip.dateHeureDepart.replace('15:00', '18:30'),
        dateHeureArrive: trip.dateHeureArrive.replace('15:', '19:'),
      },
    ];
  });
  await openTrip(page);
  await button(page, 'Partager le trajet').tap();
  const shared = page.locator('body');
  const day = dayAfter(TOMORROW).iso.split('-').toReversed().join('/');
  for (const said of [`${day} à 18:30`, 'Cotonou', 'Porto-Novo', '793 FCFA', 'Koffi D.', '🏍️ Moto']) {
    await expect(shared).toHaveAttribute('data-shared', new RegExp(said));
  }
  const code = btoa(String(id)).replaceAll('=', '');
  await expect(shared).toHaveAttribute('data-shared', new RegExp(`services\\?type=covoiturage&id=${code}$`));
});

test('the way of a trip is seen on the map', async ({ page }) => {
  await openTomorrow(page);
  await button(page, 'Ouvrir').tap();
  const map = screen(page, 'ShowRide');
  await expect(map.locator('[data-map=loaded]')).toBeVisible();
  await expect(text(map, /^[DA]$/)).toHaveText(['D', 'A']);
  await expect(text(map, '32 Km')).toBeVisible();
  await expect(text(map, '0h 32min')).toBeVisible();
  await button(map, 'Détails').tap();
  const details = role(map, 'region', 'Informations du trajet');
  await expect(details).toContainText('Heure de départ15:00');
  await button(map, 'Fermer').tap();
  await expect(details).toHaveCount(0);
});

test('on somebody else’s trip a passenger asks the driver, always in one conversation', async ({ page, simulator }) => {
  await openDay({ page, simulator }, 3, ({ trajetPassager }) => trajetPassager);
  await openTrip(page, 'Bohicon');
  const trip = screen(page, 'TrajetDetails');
  await expect(trip).toContainText('Gisèle A.');
  await expect(button(trip, /Modifier|Supprimer|Annuler|Valider/)).toHaveCount(0);
  const ask = async () => {
    await button(trip, 'Poser une question').tap();
    await button(page, "C'est compris").tap();
  };
  await ask();
  await field(page, 'Message').fill('Une place pour ma valise ?');
  await button(page, 'Envoyer').tap();
  await expect(field(page, 'Message')).toHaveValue('');
  await pressBack(page);
  await ask();
  await expect(text(page, 'Une place pour ma valise ?')).toBeVisible();
});
