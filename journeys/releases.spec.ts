// The app on the phone: installed, started without a network, and replaced by a newer version.
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { cp, mkdtemp, readFile, readdir, rename, rm, stat } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page, Route } from '@playwright/test';
import { build } from 'vite';
import type { Release } from '../src/phone/app-files';
import { acceptRide, allowed, signIn } from './driver';
import { beneath, button, greeting, label, pressBack, role, text } from './find';
import { expect, test as base } from './fixtures';
import { pass } from './time';

const WELCOME = 'Bienvenue sur Kavindo';
const NEW_WELCOME = 'Heureux de vous revoir';

/** A server of the built app, on which a newer release can take the place of the older one. */
interface Releases {
  own: string;
  release(version: 'old' | 'new'): Promise<void>;
  /** Takes a subject's file away; the answer brings it back. */
  lose(name: string): Promise<() => Promise<void>>;
}

// Not for the whole worker: those that have one of their own come last, and start anew.
const test = base.extend<{ releases: Releases; folder: string }>({
  // oxlint-disable-next-line no-empty-pattern -- Playwright reads the fixtures that are needed out of this pattern.
  folder: async ({}, use) => {
    const folder = await mkdtemp(join(tmpdir(), 'releases-'));
    await cp('.cache/app', join(folder, 'old'), { recursive: true });
    await build({
      logLevel: 'warn',
      build: { outDir: join(folder, 'new'), emptyOutDir: true, chunkSizeWarningLimit: 10_000 },
      plugins: [{ name: 'new-text', enforce: 'pre', transform: code => code.replaceAll(WELCOME, NEW_WELCOME) }],
    });
    await use(folder);
    await rm(folder, { recursive: true });
  },
  releases: async ({ folder }, use) => {
    const dist = join(folder, 'dist');
    const release = async (version: string) => {
      await rm(dist, { recursive: true, force: true });
      await cp(join(folder, version), dist, { recursive: true });
    };
    const lose = async (name: string) => {
      const assets = join(dist, 'assets');
      const files = (await readdir(assets)).filter(file => file.startsWith(`${name}-`));
      await Promise.all(files.map(file => rename(join(assets, file), join(folder, file))));
      return async () => void (await Promise.all(files.map(file => rename(join(folder, file), join(assets, file)))));
    };
    await release('old');
    const env = { ...process.env, PORT: '0' };
    const server = fork('scripts/serve.mjs', [dist], { env, stdio: ['ignore', 'ignore', 'ignore', 'ipc'] });
    const [own] = (await once(server, 'message')) as [string];
    await use({ own, release, lose });
    server.kill();
  },
});
test.use({ ...allowed, serviceWorkers: 'allow' });
test.skip(Boolean(process.env.UNBUILT), 'Only the built app is kept on the phone.');

const reloads = (page: Page) => page.evaluate(() => performance.getEntriesByType('navigation')[0]!.toJSON().type);

/** Has the phone fetch all of the app now, and not when it has become quiet. */
async function keep(page: Page) {
  await page.evaluate(async () => (await navigator.serviceWorker.ready).active!.postMessage('keep files'));
  const last = ['/', '/map/style.json', '/map/poppins-500.woff2'];
  await expect
    .poll(() =>
      page.evaluate(async paths => {
        const kept = await Promise.all(paths.map(path => caches.match(path, { ignoreSearch: true })));
        return kept.every(Boolean);
      }, last),
    )
    .toBe(true);
}

test('a phone can install the app, which then starts without a network and opens its other screens', async ({
  page,
  context,
}) => {
  await page.goto('/');
  const phone = await context.newCDPSession(page);
  expect((await phone.send('Page.getAppManifest')).errors).toEqual([]);
  // Playwright's pages are private ones, which the browser does not install.
  const { installabilityErrors } = await phone.send('Page.getInstallabilityErrors');
  expect(installabilityErrors.filter(({ errorId }) => errorId !== 'in-incognito')).toEqual([]);
  await keep(page);
  await context.setOffline(true);
  await page.goto('/');
  await expect(text(page, WELCOME)).toBeVisible();
  await button(page, 'Connexion').tap();
  await expect(label(page, 'Mot de passe', { exact: true })).toBeVisible();
});

test('phones fetch the road ahead, and every other subject only once it is opened', async () => {
  const [file] = /assets\/release-[\w-]+\.js/.exec(await readFile('.cache/app/service-worker.js', 'utf8'))!;
  const [, list] = /RELEASE = (.*);/.exec(await readFile(`.cache/app/${file}`, 'utf8'))!;
  const { ahead } = JSON.parse(list!) as Release;
  const subjects = await readdir('src/features');
  const fetched = subjects.filter(subject => ahead.some(name => name.startsWith(`/assets/${subject}-`)));
  expect(fetched.toSorted()).toEqual(['history', 'home', 'offers', 'places', 'rides', 'shell']);
  const sizeOf = async (name: string) => {
    const file = `.cache/app${name.split('?', 1)[0]}`;
    return (await stat(`${file}.br`).catch(() => stat(file))).size;
  };
  const sizes = await Promise.all(ahead.map(sizeOf));
  // What is large and can wait belongs in the list of what is left out (tools/vite/service-worker.ts).
  expect(sizes.reduce((sum, size) => sum + size)).toBeLessThan(1_000_000);
});

test('the welcome page waits for no file of the home screen', async () => {
  const [, files] = /landing:\[(.*?)\]/.exec(await readFile('.cache/app/index.html', 'utf8'))!;
  const names = [...files!.matchAll(/assets\/([\w-]+)-.{8}\.js/g)].map(([, name]) => name);
  expect(names).toEqual(['landing', 'sign-in', 'driver']);
});

test.describe('on the first visit', () => {
  test.use({ serviceWorkers: 'block' });

  test('what a bad line does not bring, or a server in trouble, is asked for again', async ({ page }) => {
    /** Twice; it stays to the end, since the next request would now and then hang while it goes. */
    const miss = (file: string, answer: (route: Route) => Promise<void>) => {
      let left = 2;
      return page.route(file, route => (left-- > 0 ? answer(route) : route.continue()));
    };
    await miss('**/assets/landing-*.js', route => route.abort());
    const notice = { contentType: 'text/html', body: '<p>Maintenance</p>' };
    await miss('**/assets/accounts-*.js', route => route.fulfill(notice));
    await page.goto('/');
    await expect(text(page, WELCOME)).toBeVisible();
    await button(page, 'Inscription').tap();
    await expect(button(page, 'Suivant')).toBeVisible();
  });
});

test('the browser compiles the home screen beside the page', async () => {
  const [, files] = /home:\[(.*?)\]/.exec(await readFile('.cache/app/index.html', 'utf8'))!;
  const names = files!.match(/assets\/[\w-]+\.js/g)!;
  expect(names.length).toBeGreaterThan(0);
  // Anywhere but at the very top, it would be a comment like any other.
  for (const name of names)
    expect(await readFile(`.cache/app/${name}`, 'utf8')).toMatch(/^\/\/# allFunctionsCalledOnLoad\n/);
});

test('an invoice is drawn with what the phone keeps, whatever the newest release has', async ({ page, context }) => {
  await signIn(page);
  await keep(page);
  await context.route('**/assets/draw-*.js', route => route.fulfill({ status: 404 }));
  const sent = page.waitForRequest('**/send-bill-course');
  await button(page, 'Courses').tap();
  await role(role(page, 'article').filter({ hasText: 'Vokalo-Pickup' }).first(), 'button').tap();
  await sent;
});

test('a word changed in one screen changes no other file than its own, and its translation', async ({ folder }) => {
  const [old, now] = await Promise.all(['old', 'new'].map(version => readdir(join(folder, version, 'assets'))));
  const changed = now!.filter(file => !old!.includes(file) && !/\.(br|gz)$/.test(file));
  expect(changed.map(file => file.split('-')[0])).toEqual(['english', 'landing', 'release']);
});

test('a new release is fetched during one start, and taken at the next', async ({ context, releases }) => {
  const start = async () => {
    const page = await context.newPage();
    await page.goto(releases.own);
    return page;
  };
  const first = await start();
  await expect(text(first, WELCOME)).toBeVisible();
  await keep(first);
  await first.close();

  await releases.release('new');
  const second = await start();
  await expect(beneath(second)).toContainText(WELCOME);
  await second.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready;
    while (!registration.waiting) await new Promise(done => setTimeout(done, 100));
  });
  await expect(beneath(second)).toContainText(WELCOME);
  expect(await reloads(second)).toBe('navigate');
  await second.close();

  // All of it is here.
  await context.setOffline(true);
  const third = await start();
  await expect(text(third, NEW_WELCOME)).toBeVisible();
  // Nothing of the old one stays on the phone.
  const kept = () => third.evaluate(async () => (await (await caches.open('app')).keys()).map(({ url }) => url));
  await expect.poll(async () => (await kept()).filter(url => /landing-.*\.js/.test(url)).length).toBe(1);
});

test('a driver who is free hears of a new release, and has it by one tap', async ({ page, releases }) => {
  await page.goto(releases.own);
  await expect(text(page, WELCOME)).toBeVisible();
  await keep(page);
  await page.evaluate(async () => {
    const request = indexedDB.open('phone');
    await new Promise(done => (request.onsuccess = done));
    const change = request.result.transaction('preferences', 'readwrite');
    change.objectStore('preferences').put('{"id":7,"firstname":"Koffi","tokenSalt":"secret"}', 'user');
    await new Promise(done => (change.oncomplete = done));
  });
  await page.reload();
  await greeting(page).waitFor();
  const app = page.locator('html');
  const old = (await app.getAttribute('data-release'))!;

  await releases.release('new');
  await page.evaluate(async () => void (await (await navigator.serviceWorker.ready).update()));
  await button(page, 'Mettre à jour').tap();
  await expect(app).not.toHaveAttribute('data-release', old);
  await expect(greeting(page)).toBeVisible();
});

for (const serviceWorkers of ['allow', 'block'] as const) {
  test.describe(`with service workers: ${serviceWorkers}`, () => {
    test.use({ serviceWorkers });

    test('an app left open over a new release starts anew when it misses a screen', async ({ page, releases }) => {
      await page.goto(releases.own);
      await expect(text(page, WELCOME)).toBeVisible();
      if (serviceWorkers === 'allow') await page.waitForFunction(() => navigator.serviceWorker.controller);
      await releases.release('new');
      const bringBack = await releases.lose('accounts');
      await button(page, 'Inscription').tap();
      await expect(text(page, NEW_WELCOME)).toBeVisible();
      // What the new release itself does not have is no reason to start again.
      await button(page, 'Inscription').tap();
      await expect(text(page, "Cet écran n'a pas pu être chargé.")).toBeVisible();
      // It comes by itself: nobody need be there to ask again.
      await bringBack();
      await expect(button(page, 'Suivant')).toBeVisible();
    });
  });
}

test.describe('during a ride', () => {
  test.use({ serviceWorkers: 'block' });

  test('a new release waits until the driver has seen the price and gone home', async ({ page, simulator }) => {
    await signIn(page, '/');
    await greeting(page).waitFor();
    await simulator.rides.request();
    await acceptRide(page);
    await button(page, 'Je suis là').tap();
    await button(page, 'Démarrer').tap();
    await button(page, 'Confirmer').tap();
    await expect(button(page, 'Terminer')).toBeVisible();

    // The server has another release, without the file of the histories.
    const newer = '<html data-release="newer"></html>';
    await page.route('/', (route, request) =>
      request.isNavigationRequest() ? route.continue() : route.fulfill({ contentType: 'text/html', body: newer }),
    );
    await page.route('**/history-*.js', route => route.fulfill({ status: 404 }));
    await page.evaluate(() => Object.assign(window, { isFirst: true }));
    await pressBack(page);
    await button(page, 'Menu').tap();
    await button(page, 'Historique').tap();
    await button(page, 'Courses').tap();
    await expect(text(page, /^Cet écran s'ouvrira avec la nouvelle version/)).toBeVisible();
    await button(page, 'Retour').tap();
    await pressBack(page);

    const invoice = page.waitForRequest('**/send-bill*');
    await button(page, 'Terminer').tap();
    await button(page, 'Oui').tap();
    await invoice;
    await expect(text(page, /\d FCFA/).first()).toBeVisible();
    // Longer than it waits at home.
    await pass(page, 10);
    await page.waitForTimeout(500);
    expect(await page.evaluate(() => 'isFirst' in window)).toBe(true);
    await button(page, 'Retour').tap();
    await greeting(page).waitFor();
    await pass(page, 4);
    await page.waitForFunction(() => !('isFirst' in window));
    await expect(greeting(page)).toBeVisible();
  });
});
