// How the app opens: for somebody new, for a driver who has used it before, and from a notification.
import type { Page } from '@playwright/test';
import { allowed, signIn } from './driver';
import { button, greeting, pressBack, role, screens, text } from './find';
import { expect, test } from './fixtures';
import { pass } from './time';

test.use({ ...allowed, serviceWorkers: 'allow' });

const home = (page: Page) => text(page, /^(Bonjour|HomePage)/);

test.describe('with the logo for its two seconds', () => {
  test.use({ logoTime: 2000 });

  test('a first start shows the logo without a gap, then the landing page, and asks the back end for nothing', async ({
    page,
  }) => {
    const asked: string[] = [];
    page.on('request', request => /\/api\/|Firestore/.test(request.url()) && asked.push(request.url()));
    await page.addInitScript(() => {
      const seen: string[] = [];
      const look = () => {
        // The landing page has a logo of its own.
        if (/LandingPage|Inscription/.test(document.body?.innerText)) return;
        const logos = [...document.querySelectorAll('svg[aria-label=Kavindo]')].map(logo => {
          const { x, y, width, height } = logo.getBoundingClientRect();
          const isSeen = logo.contains(document.elementFromPoint(x + width / 2, y + height / 2));
          return [x, y, width, isSeen ? 'seen' : 'covered'].join(' ');
        });
        const now = logos.join(' and ');
        // Once the first one is there.
        if ((now || seen.length > 0) && now !== seen.at(-1)) seen.push(now);
        document.documentElement.dataset.logos = JSON.stringify(seen);
        requestAnimationFrame(look);
      };
      requestAnimationFrame(look);
    });
    await page.goto('/');
    await expect(page.locator('#splash')).toHaveCount(0);
    await pass(page, 2);
    await expect(text(page, /^(LandingPage|Inscription)$/)).toBeVisible();
    expect(JSON.parse((await page.locator('html').getAttribute('data-logos'))!)).toHaveLength(1);
    expect(asked).toEqual([]);
  });
});

test('a browser that never tells when it is idle opens the app, too', async ({ page }) => {
  await page.addInitScript(() => Reflect.deleteProperty(globalThis, 'requestIdleCallback'));
  await page.goto('/');
  await expect(button(page, 'Inscription')).toBeVisible();
});

test('a browser too old for the app says so beside the logo', async ({ page }) => {
  await page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'toSorted'));
  await page.goto('/');
  await expect(text(page, /navigateur est trop ancien/)).toBeVisible();
});

test('what works in the background comes on a bad line too', async ({ page }) => {
  const file = /\/(src|assets)\/background/;
  await page.route(file, route => route.abort(), { times: 1 });
  const refused = page.waitForEvent('requestfailed', request => file.test(request.url()));
  await page.goto('/');
  await refused;
  const comes = async () => {
    await pass(page, 5);
    return page.workers().some(worker => file.test(worker.url()));
  };
  await expect.poll(comes).toBe(true);
});

test('a driver who has signed in before comes home, and every request carries their token', async ({ page }) => {
  await signIn(page);
  const tokens: (string | undefined)[] = [];
  page.on('request', request => {
    if (request.url().includes('/api/')) tokens.push(request.headers().authorization);
  });
  await page.goto('/');
  await expect(home(page)).toBeVisible();
  expect(tokens.length).toBeGreaterThan(0);
  expect(new Set(tokens).size).toBe(1);
  expect(tokens[0]).toMatch(/^Bearer .+/);
});

test('a route opens above the home shell, and a sign-out in another window leads to the login page', async ({
  page,
  context,
}) => {
  await signIn(page, '/wallet');
  await expect.poll(() => screens(page)).toEqual(['DividerRoute', 'Wallet']);
  await page.touchscreen.tap(200, 400);
  await pressBack(page);
  await expect(home(page)).toBeVisible();

  const other = await context.newPage();
  await other.goto('/development');
  await button(other, 'Déconnexion').tap();
  await expect.poll(() => screens(page)).toEqual(['LoginPage']);
});

test('a screen that cannot be drawn says so, and leads back home', async ({ page }) => {
  await signIn(page);
  await page.evaluate(() => {
    const dates = Intl.DateTimeFormat.prototype;
    const { get } = Object.getOwnPropertyDescriptor(dates, 'format')!;
    const { dataset } = document.documentElement;
    dataset.broken = 'true';
    Object.defineProperty(dates, 'format', {
      get() {
        if (dataset.broken) throw new Error('No dates today');
        return get!.call(this);
      },
    });
  });
  await button(page, 'Courses').tap();
  await expect(role(page, 'alert')).toContainText('Une erreur est survenue.');
  await page.evaluate(() => delete document.documentElement.dataset.broken);
  await button(page, "Retour à l'accueil").tap();
  await expect(greeting(page)).toBeVisible();
});
