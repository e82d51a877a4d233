// The picture guides: from the help button through the pictures, which time, taps and a held finger move, to the ×.
import type { Page } from '@playwright/test';
import { allowed } from './driver';
import { button, pressBack, role, screens } from './find';
import { expect, test } from './fixtures';
import { press, swipe } from './touch';

test.use({ ...allowed, serviceWorkers: 'allow' });

/** The picture in sight, once it has come. */
const picture = (page: Page) =>
  page.evaluate(() => {
    const { width, height } = document.body.getBoundingClientRect();
    const seen = [...document.querySelectorAll('img')].filter(image => {
      const box = image.getBoundingClientRect();
      return (
        box.left < width / 2 &&
        box.right > width / 2 &&
        box.top < height &&
        image.checkVisibility({ visibilityProperty: true })
      );
    });
    return seen.map(({ src, naturalWidth }) => naturalWidth > 0 && src.split('/').at(-1));
  });
/** The time of the picture in ms; given one, it jumps there. */
const time = (page: Page, to?: number) =>
  page.evaluate(to => {
    const [filling] = document.getAnimations().filter(({ effect }) => effect!.getTiming().duration === 5000);
    if (to !== undefined) filling!.currentTime = to;
    return filling!.currentTime as number;
  }, to);

test('the help with signing up plays its pictures until the × closes it', async ({ page }) => {
  const fetched: string[] = [];
  page.on('request', request => request.url().endsWith('.webp') && fetched.push(request.url()));
  await page.goto('/signup');
  await button(page, 'Aide').tap();
  await expect.poll(() => picture(page)).toEqual(['RegisterHow-1.webp']);
  // Each picture comes over the network shortly before it is seen.
  expect(fetched.length).toBeLessThanOrEqual(2);

  await time(page, 4900);
  await expect.poll(() => picture(page)).toEqual(['RegisterHow-2.webp']);
  await page.touchscreen.tap(350, 400);
  await expect.poll(() => picture(page)).toEqual(['RegisterHow-3.webp']);
  await page.touchscreen.tap(60, 400);
  await expect.poll(() => picture(page)).toEqual(['RegisterHow-2.webp']);

  const finger = await page.context().newCDPSession(page);
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 350, y: 400 }] });
  await page.waitForTimeout(100);
  const held = await time(page);
  await page.waitForTimeout(600);
  expect(await time(page)).toBe(held);
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await expect.poll(() => time(page)).toBeGreaterThan(held);
  await expect.poll(() => picture(page)).toEqual(['RegisterHow-2.webp']);

  await swipe(role(page, 'tabpanel'), { x: -200 });
  await expect.poll(() => picture(page)).toEqual(['RegisterHow-1.webp']);

  await role(page, 'tab', 'Configurations').tap();
  await expect.poll(() => picture(page)).toEqual(['ConfigsHow-1.webp']);
  await pressBack(page);
  await page.waitForTimeout(300);
  expect(await screens(page)).toContain('SignConfigHow');
  await button(page, 'Fermer').tap();
  await expect.poll(() => screens(page)).not.toContain('SignConfigHow');
});

test('a picture that the network did not bring is asked for again', async ({ page, context }) => {
  await page.goto('/about');
  await button(page, 'Comment ça marche ?').tap();
  await context.route('**/guides/*', route => route.abort());
  await button(page, 'Comment accepter une course').tap();
  const retry = button(page, 'Réessayez');
  await expect(retry).toBeVisible();
  await context.unroute('**/guides/*');
  await retry.tap();
  await expect.poll(() => picture(page)).toEqual(['AcceptHow-1.webp']);
  await expect.poll(() => time(page)).toBeGreaterThan(0);
});

test("the × stays in view beside the browser's own bars", async ({ page }) => {
  await page.goto('/about');
  await button(page, 'Comment ça marche ?').tap();
  await button(page, 'Comment accepter une course').tap();
  await page.evaluate(() => (document.documentElement.style.height = '90%'));
  await expect(button(page, 'Fermer')).toBeInViewport({ ratio: 1 });
  await press(button(page, 'Fermer'));
  await expect.poll(() => screens(page)).not.toContain('GuidePage');
});

test('a picture that was seen once needs no network any more', async ({ page, context }) => {
  const see = async () => {
    await page.goto('/about');
    await button(page, 'Comment ça marche ?').tap();
    await button(page, 'Comment accepter une course').tap();
    await expect.poll(() => picture(page)).toEqual(['AcceptHow-1.webp']);
  };
  await see();
  // From its second start on the phone keeps what it fetches.
  await page.evaluate(async () => void (await navigator.serviceWorker.ready));
  await see();
  await context.setOffline(true);
  await see();
});
