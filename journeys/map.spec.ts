// The ride's map under its sheet: everything in sight, moved by a finger, lent to another screen and back.
import type { Page } from '@playwright/test';
import { button, role, settled, text } from './find';
import { expect, test } from './fixtures';
import { pass } from './time';

test.use({ streets: true });

const open = async (page: Page, name: string) => {
  await page.goto('/development');
  await button(page, name).tap();
  await page.locator('[data-map=loaded]').waitFor();
  await settled(page);
};
const label = (page: Page, title: 'Départ' | 'Arrivée') =>
  page.locator('[data-depart]', { has: text(page, title, { exact: true }) }).first();
const boxOf = async (page: Page, title: 'Départ' | 'Arrivée') => (await label(page, title).boundingBox())!;

/** Draws a finger over the screen and lets go once it rests. */
async function drag(page: Page, x: number, from: number, to: number) {
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x, y }] });
  await touch('touchStart', from);
  for (let step = 1; step <= 10; step++) await touch('touchMove', from + ((to - from) * step) / 10);
  await page.waitForTimeout(200);
  await touch('touchEnd');
}

test('a ride shows both its ends between the top of the map and the sheet', async ({ page }) => {
  await open(page, 'RideMap');
  const [depart, arrivee] = [await boxOf(page, 'Départ'), await boxOf(page, 'Arrivée')];
  const map = (await page.locator('[data-map]').boundingBox())!;
  const sheet = (await text(page, 'Toute la course').boundingBox())!;
  for (const { x, width } of [depart, arrivee]) {
    expect(x).toBeGreaterThanOrEqual(0);
    expect(x + width).toBeLessThanOrEqual(map.width);
  }
  expect(depart.y).toBeGreaterThanOrEqual(map.y);
  expect(arrivee.y).toBeGreaterThan(depart.y + depart.height);
  expect(arrivee.y + arrivee.height).toBeLessThan(sheet.y);
});

test('a finger drags the sheet to any height, and the map beside it', async ({ page }) => {
  await open(page, 'RideMap');
  const height = page.locator('output');
  const before = await boxOf(page, 'Départ');
  await drag(page, 200, 600, 500);
  const risen = Number(await height.textContent());
  expect(risen).toBeGreaterThan(0.6);
  expect(risen).toBeLessThan(0.7);
  await expect.poll(() => boxOf(page, 'Départ')).toEqual(before);
  // Far up, the same finger scrolls on in the content, and the last lines come out from under the footer.
  await drag(page, 200, 700, 100);
  await drag(page, 200, 700, 100);
  await expect(height).toHaveText('0.90');
  const last = (await text(page, 'Ligne 12').boundingBox())!;
  expect(last.y + last.height).toBeLessThanOrEqual((await text(page, 'Terminer').boundingBox())!.y);

  await drag(page, 200, 300, 1200);
  await expect(height).toHaveText('0.53');
  await drag(page, 60, 200, 260);
  expect((await boxOf(page, 'Départ')).y).toBeGreaterThan(before.y + 30);
});

test('a piece of the map that a gap in the network has kept comes later', async ({ page }) => {
  let asked = 0;
  await page.route(/\/map\/lanes/, route => (asked++ ? route.continue() : route.abort()));
  await open(page, 'RideMap');
  const shown = page.waitForResponse(/\/map\/lanes/);
  await expect
    .poll(async () => {
      await pass(page, 6);
      return asked;
    })
    .toBe(2);
  expect((await shown).ok()).toBe(true);
});

test('a tap tells its place, but for one on something that stands there', async ({ page }) => {
  await open(page, 'RideMap');
  const flag = role(page, 'img', 'Ici');
  const foot = async () => {
    const { x, y, height } = (await flag.boundingBox())!;
    return [Math.round(x), Math.round(y + height)];
  };
  await page.touchscreen.tap(40, 300);
  await expect.poll(foot).toEqual([40, 300]);
  // Two taps at once would bring the map nearer.
  await page.waitForTimeout(600);
  await page.touchscreen.tap(50, 290);
  await page.waitForTimeout(250);
  await expect.poll(() => foot()).toEqual([40, 300]);
});

test('a covered screen gives its map to the one in front, and has it back as it was', async ({ page }) => {
  await open(page, 'RideMap');
  await drag(page, 60, 200, 260);
  await page.waitForTimeout(500);
  const before = await boxOf(page, 'Départ');
  await text(page, 'Autre carte').tap();
  const [below, above] = [page.locator('[data-screen]').nth(1), page.locator('[data-screen]').nth(2)];
  await expect(above.locator('[data-map=loaded]')).toBeVisible();
  await expect(below.locator('[data-map], .maplibregl-canvas')).toHaveCount(0);
  await button(above, 'Retour').tap();
  await expect(below.locator('[data-map=loaded] .maplibregl-canvas')).toBeVisible();
  await expect.poll(() => boxOf(page, 'Départ')).toEqual(before);
});

test('a map whose graphics the phone has taken for others is whole again, on the next screen, too', async ({
  page,
}) => {
  const lanes = () => page.waitForResponse(/\/map\/lanes/);
  const first = lanes();
  await open(page, 'RideMap');
  await first;
  const graphics = await page
    .locator('.maplibregl-canvas')
    .evaluateHandle(canvas => (canvas as HTMLCanvasElement).getContext('webgl2')!.getExtension('WEBGL_lose_context')!);
  const lose = () => graphics.evaluate(graphics => graphics.loseContext());
  // As on a dead line.
  await page.route(/\/map\/style/, route => route.abort());
  await lose();
  await page.waitForTimeout(100);
  const again = lanes();
  await graphics.evaluate(graphics => graphics.restoreContext());
  await again;
  await lose();
  await text(page, 'Autre carte').tap();
  await expect(page.locator('[data-screen]').nth(2).locator('[data-map=loaded]')).toBeVisible();
});
