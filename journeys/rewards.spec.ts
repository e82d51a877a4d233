// A driver looks at what the work brings: figures, points, prizes and the day's objectives.
import type { Page } from '@playwright/test';
import { allowed, signIn } from './driver';
import { bodies, button, role, screen, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { BEGINNING, pass } from './time';

test.use({ ...allowed, serviceWorkers: 'allow' });

const MONTHS = '/statistics-month/courses';

/** From the card on the home screen. */
async function open(page: Page, card: RegExp) {
  await signIn(page, '/');
  await button(page, card).tap();
}
const chart = (page: Page, months: RegExp) => role(page, 'img', months);
/** The driver draws the list to its end. */
const toTheEnd = (page: Page) =>
  role(page, 'main')
    .last()
    .locator('> :last-child')
    .evaluate(async list => {
      list.scrollTop = 0;
      await new Promise(requestAnimationFrame);
      list.scrollTop = list.scrollHeight;
    });

test('each figure stands for itself', async ({ page, simulator }) => {
  await simulator.network.nextAnswer({ path: '/vtc-total-distance', body: 1234.5 });
  await simulator.network.nextAnswer({ path: '/vtc-tpercu', status: 500 });
  const year = [
    { mois: 3, chiffreAffaire: 15_000, nbreTotal: 4 },
    { mois: 7, chiffreAffaire: 2500, nbreTotal: 1 },
  ];
  await simulator.network.nextAnswer({ path: MONTHS, body: year, times: 2 });
  await open(page, /CA Courses/);
  await expect(text(page, 'Total CA : 17500 fcfa')).toBeVisible();
  await expect(text(page, 'Courses réalisées : 5')).toBeVisible();
  await expect(chart(page, /^Jan 0, Fév 0, Mar 15000, Avr 0, .* Juil 2500, /)).toBeVisible();
  await expect(role(page, 'definition')).toHaveText([/^1234\.5$/, /^\d+$/, /^\d+$/, /^\d+$/, /^--$/, /^\d+$/]);
});

test('another year takes the place of the former one, however late that comes', async ({ page, simulator }) => {
  await simulator.network.nextAnswer({ path: MONTHS, held: true, times: 2 });
  const late = page.waitForResponse(response => response.url().includes('statistics-month'));
  await open(page, /^Trajets \d/);
  const now = new Date(BEGINNING).getFullYear();
  await button(page, String(now)).tap();
  await simulator.network.nextAnswer({ path: MONTHS, body: [{ mois: 1, chiffreAffaire: 7, nbreTotal: 1 }], times: 2 });
  await button(role(page, 'dialog'), String(now - 1)).tap();
  await expect(text(page, 'Total CA : 7 fcfa')).toBeVisible();
  await simulator.network.letGo();
  await (await late).finished();
  await page.waitForTimeout(500);
  await expect(text(page, 'Total CA : 7 fcfa')).toBeVisible();
  await expect(button(page, String(now - 1))).toBeVisible();
});

test('the figures are asked for again once the network is back', async ({ page, phone }) => {
  await open(page, /^Trajets \d/);
  await expect(text(page, /^Total CA : /)).toBeVisible();
  await phone.setOnline(false);
  await expect(text(page, 'Connexion internet non disponible...')).toBeVisible();
  const totals = watchRequests(page, '/');
  await phone.setOnline(true);
  await expect(text(page, /^Total CA : /)).toBeVisible();
  const asked = totals.map(request => new URL(request.url()).pathname.replace('/api', ''));
  const own = asked.filter(path => /^\/(vtc-|total-bonus|statistics-month)/.test(path));
  expect(own).toHaveLength(8);
});

test('points move while the score page is open', async ({ page, simulator }) => {
  await open(page, /Scores/);
  await expect(text(page, '750 point.s')).toBeVisible();
  const move = async () => {
    // At first the platform does not know yet how to reach the phone.
    await simulator.rewards.set({ points: 1500 });
    return text(page, '1500 point.s').isVisible();
  };
  await expect.poll(move).toBe(true);
});

test('the shop shows every prize once, as far as the driver goes', async ({ page, simulator }) => {
  const asked = watchRequests(page, '/recompense-point/liste');
  await simulator.network.nextAnswer({ path: '/recompense-point/liste', held: true });
  await open(page, /Scores/);
  await button(page, 'Lots à gagner').tap();
  const shop = screen(page, 'ShopPage');
  const prizes = button(shop, / points$/);
  await expect(role(shop, 'progressbar')).toBeVisible();
  await simulator.network.letGo();
  for (const count of [20, 40, 50]) {
    await expect(prizes).toHaveCount(count);
    await toTheEnd(page);
  }
  await page.waitForTimeout(500);
  await expect(prizes).toHaveCount(50);
  const pages = asked.map(request => new URL(request.url()).searchParams.get('page'));
  expect(pages).toEqual(['1', '2', '3', '4']);
});

test('after a failed page the shop begins anew', async ({ page, simulator }) => {
  await open(page, /Scores/);
  await button(page, 'Lots à gagner').tap();
  const prizes = button(screen(page, 'ShopPage'), / points$/);
  await expect(prizes).toHaveCount(20);
  await simulator.network.nextAnswer({ path: '/recompense-point/liste', status: 500 });
  await toTheEnd(page);
  await expect(text(page, 'Une erreur est survenue.')).toBeVisible();
  await expect(prizes).toHaveCount(0);
  await button(page, 'Réessayez').tap();
  await expect(prizes).toHaveCount(20);
  await toTheEnd(page);
  await expect(prizes).toHaveCount(40);
});

test('a prize is had once for its points', async ({ page, simulator }) => {
  const sent = watchRequests(page, '/echanger-point-lot');
  await open(page, /Scores/);
  await button(page, 'Lots à gagner').tap();
  const prize = (points: number) => button(screen(page, 'ShopPage'), new RegExp(`\\D${points} points$`)).first();
  await prize(900).tap();
  await expect(text(page, /contre 900 points/)).toBeVisible();
  await button(page, 'Valider').tap();
  await expect(text(page, 'Vous n’avez pas assez de points pour ce lot.')).toBeVisible();
  await button(page, 'Annuler').tap();

  await prize(300).tap();
  const box = (await button(page, 'Valider').boundingBox())!;
  await button(page, 'Valider').tap();
  await expect(text(page, 'Échange effectué avec succès !')).toBeVisible();
  for (let tap = 0; tap < 3; tap++) {
    await page.touchscreen.tap(box.x + box.width / 2, box.y + box.height / 2);
    await page.waitForTimeout(600);
  }
  await pass(page, 5);
  const history = screen(page, 'HistoriqueLots');
  await expect(role(history, 'heading', "Aujourd'hui")).toBeVisible();
  await expect(role(history, 'article').first()).toContainText('En attente');
  await simulator.rewards.settle({ state: 'RECEIVED' });
  await button(history, 'Actualiser').tap();
  await expect(role(history, 'article').first()).toContainText('Validé');
  await button(history, 'Retour').tap();
  await expect(text(screen(page, 'ScorePage'), '450 point.s')).toBeVisible();
  await expect(screen(page, 'ShopPage')).toHaveCount(0);
  expect(bodies(sent)).toHaveLength(2);
});

test('the goal of a day is its highest level, and the rides are those of today', async ({ page, simulator }) => {
  const level = (niveauObjectif: number, coursesMinimales: number, montantBonus: number) => ({
    niveauObjectif,
    coursesMinimales,
    montantBonus,
  });
  const day = (...objectifs: object[]) => ({ path: '/bonus-day', body: { type: 'ZEM', objectifs } });
  await simulator.network.nextAnswer(day(level(3, 40, 900), level(1, 10, 200), level(2, 20, 500)));
  await open(page, /Objectifs du jour/);
  await expect(role(page, 'listitem')).toHaveText(['200 F10 courses', '500 F20 courses', '900 F40 courses']);
  const summary = text(page, / \/ 40 courses$/);
  const rides = parseInt((await summary.textContent())!);
  expect(rides).toBeGreaterThan(0);
  await expect(text(page, '+ 900 F CFA')).toBeVisible();
  await expect(text(page, "Aujourd'hui")).toBeVisible();

  await simulator.network.nextAnswer(day(level(1, 7, 100)));
  await button(page, 'Précédent').tap();
  await button(page, /^mercredi/)
    .first()
    .tap();
  await expect(text(page, `${rides} / 7 courses`)).toBeVisible();
  await expect(text(page, /^\d{1,2}\/\d\d\/\d{4}$/)).toBeVisible();
});
