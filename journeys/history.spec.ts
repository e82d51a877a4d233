// A driver looks back: the rides of any day, and what each of them was made up of.
import type { Page } from '@playwright/test';
import { signIn } from './driver';
import { button, pressBack, role, screen, text } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { beginAt } from './time';
import { swipe } from './touch';

const BY_DATE = '/historique-course/c/by-date';

async function openCourses(page: Page) {
  await signIn(page);
  await button(page, 'ServiceZel').tap();
  await button(screen(page, 'ServiceZel'), 'Courses').tap();
}
/** On a day of its own, without rides. */
async function openEmptyDay(page: Page, simulator: Simulator, now: string) {
  await beginAt(simulator, now);
  await simulator.network.nextAnswer({ path: BY_DATE, body: [] });
  await openCourses(page);
  await expect(text(page, 'Aucune course.')).toBeVisible();
}
/** The days that the app has asked for. */
function daysAsked(page: Page): (string | null)[] {
  const days: (string | null)[] = [];
  page.on('request', request => {
    const { pathname, searchParams } = new URL(request.url());
    if (pathname.endsWith(BY_DATE)) days.push(searchParams.get('date'));
  });
  return days;
}

test('today’s rides open by their kind', async ({ page }) => {
  await openCourses(page);
  const cards = role(page, 'article');
  for (const [label, opened] of [
    ['Vokalo-Pickup', 'PickupDetails'],
    ["Course à l'heure", 'DetailsCourses'],
    ['Course normale', 'DetailsCourses'],
  ] as const) {
    await role(cards.filter({ hasText: label }).first(), 'button').tap();
    await screen(page, opened).waitFor();
    await page.goBack();
    await expect(screen(page, opened)).toHaveCount(0);
  }
});

test('the wheels lead to any day, and the strip follows', async ({ page, simulator }) => {
  const days = daysAsked(page);
  await openEmptyDay(page, simulator, '2026-03-31');
  await simulator.network.nextAnswer({ path: BY_DATE, body: [] });
  await button(page, 'Mars 2026').tap();
  const chosen = role(page, 'option', { selected: true });
  await expect(chosen).toHaveText(['31', 'mars', '2026']);
  await swipe(role(page, 'listbox', 'Mois'), { y: 55 });
  await expect(chosen).toHaveText(['28', 'février', '2026']);
  await button(page, 'Confirmer').tap();
  await expect(role(page, 'dialog')).toHaveCount(0);
  await expect(button(page, 'samedi 28 février')).toHaveAttribute('aria-pressed', 'true');
  await expect(text(page, 'Aucune course.')).toBeVisible();

  await button(page, 'Février 2026').tap();
  await button(page, 'Annuler').tap();
  await expect(role(page, 'dialog')).toHaveCount(0);
  await expect.poll(() => days).toEqual(['2026-03-31', '2026-02-28', '2026-02-28']);
});

test('only the day chosen last is shown, and a failure can be tried again', async ({ page, simulator }) => {
  await openEmptyDay(page, simulator, '2026-03-11');
  const ride = { id: 1, typeCourse: 'NORMAL', passager: { id: 2 }, lieuArrive: 'Dantokpa' };
  await simulator.network.nextAnswer({ path: BY_DATE, body: [{ ...ride, lieuDepart: 'Lundi' }], held: true });
  await simulator.network.nextAnswer({ path: BY_DATE, body: [{ ...ride, lieuDepart: 'Mardi' }] });
  const late = page.waitForResponse(response => response.url().endsWith('2026-03-09'));
  await button(page, 'lundi 9 mars').tap();
  await button(page, 'mardi 10 mars').tap();
  await expect(text(page, 'Mardi')).toBeVisible();
  await simulator.network.letGo();
  await (await late).finished();
  await expect(role(page, 'article')).toHaveText(/Mardi/);

  await simulator.network.nextAnswer({ path: BY_DATE, status: 500, body: {} });
  await button(page, 'jeudi 12 mars').tap();
  await expect(text(page, 'Une erreur est survenue.')).toBeVisible();
  await simulator.network.nextAnswer({ path: BY_DATE, body: [] });
  await button(page, 'Réessayez').tap();
  await expect(text(page, 'Aucune course.')).toBeVisible();
});

test('a ride’s invoice shows its figures and its way', async ({ page, simulator }) => {
  await signIn(page);
  await simulator.network.nextAnswer({ path: '/facturation-course', status: 500, body: {} });
  await button(page, 'FactureDetails').tap();
  await button(page, 'Réessayez').tap();
  await expect(text(page, /^Montant total\d+ F$/)).toBeVisible();

  await button(page, /^Détails de paiements/).tap();
  await expect(text(page, /^Réduction100 F$/)).toBeVisible();
  await expect(text(page, /^Réglé par portefeuille\d+ F$/)).toBeVisible();

  await button(page, /^Départ - Arrivée/).tap();
  await page.locator('[data-map=loaded]').waitFor();
  await expect(text(page.locator('[data-depart]'), 'Stade de l’Amitié, Kouhounou')).toBeVisible();

  await pressBack(page);
  await simulator.network.nextAnswer({ path: '/facturation-course', body: { type: 'ECO', cout_total: 1500 } });
  await button(page, 'FactureDetails').tap();
  await expect(text(page, /^Montant total1500 F$/)).toBeVisible();
  await expect(role(page, 'heading', 'Flex')).toHaveCount(0);
});
