// What only a real browser shows of the phone's abilities.
import type { Page } from '@playwright/test';
import type { Tap } from '../src/phone/service-worker';
import { signIn } from './driver';
import { expect, test } from './fixtures';
import { load } from './modules';
import { notices, touchNotice } from './notices';

/** An empty page in place of the app, with one of the phone's modules. */
async function open<M extends Parameters<typeof load>[1]>(page: Page, module: M) {
  await page.route('**/empty.html', route => route.fulfill({ contentType: 'text/html', body: '<p>Phone</p>' }));
  await page.goto('/empty.html');
  return load(page, module);
}

const start = async (page: Page) =>
  (await load(page, 'phone/service-worker')).evaluate(({ serviceWorker }) => serviceWorker.start().then(() => {}));

test.use({ serviceWorkers: 'allow' });

test('a page and a worker change the same preference and lose nothing', async ({ page }) => {
  const module = await open(page, 'phone/store');
  const count = await module.evaluate(async ({ preferences }) => {
    const raise = `
      import { preferences } from '${location.origin}/simulator/src/phone/store.ts';
      for (let i = 0; i < 200; i++) await preferences.update('count', (old = 0) => old + 1);
      postMessage('done');`;
    const worker = new Worker(URL.createObjectURL(new Blob([raise], { type: 'text/javascript' })), { type: 'module' });
    const done = new Promise(resolve => (worker.onmessage = resolve));
    for (let i = 0; i < 200; i++) await preferences.update<number>('count', (old = 0) => old + 1);
    await done;
    return preferences.get('count');
  });
  expect(count).toBe(400);
});

test('a secret sealed by one page opens in another, after a reload too', async ({ page, context }) => {
  const module = await open(page, 'phone/store');
  await module.evaluate(({ secureStore }) => secureStore.set('pwd_driver', 'Été-123'));
  const other = await open(await context.newPage(), 'phone/store');
  expect(await other.evaluate(({ secureStore }) => secureStore.get('pwd_driver'))).toBe('Été-123');
  await page.reload();
  expect(await (await load(page, 'phone/store')).evaluate(({ secureStore }) => secureStore.get('pwd_driver'))).toBe(
    'Été-123',
  );
});

test('the back key is the app’s own until the app lets go', async ({ page }) => {
  const module = await open(page, 'phone/back-key');
  await module.evaluate(({ backKey }) => {
    const state = { presses: 0, refuses: true };
    Object.assign(window, { state });
    backKey.start(() => {
      state.presses++;
      return state.refuses;
    });
  });
  const presses = () => page.evaluate(() => (window as unknown as { state: { presses: number } }).state.presses);
  const press = () => page.evaluate(() => history.back());
  await page.locator('p').tap();
  for (let i = 1; i <= 5; i++) {
    await press();
    await expect.poll(presses).toBe(i);
  }
  await page.evaluate(() => ((window as unknown as { state: { refuses: boolean } }).state.refuses = false));
  await press();
  await expect.poll(presses).toBe(6);
  // The driver goes on instead of leaving: the next press is asked about again.
  await page.locator('p').tap();
  await press();
  await expect.poll(presses).toBe(7);
  await page.waitForFunction(() => history.state.place === 0);
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});

test('an impatient driver does not fall out of an app that is too busy to answer', async ({ page }) => {
  const module = await open(page, 'phone/back-key');
  await module.evaluate(({ backKey }) => backKey.start(() => document.body.append(' heard') === undefined));
  await page.locator('p').tap();
  const phone = await page.context().newCDPSession(page);
  const { entries, currentIndex } = await phone.send('Page.getNavigationHistory');
  const busy = page.evaluate(() => {
    const end = performance.now() + 500;
    while (performance.now() < end);
  });
  // The browser counts the presses; the app hears of the last one.
  await phone.send('Page.navigateToHistoryEntry', { entryId: entries[currentIndex - 3]!.id });
  await busy;
  await expect(page.locator('body')).toContainText('heard');
  await page.waitForFunction(() => !navigation.canGoForward);
  await page.evaluate(() => history.back());
  await expect(page.locator('body')).toContainText('heard heard');
});

test('each watch learns where the phone stands, and of every move', async ({ page, context }) => {
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 6.37, longitude: 2.43 });
  const module = await open(page, 'phone/position');
  await module.evaluate(({ position }) => {
    const watch = (name: string) => position.watch(fix => document.body.append(` ${name} ${fix.latitude}`));
    document.body.textContent = '';
    watch('first');
    setTimeout(watch, 500, 'second');
  });
  await expect(page.locator('body')).toHaveText('first 6.37 second 6.37');
  expect(await module.evaluate(({ position }) => position.current())).toMatchObject({ latitude: 6.37, heading: 0 });
  await context.setGeolocation({ latitude: 6.38, longitude: 2.43 });
  await expect(page.locator('body')).toHaveText('first 6.37 second 6.37 first 6.38 second 6.38');
});

test('a browser that tells of no permissions finds the phone all the same', async ({ page, context }) => {
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 6.37, longitude: 2.43 });
  const module = await open(page, 'phone/position');
  const latitude = await module.evaluate(async ({ position }) => {
    Reflect.deleteProperty(Navigator.prototype, 'permissions');
    position.watch(() => {});
    return (await position.current()).latitude;
  });
  expect(latitude).toBe(6.37);
});

test('a phone whose location was off tells its position once it is on, though it says nothing of that', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 6.37, longitude: 2.43 });
  const module = await open(page, 'phone/position');
  await module.evaluate(({ position }) => {
    document.body.textContent = '';
    navigator.geolocation.watchPosition = (_, fail) => {
      delete (navigator.geolocation as Partial<Geolocation>).watchPosition;
      fail?.({ code: 1, PERMISSION_DENIED: 1 } as GeolocationPositionError);
      return 0;
    };
    position.watch(fix => document.body.append(`on ${fix.latitude}`), { onDenied: () => document.body.append('off ') });
  });
  await expect(page.locator('body')).toHaveText('off on 6.37');
});

test('the small window above other apps does without its picture while that does not come', async ({ page }) => {
  let isMissing = true;
  await page.route('**/icon-192.png', route => (isMissing ? route.abort() : route.continue()));
  const module = await open(page, 'phone/overlay-window');
  const show = (line: string) =>
    module.evaluate(({ overlayWindow }, line) => overlayWindow.show('Attente payante', line), line);
  const failed = page.waitForEvent('requestfailed');
  await show('00 : 00 : 01');
  await failed;
  await show('00 : 00 : 02');
  await module.evaluate(({ overlayWindow }) => overlayWindow.hide());
  isMissing = false;
  const came = page.waitForEvent('requestfinished');
  await show('00 : 00 : 03');
  await came;
});

test('a push to a hidden app becomes a notification that leads back to it', async ({
  page,
  context,
  simulator,
  phone,
}) => {
  await context.grantPermissions(['notifications']);
  await signIn(page);
  await start(page);
  const module = await load(page, 'phone/notifications');
  const tap = module.evaluate(({ notifications }) => new Promise<Tap>(resolve => notifications.onTap(resolve)));
  await phone.setVisible(false);

  const message = {
    notification: { title: 'Nouvelle course', body: 'Akpakpa' },
    data: { type_alert: 'x', data: '{}' },
  };
  await expect.poll(() => simulator.network.push(message)).toBe(1);
  await expect.poll(() => notices(context)).toMatchObject([{ title: 'Nouvelle course', actions: [] }]);
  await touchNotice(context);
  expect(await tap).toEqual({ route: '/', action: '', data: message });
  await expect.poll(() => notices(context)).toEqual([]);
});

test('a notification offers its actions and gives way to a newer one', async ({ page, context }) => {
  await context.grantPermissions(['notifications']);
  const module = await open(page, 'phone/notifications');
  await module.evaluate(async ({ notifications }) => {
    notifications.onTap(tap => (document.body.textContent = JSON.stringify(tap)));
    const actions = [{ action: 'open_app', title: 'OUVRIR' }];
    await notifications.show({ title: 'Course', body: '1', tag: 'ride', actions });
    await notifications.show({ title: 'Course encore', body: '2', tag: 'ride', actions, route: '/ride' });
  });
  await expect.poll(() => notices(context)).toMatchObject([{ title: 'Course encore', actions: ['OUVRIR'] }]);
  await touchNotice(context, 'open_app');
  await expect(page.locator('body')).toHaveText('{"route":"/ride","action":"open_app"}');
});
