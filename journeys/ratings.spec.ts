// Reviews that notices ask for: of the passengers, of the driver, and of whom a vehicle was rented from.
import type { Page } from '@playwright/test';
import { allowed, signIn } from './driver';
import { bodies, button, field, pressBack, role, screen, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { kept } from './modules';
import { pass } from './time';

test.use(allowed);

const notices = (page: Page) => role(screen(page, 'Inbox'), 'listitem');
/** The newest one. */
async function openNotice(page: Page) {
  await signIn(page, '/messages');
  const notice = notices(page).first();
  await expect(role(notice, 'img', 'Non lu')).toBeVisible();
  await button(notice, /Donnez votre avis/).tap();
}
/** The reviews that the phone has sent from now on. */
function watchReviews(page: Page, path: string) {
  const requests = watchRequests(page, path);
  return () => bodies(requests.filter(request => request.method() === 'POST'));
}
const lit = (page: Page) => page.locator('button [data-lit=true]');

test('a driver rates one of two passengers, though the first try fails', async ({ page, simulator }) => {
  const { trip } = await simulator.trips.arrive();
  await openNotice(page);
  const passengers = role(screen(page, 'TrajetNoteConducteur'), 'listitem').filter({ has: page.locator('b') });
  const [first, second] = [passengers.first(), passengers.last()];
  const card = role(page, 'dialog');
  const comment = field(card, 'Votre avis');
  const reviews = watchReviews(page, '/avis');

  await button(first, 'Donner un avis').tap();
  await button(card, 'Partager').tap();
  await expect(text(page, 'Veuillez donner votre avis.')).toBeVisible();
  await comment.fill(' ');
  await button(card, 'Partager').tap();
  await expect(text(page, 'Veuillez attribuer une note.')).toBeVisible();
  expect(reviews()).toEqual([]);

  await comment.fill('À l’heure & souriante ');
  await button(card, '4 sur 5').tap();
  await simulator.network.nextAnswer({ path: '/avis', method: 'POST', status: 400, body: { message: 'Trop tôt.' } });
  await button(card, 'Partager').tap();
  await expect(text(page, 'Une erreur est survenue. Trop tôt.')).toBeVisible();
  await button(first, 'Donner un avis').tap();
  await expect(comment).toHaveValue('À l’heure & souriante ');
  await expect(lit(page)).toHaveCount(4);
  // A tap beside the card loses nothing.
  await page.touchscreen.tap(200, 780);
  await button(card, 'Partager').tap();
  await expect(text(first, 'Avis pris en compte')).toBeVisible();
  await expect(button(first, 'Donner un avis')).toHaveCount(0);
  await expect(button(second, 'Donner un avis')).toBeVisible();
  const review = { avis: 'À l’heure & souriante ', rating: 4, idTrajet: trip, idReceiver: expect.any(Number) };
  expect(reviews()).toEqual([review, review]);

  await pressBack(page);
  await expect(role(notices(page).first(), 'img', 'Non lu')).toHaveCount(0);
});

test('a passenger rates the driver, also when only the reply is lost', async ({ page, simulator }) => {
  await simulator.trips.arrive({ asPassenger: true });
  await openNotice(page);
  const comment = field(page, 'Votre avis');
  const share = button(page, 'Partager');
  await comment.fill('Prudent');
  await button(page, '5 sur 5').tap();
  await expect.poll(async () => JSON.stringify(await kept(page, 'typed'))).toContain('"stars":"5"');
  // The phone closes the app, and what was written is there again.
  await page.goto('/messages');
  await button(notices(page).first(), /Donnez votre avis/).tap();
  await expect(comment).toHaveValue('Prudent');

  await simulator.network.nextAnswer({ path: '/avis', method: 'POST', none: true });
  await share.tap();
  await expect(text(page, 'Une erreur est survenue.')).toBeVisible();
  await expect(comment).toHaveValue('Prudent');
  await expect(lit(page)).toHaveCount(5);

  await simulator.network.nextAnswer({ path: '/avis', method: 'POST', lost: true });
  await share.tap();
  const banner = text(page, /Votre avis a été\s+pris en compte/);
  await expect(banner).toBeInViewport();
  await expect(comment).toBeEmpty();
  await expect(share).toHaveCount(0);
  await pass(page, 3);
  await expect(banner).toHaveCount(0);
  expect((await simulator.opinions.written()).filter(one => one.text === 'Prudent')).toHaveLength(1);
});

for (const agency of [true, false]) {
  test(`a client rates ${agency ? 'an agency' : 'the owner of a vehicle'}`, async ({ page, simulator }) => {
    const { rental } = await simulator.rentals.bringBack({ agency });
    const checks = watchRequests(page, agency ? '/location/avis/check-location' : '/avis/check-location');
    const reviews = watchReviews(page, agency ? '/location/avis' : '/avis/particulier');
    await openNotice(page);
    await field(page, 'Votre avis').fill('Propre');
    await button(page, '3 sur 5').tap();
    await button(page, 'Partager').tap();
    await expect(text(page, 'Avis pris en compte')).toBeVisible();
    await expect(button(page, 'Partager')).toHaveCount(0);
    expect(new URL(checks[0]!.url()).searchParams.get('location')).toBe(String(rental));
    const id = expect.any(Number);
    const about = agency ? { idVehicule: id } : { idReceiver: id, location: rental };
    expect(reviews()).toEqual([{ avis: 'Propre', rating: 3, ...about }]);
  });
}
