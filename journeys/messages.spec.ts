// The inbox, what notifications offer, and conversations with somebody else.
import type { Page } from '@playwright/test';
import { acceptRide, allowed, signIn, signInAs } from './driver';
import { bodies, button, field, pressBack, role, screen, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { kept } from './modules';
import { pass, read } from './time';
import { swipe, tapTwice } from './touch';

test.use(allowed);

async function openInbox(page: Page) {
  await page.goto('/');
  await button(page, /^Messages et notifications/).tap();
  await expect(role(page, 'heading', 'Boîte de réception')).toBeVisible();
}
const rows = (page: Page) => role(screen(page, 'Inbox'), 'listitem');

test('the inbox follows what comes, puts single things away, and then everything', async ({ page, simulator }) => {
  await signIn(page);
  await openInbox(page);
  await expect(rows(page)).toHaveCount(6);
  await simulator.messages.notify({ kind: 'information', text: 'Le pont est <b>fermé</b> ce soir.', quiet: true });
  await expect(rows(page).first()).toContainText('Le pont est fermé ce soir.');
  await expect(role(rows(page), 'img', 'Non lu')).toHaveCount(2);

  await swipe(rows(page).first(), { x: -160 });
  // A nervous finger taps twice, and opens nothing with it.
  await tapTwice(button(rows(page).first(), 'Archiver'), { x: 20, y: 20 });
  await expect(text(page, 'Le pont est fermé ce soir.')).toHaveCount(0);
  await expect(rows(page)).toHaveCount(6);

  await role(page, 'tab', 'Messages').tap();
  await expect(rows(page)).toContainText('Bonjour, peut-on partir à 15 h pour Porto-Novo ?');
  const all = button(page, 'Tout supprimer');
  await all.tap();
  await button(page, 'Non').tap();
  await expect(rows(page)).toHaveCount(1);
  // On a slow line the driver waits, and nothing comes back after that.
  await all.tap();
  await simulator.network.nextAnswer({ path: '/google.firestore.v1.Firestore/Write/channel', held: true });
  await button(page, 'Oui').tap();
  await text(page, 'Veuillez patienter...').waitFor();
  await simulator.network.letGo();
  await expect(text(page, 'Aucune discussion.')).toBeVisible();
  await openInbox(page);
  await expect(text(page, 'Aucune notification.')).toBeVisible();
  await role(page, 'tab', 'Messages').tap();
  await expect(text(page, 'Aucune discussion.')).toBeVisible();
});

test('a ride is taken from the inbox once, also when the reply is lost', async ({ page, simulator }) => {
  await signIn(page, '/');
  // The background looks for offers every 15 seconds, and would bring this one back over the inbox.
  const path = '/v1/projects/demo-driver/databases/(default)/documents:runQuery';
  await simulator.network.answer({ path, none: true });
  await simulator.rides.request();
  await button(page, 'Accepter').waitFor();
  await pressBack(page);
  await expect(screen(page, 'ShowCourseAppLaunch')).toHaveCount(0);
  await button(page, /^Messages et notifications/).tap();
  await button(rows(page).first(), /Kavindo/).tap();
  const sent = watchRequests(page, '/action-course');
  await simulator.network.nextAnswer({ path: '/action-course', lost: true });
  await button(screen(page, 'NotificationItem'), 'Accepter').tap();
  await read(page, 'Demande de course acceptée');
  await button(page, 'Voir course').tap();
  await expect(button(page, 'Je suis là')).toBeVisible();
  expect(bodies(sent)).toEqual([{ courseId: expect.any(Number), accepted: true }]);
  await expect.poll(() => simulator.network.joined()).toHaveLength(1);
});

test('the driver sets off for a planned ride from its notification', async ({ page, simulator }) => {
  await signIn(page, '/');
  await button(page, /^Messages et notifications/).tap();
  await simulator.messages.example({ kind: 'course_planifiee' });
  await button(rows(page).first(), /Rappel/).tap();
  const sent = watchRequests(page, '/aller-course-planifier');
  await button(screen(page, 'NotificationItem'), 'Je me mets en route').tap();
  await expect(text(page, 'Confirmation effectuée.')).toBeVisible();
  await expect(button(page, 'Je suis là')).toBeVisible();
  expect(sent).toHaveLength(1);
});

test('a rental out of town is accepted once, at the price that its owner saw', async ({ page, browser, simulator }) => {
  const open = async (page: Page) => {
    await signInAs(page, '0161000004');
    await page.goto('/messages');
    await button(rows(page).first(), /Kavindo/).tap();
    await expect(button(page, 'Valider')).toBeVisible();
  };
  await page.goto('/');
  await signInAs(page, '0161000004');
  await simulator.rentals.request({ outOfTown: true });
  await open(page);
  const second = await browser.newPage({ baseURL: new URL(page.url()).origin, hasTouch: true, ...allowed });
  await open(second);

  const sent = watchRequests(page, '/location/action');
  const offer = field(page, 'Soumettez une offre');
  await offer.fill('34999');
  await button(page, 'Valider').tap();
  await expect(text(page, 'Veuillez soumettre une offre supérieur à 35000.')).toBeVisible();
  expect(sent).toEqual([]);
  // The reply is lost, and so is the question that follows it.
  await simulator.network.nextAnswer({ path: '/location/action-hville', lost: true });
  await simulator.network.nextAnswer({ path: '/location/zuri-demande', none: true });
  await offer.fill('');
  await button(page, 'Valider').tap();
  await expect(text(page, 'Une erreur est survenue.')).toBeVisible();
  // The next start of the app finds out.
  await page.goto('/messages');
  await read(page, "Réponse à la demande de location : c'est fait.");
  await button(rows(page).first(), /Kavindo/).tap();
  await expect(button(page, 'Voir le profil')).toBeVisible();
  const ids = { idReservation: expect.any(Number), idClient: expect.any(Number) };
  expect(bodies(sent)).toEqual([{ ...ids, action: 1, prix: 35000 }]);
  for (const phone of [page, second]) await expect(button(phone, 'Valider')).toHaveCount(0);
  await expect.poll(() => simulator.rentals.state()).toMatchObject({ state: 'acceptee', daily: 35000 });
  await second.close();
});

test('every kind of notification can be read, and leads on', async ({ page, simulator }) => {
  await page.route('https://images.example/**', route => route.fulfill({ path: 'public/icons/icon-192.png' }));
  await signInAs(page, '0161000004');
  /** What is tapped there, and the screen that opens. */
  const ways: Partial<Record<Awaited<ReturnType<typeof simulator.messages.kinds>>[number], [string, string]>> = {
    nouveau_voyage_trivano: ['Voir la navette Trivano', 'HistoriqueKidway'],
    nouvelle_course_manuelle: ['Voir la navette aéroport', 'DetailsCourseNavette'],
    carsharing_request_to_conducteur: ['Voir le profil', 'UserDetails'],
    carsharing_request_accepted: ['Payer', 'Wallet'],
    carsharing_confirmation_conducteur: [/^Discuter avec/.source, 'InboxItem'],
    carsharing_confirmation_passager: ['Voir la location', 'HistoriquesLocation'],
    rappel_location: ['Voir véhicule.s', 'ProfilPage'],
  };
  await page.goto('/messages');
  const title = await page.title();
  const told = screen(page, 'NotificationItem');
  // Read, so that each that comes stands out.
  await button(rows(page).first(), /Kavindo/).tap();
  await expect(told).toBeVisible();
  await pressBack(page);
  await expect(told).toHaveCount(0);
  for (const kind of await simulator.messages.kinds()) {
    // These two have journeys of their own.
    if (kind === 'nouvelle_course' || kind === 'course_planifiee') continue;
    const news = role(rows(page).first(), 'img', 'Non lu');
    await expect(news).toHaveCount(0);
    const picture = kind === 'image' && page.waitForRequest('https://images.example/**');
    await simulator.messages.example({ kind });
    await expect(news).toBeVisible();
    await button(rows(page).first(), /Kavindo/).tap();
    await expect(text(told, /Unissons nos routes/)).toBeVisible();
    if (picture) expect(await (await picture).headerValue('authorization')).toBeNull();
    const way = ways[kind];
    if (way) {
      await button(told, new RegExp(`^${way[0]}`)).tap();
      // A conversation lies beneath its warning at once.
      await expect(screen(page, way[1])).toBeAttached();
      if (way[1] === 'InboxItem') await button(page, "C'est compris").tap();
      await pressBack(page);
      await expect(screen(page, way[1])).toHaveCount(0);
    }
    await pressBack(page);
    await expect(told).toHaveCount(0);
  }
  expect(await page.title()).toBe(title);
});

const sent = async (simulator: Simulator) => (await simulator.messages.state()).messages.filter(one => one.fromDriver);
async function write(page: Page, words: string) {
  await field(page, 'Message').fill(words);
  await button(page, 'Envoyer').tap();
}

test('a conversation begins with a warning, and carries words as typed and places', async ({
  page,
  phone,
  simulator,
}) => {
  await signIn(page);
  await simulator.messages.write({ text: 'Où êtes-vous ?' });
  await openInbox(page);
  await role(page, 'tab', 'Messages').tap();
  const row = button(page, /Où êtes-vous/);
  await expect(row).toContainText('1');
  await row.tap();
  await expect(role(page, 'heading', 'Aidez-nous à mieux vous protéger')).toBeVisible();
  await pressBack(page);
  await button(page, "C'est compris").tap();

  await field(page, 'Message').fill('  ');
  await expect(button(page, 'Envoyer')).toHaveCount(0);
  await write(page, ' Bonjour ');
  await expect(field(page, 'Message')).toHaveValue('');
  await expect(role(page, 'img', 'Envoyé').last()).toBeVisible();
  // The first guess, by the network.
  await phone.move({ latitude: 6.39, longitude: 2.404, accuracy: 2000 });
  await button(page, 'Envoyer ma position').tap();
  await role(page, 'alertdialog', 'Veuillez patienter...').waitFor();
  await phone.move({ latitude: 6.3612, longitude: 2.404 });
  await button(page, 'Oui').tap();
  await expect
    .poll(() => sent(simulator))
    .toMatchObject([{ text: ' Bonjour ' }, { text: '📍 Localisation', place: { lat: 6.3612, lng: 2.404 } }]);
  await simulator.messages.write({ text: 'Je vous vois.' });
  await expect(text(page, 'Je vous vois.')).toBeVisible();
  // Whoever answers has read what came before.
  await expect(role(page, 'img', 'Lu')).toHaveCount(3);
});

test('the bell counts what a passenger writes, and the conversation opens at its top and stays where it is', async ({
  page,
  simulator,
}) => {
  const say = async (from: number, to: number) => {
    for (let number = from; number <= to; number++) await simulator.messages.write({ text: `Message ${number}.` });
  };
  const bell = (count: number) => button(page, `Messages et notifications, ${count} non lus`);
  const said = (number: number) => text(page, new RegExp(`^Message ${number}\\.`));
  await signIn(page, '/');
  await bell(2).tap();
  await button(rows(page).first(), /Kavindo/).tap();
  await pressBack(page);
  await say(1, 40);
  await role(page, 'tab', 'Messages').tap();
  const row = button(page, /Message/);
  await row.tap();
  await button(page, "C'est compris").tap();
  await expect(said(1)).toBeInViewport();
  await expect(said(40)).not.toBeInViewport();
  await write(page, 'Je suis là.');
  await expect(text(page, 'Je suis là.')).toBeInViewport();
  await say(41, 42);
  await expect(said(42)).toBeAttached();
  await expect(said(42)).not.toBeInViewport();
  await pressBack(page);
  await pressBack(page);
  // Another passenger has written, too.
  await bell(3).tap();

  // What was put away stays away; the bell alone tells of it.
  await button(page, 'Tout supprimer').tap();
  await button(page, 'Oui').tap();
  await expect(text(page, 'Aucune notification.')).toBeVisible();
  await say(43, 43);
  await role(page, 'tab', 'Messages').tap();
  await expect(text(page, 'Aucune discussion.')).toBeVisible();
  await pressBack(page);
  await expect(bell(4)).toBeVisible();
});

test('what is written on a bad line arrives once, whole and in order', async ({ page, simulator }) => {
  await signIn(page, '/');
  await simulator.rides.request();
  await acceptRide(page);
  await button(page, 'Chat').tap();
  await button(page, "C'est compris").tap();
  await simulator.network.loseDocumentReply();
  await write(page, 'Un');
  await expect.poll(() => sent(simulator)).toHaveLength(1);
  for (const stream of ['Write', 'Listen']) {
    const path = `/google.firestore.v1.Firestore/${stream}/channel`;
    await simulator.network.answer({ path, none: true });
  }
  await write(page, 'Deux');
  await write(page, 'Trois');
  await expect(role(page, 'img', "En cours d'envoi")).not.toHaveCount(0);
  await page.reload();
  await button(page, 'Chat').waitFor();
  await expect.poll(() => sent(simulator)).toHaveLength(1);
  await simulator.network.forgetAnswers();
  const sentByNow = async () => {
    await pass(page, 5);
    return sent(simulator);
  };
  await expect.poll(sentByNow).toHaveLength(3);
  await button(page, 'Chat').tap();
  await button(page, "C'est compris").tap();
  await expect(role(page, 'img', 'Envoyé')).toHaveCount(3);
  expect((await sent(simulator)).map(({ text }) => text)).toEqual(['Un', 'Deux', 'Trois']);
});

test('a conversation and its first message outlive a dead line', async ({ page, simulator }) => {
  await signIn(page, '/');
  await simulator.rides.request();
  await acceptRide(page);
  await button(page, 'Chat').waitFor();
  const path = '/google.firestore.v1.Firestore/Write/channel';
  await simulator.network.answer({ path, none: true });
  await button(page, 'Chat').tap();
  await button(page, "C'est compris").tap();
  await write(page, 'Je suis devant.');
  // The passenger may be the one who has written before: what the driver has read of them waits, too.
  await expect(role(page, 'img', "En cours d'envoi").last()).toBeVisible();
  await page.reload();
  await simulator.network.forgetAnswers();
  await expect.poll(() => sent(simulator)).toMatchObject([{ text: 'Je suis devant.' }]);
  await button(page, 'Chat').tap();
  await button(page, "C'est compris").tap();
  await expect(text(page, 'Je suis devant.')).toBeVisible();
});

test('a conversation that was put away opens again from the ride, with its messages and what was being typed', async ({
  page,
  simulator,
}) => {
  await signIn(page, '/');
  await simulator.rides.request();
  await acceptRide(page);
  await button(page, 'Chat').waitFor();
  await simulator.messages.write({ text: 'Je porte un chapeau.' });
  await button(page, 'Chat').tap();
  await button(page, "C'est compris").tap();
  await expect(text(page, 'Je porte un chapeau.')).toBeVisible();
  await page.goto('/messages');
  await role(page, 'tab', 'Messages').tap();
  const row = rows(page).filter({ hasText: 'Je porte un chapeau.' });
  await swipe(row, { x: -160 });
  await button(row, 'Archiver').tap();
  await expect(row).toHaveCount(0);
  await pressBack(page);
  await button(page, 'Chat').tap();
  await button(page, "C'est compris").tap();
  await expect(text(page, 'Je porte un chapeau.')).toBeVisible();

  // The phone closes the app before the answer is sent.
  await field(page, 'Message').fill('Je vous vois');
  await expect.poll(async () => JSON.stringify(await kept(page, 'typed'))).toContain('Je vous vois');
  await page.goto('/');
  await button(page, 'Chat').tap();
  await button(page, "C'est compris").tap();
  await expect(field(page, 'Message')).toHaveValue('Je vous vois');
});
