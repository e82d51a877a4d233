// The home shell: what it shows, what it asks of the driver, its menu, and how the driver leaves.
import type { Page } from '@playwright/test';
import { allowed, fillSignIn, signIn, signInAs } from './driver';
import { button, greeting, label, pressBack, role, screen, screens, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { kept, load } from './modules';
import { pass } from './time';
import { swipe } from './touch';

test.use({ ...allowed, serviceWorkers: 'allow' });

/** The shell as the development page opens it: at once. */
async function openShell(page: Page) {
  await page.goto('/development');
  await button(page, 'HomePage').tap();
}
/** Who is signed in here: until the app has asked for something, the simulator does not know. */
async function me(page: Page) {
  const { id, tokenSalt }: { id: number; tokenSalt: string } = JSON.parse((await kept(page, 'user')) as string);
  return { driver: id, token: tokenSalt };
}

test.describe('the body', () => {
  const ride = { id: 5, statut: 'ACCEPTEE', lieuDepart: 'Étoile Rouge', departLat: 6.37, departLng: 2.41 };
  const passager = { id: 2, firstname: 'Ayaba' };
  for (const [name, answer, body] of [
    ['no ride', {}, 'HomeWithoutCourse'],
    ['a ride with a passenger', { body: { ...ride, passager } }, 'DetailsCourses'],
    ['a ride without one', { body: ride }, 'ClickCollect'],
    ['a ride without an id', { body: { ...ride, id: null, passager } }, 'HomeWithoutCourse'],
    ['a failure', { status: 500 }, 'HomeWithoutCourse'],
  ] as const) {
    test(`of ${name} is ${body}`, async ({ page, simulator }) => {
      await signIn(page, '/simulator/log');
      await simulator.network.answer({ path: '/conducteur/course-encours', status: 200, ...answer });
      await openShell(page);
      await expect(page.locator(`[data-body=${body}]`)).toBeVisible();
      await expect(greeting(page)).toContainText('Koffi');
    });
  }

  test('is the ride once the back end can be reached', async ({ page }) => {
    await signIn(page);
    await page.route('**/course-encours?*', route => route.fulfill({ json: { ...ride, passager } }));
    await page.route('**/course-encours?*', route => route.fulfill({ status: 502 }), { times: 1 });
    await page.route('**/course-encours?*', route => route.abort(), { times: 1 });
    await openShell(page);
    await expect(page.locator('[data-body=HomeWithoutCourse]')).toBeVisible();
    const asksAgain = async () => {
      await pass(page, 5);
      return page.locator('[data-body=DetailsCourses]').isVisible();
    };
    await expect.poll(asksAgain).toBe(true);
  });

  test('comes back after a lost connection, without a new question', async ({ page, phone, simulator }) => {
    await signIn(page, '/simulator/log');
    await openShell(page);
    const body = page.locator('[data-body]');
    await expect(body).toBeVisible();
    await button(page, 'Menu').tap();
    await phone.setOnline(false);
    await expect(text(page, 'Connexion internet non disponible...')).toBeVisible();
    await expect(body).toBeHidden();
    await expect(greeting(page)).toBeHidden();
    await expect(menu(page)).toBeHidden();
    await phone.setOnline(true);
    await expect(body).toBeVisible();
    const asked = (await simulator.network.log()).filter(({ path }) => path.endsWith('/course-encours'));
    expect(asked).toHaveLength(1);
  });
});

test('what a driver leaves open for long comes to rest, or the phone draws it all day', async ({ page, phone }) => {
  const restless = () =>
    page.evaluate(
      () => document.getAnimations().filter(one => one.effect!.getComputedTiming().endTime === Infinity).length,
    );
  await signIn(page);
  await button(page, 'PickupDetails').tap();
  await expect(text(page, 'Coût client')).toBeVisible();
  expect(await restless()).toBe(0);
  await openShell(page);
  await expect(greeting(page)).toBeVisible();
  await phone.setOnline(false);
  await expect(text(page, 'Connexion internet non disponible...')).toBeVisible();
  expect(await restless()).toBe(0);
});

test('a refused token leads to one login page, with nothing behind it', async ({ page, simulator }) => {
  await signIn(page);
  await simulator.accounts.revokeTokens({ driver: (await me(page)).driver, status: 498 });
  await openShell(page);
  await expect.poll(() => screens(page)).toEqual(['LoginPage']);
  await fillSignIn(page, '0161000001');
  await expect(greeting(page)).toContainText('Koffi');
  // No late answer to the old token throws the driver out.
  await pass(page, 10);
  await page.waitForTimeout(500);
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
});

test('an incomplete account is completed one screen at a time, and again what was not saved', async ({
  page,
  simulator,
  address,
}) => {
  await signInAs(page, '0161000002');
  const save = async (method: string, path: string, body: object) => {
    const reply = await fetch(`${address}api${path}`, {
      method,
      headers: { Authorization: `Bearer ${(await me(page)).token}`, 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    });
    expect(reply.status).toBe(200);
    // The platform's push makes the app read the account again.
    const read = page.waitForResponse('**/me/zuri');
    const push = () => simulator.network.push({ data: { type_alert: 'information', data: '{}' } });
    await expect.poll(push).toBe(1);
    await read;
  };

  await expect.poll(() => screens(page)).toEqual(['HomePage', 'PreferencesUpdaterPage']);
  await role(page, 'heading', 'Vous êtes :').waitFor();
  await pressBack(page);
  expect(await screens(page)).toEqual(['HomePage', 'PreferencesUpdaterPage']);
  const answers = 'enjoyMusicInCar discussInCar smokeInCar eatInCar acceptPeopleDisabilities tolerateStops'.split(' ');
  await save('PUT', '/preferences', {
    userType: 'CONDUCTEUR',
    genre: 'F',
    ...Object.fromEntries(answers.map(name => [name, 'DEPEND'])),
  });
  // It closes once the app has taken in what it has read.
  await expect.poll(() => pressBack(page).then(() => screens(page))).toEqual(['HomePage', 'ForceUpdateProfilIdentity']);
});

test.describe('the wallet reminder', () => {
  const reminder = (page: Page) => role(page, 'dialog', 'Portefeuille');
  const checked = (page: Page) => page.waitForResponse('**/wallet-new');

  test('can be put off, and then stays away', async ({ page, simulator }) => {
    await signIn(page);
    await simulator.wallet.set({ driver: (await me(page)).driver, balance: 499 });
    await openShell(page);
    await expect(reminder(page)).toContainText('499 fcfa');
    await pressBack(page);
    await expect(reminder(page)).toBeVisible();
    await button(page, 'Plus tard').tap();
    await expect(reminder(page)).toBeHidden();
    await expect.poll(() => screens(page)).toEqual(['HomePage']);
    const wallet = checked(page);
    await openShell(page);
    await wallet;
    await page.waitForTimeout(300);
    await expect(reminder(page)).toBeHidden();
  });

  test('of a debt leaves only the way to the wallet, or a tap beside it', async ({ page, simulator }) => {
    await signIn(page);
    await simulator.wallet.set({ driver: (await me(page)).driver, balance: -1 });
    await openShell(page);
    await expect(reminder(page)).toContainText('-1 fcfa');
    await expect(button(page, 'Plus tard')).toHaveCount(0);
    await page.touchscreen.tap(200, 100);
    await expect(reminder(page)).toBeHidden();

    await openShell(page);
    await button(page, 'Créditer').tap();
    await expect.poll(() => screens(page)).toEqual(['DevelopmentPage', 'HomePage', 'Wallet']);
    await pressBack(page);
    await expect(greeting(page)).toBeVisible();
    await expect(reminder(page)).toBeHidden();
  });

  test('spares a driver with a subscription', async ({ page, simulator }) => {
    await signIn(page);
    await simulator.wallet.set({ driver: (await me(page)).driver, balance: 0 });
    await simulator.accounts.set({ driver: (await me(page)).driver, subscribed: true });
    const subscription = page.waitForResponse('**/have-abonnement-valide');
    await openShell(page);
    await subscription;
    await page.waitForTimeout(500);
    await expect(reminder(page)).toBeHidden();
  });
});

test('a new member is asked for a referral code until one is right, or they go on without', async ({ page }) => {
  await signIn(page);
  await kept(page, 'code_parrainage_ui', true);
  await openShell(page);
  const prompt = role(page, 'dialog', 'Code parrainage');
  await role(prompt, 'textbox').fill('Kɔjó & fils');
  const sent = page.waitForRequest('**/parrain/code?*');
  await button(page, 'Valider').tap();
  expect((await sent).url()).toMatch(/\?code=K%C9%94j%C3%B3%20%26%20fils$/);
  await expect(text(page, 'Code non valide')).toBeVisible();
  await pressBack(page);
  await page.touchscreen.tap(200, 60);
  await expect(role(prompt, 'textbox')).toHaveValue('Kɔjó & fils');

  const checks = watchRequests(page, '/wallet-new');
  await button(page, 'Je continue sans code').tap();
  await expect(prompt).toBeHidden();
  await expect.poll(() => checks.length).toBe(1);
  await page.waitForTimeout(500);
  expect(checks).toHaveLength(1);
  expect(await kept(page, 'code_parrainage_ui')).toBeUndefined();
});

const menu = (page: Page) => role(page, 'dialog', 'Menu');
const entry = (page: Page, name: string) => button(menu(page), name);

test.describe('the menu', () => {
  test('opens and closes by finger, button and back key, and leads everywhere', async ({ page }) => {
    await signIn(page);
    await openShell(page);
    await button(page, 'Menu').tap();
    await expect(menu(page)).toContainText('Dossou Koffi');
    await expect(menu(page)).toContainText('ZEM');
    // The photo, which only the driver may see.
    await expect(role(menu(page), 'presentation')).toBeVisible();
    await swipe(menu(page), { x: -40 });
    await expect(menu(page)).toBeVisible();
    await swipe(menu(page), { x: -200 });
    await expect(menu(page)).toBeHidden();
    await swipe(page.getByTestId('edge'), { x: 100 });
    await expect(menu(page)).toBeVisible();
    await pressBack(page);
    await expect(menu(page)).toBeHidden();

    await button(page, 'Menu').tap();
    await entry(page, 'Historique').tap();
    await expect(role(page, 'heading', 'Historique')).toBeVisible();
    await button(screen(page, 'ServiceZel'), 'Location').tap();
    await expect.poll(() => screens(page)).toEqual(['DevelopmentPage', 'HomePage', 'HistoriquesLocation']);
    await pressBack(page);
    await expect(greeting(page)).toBeVisible();

    // The driver's own page opens above the menu.
    await button(page, 'Menu').tap();
    await text(menu(page), 'Dossou Koffi').tap();
    await expect.poll(() => screens(page)).toEqual(['DevelopmentPage', 'HomePage', 'ProfilPage']);
    await pressBack(page);
    await expect(menu(page)).toBeVisible();
  });

  test('signs the driver out only when they say so, and remembers what they want', async ({ page, simulator }) => {
    const finger = button(page, 'Se connecter par empreinte digitale');
    const ask = async () => {
      await button(page, 'Menu').tap();
      await button(page, 'Déconnexion').tap();
    };
    const question = role(page, 'dialog', 'Déconnexion');
    await signInAs(page, '0161000001');
    await ask();
    await label(page, 'Garder ma session active').check();
    await page.touchscreen.tap(200, 40);
    await expect(question).toBeHidden();
    await button(page, 'Déconnexion').tap();
    await expect(label(page, 'Garder ma session active')).not.toBeChecked();
    await button(page, 'Non').tap();
    await pressBack(page);
    await expect.poll(() => screens(page)).toEqual(['HomePage']);

    await ask();
    await label(page, 'Garder ma session active').check();
    await button(page, 'Oui').tap();
    await expect.poll(() => screens(page)).toEqual(['LoginPage']);
    await expect(finger).toBeVisible();
    await expect.poll(() => kept(page, 'tel_driver')).toBe('0161000001');

    await signInAs(page, '0161000001');
    await ask();
    await button(page, 'Oui').tap();
    await expect.poll(() => screens(page)).toEqual(['LoginPage']);
    await expect(finger).toHaveCount(0);
    for (const key of ['tel_driver', 'codeContry_driver', 'user', 'auto'])
      await expect.poll(() => kept(page, key)).toBeUndefined();
    expect(await page.evaluate(() => caches.has('files'))).toBe(false);

    // Nothing reaches the former driver here.
    const before = (await simulator.network.log()).length;
    await simulator.rides.request({ driver: 1 }).catch(() => undefined);
    await simulator.messages.notify({ kind: 'information', text: 'Bonjour' });
    await page.waitForTimeout(1500);
    await expect.poll(() => screens(page)).toEqual(['LoginPage']);
    expect((await simulator.network.log()).slice(before).filter(({ path }) => path.startsWith('/api/'))).toEqual([]);
  });
});

test('the bell counts notifications and messages, the icon of the app notifications alone', async ({
  page,
  simulator,
}) => {
  await page.addInitScript(() => {
    navigator.setAppBadge = async count => void (document.documentElement.dataset.badge = String(count));
  });
  await signInAs(page, '0161000005');
  const bell = button(page, /^Messages et notifications/);
  const icon = page.locator('html');
  await expect(icon).toHaveAttribute('data-badge', '0');
  const database = await load(page, 'data/documents/database');
  const change = (ids: string[], fields: object) =>
    database.evaluate(
      async ({ openDatabase }, [ids, fields]) => {
        const { db, doc, updateDoc } = await openDatabase();
        await Promise.all(ids.map(id => updateDoc(doc(db, 'notificationstaxi', id), fields)));
      },
      [ids, fields] as const,
    );
  await simulator.messages.write({ text: 'Où êtes-vous ?' });
  await simulator.messages.write({ text: 'Je suis devant la pharmacie.' });
  const { id: hidden } = await simulator.messages.notify({ kind: 'information', text: 'Un' });
  await change([hidden], { visible: true });
  const others = [];
  for (const text of ['Deux', 'Trois'])
    others.push((await simulator.messages.notify({ kind: 'information', text })).id);
  await expect(bell).toHaveText('4');
  await expect(icon).toHaveAttribute('data-badge', '2');
  await change([hidden, ...others], { seen: true });
  await expect(bell).toHaveText('2');
  await expect(icon).toHaveAttribute('data-badge', '0');
});

test('the back key asks before the app closes', async ({ page }) => {
  await signIn(page, '/simulator/log');
  await page.goto('/');
  await expect(greeting(page)).toBeVisible();
  const question = role(page, 'dialog', "Voulez-vous vraiment fermer l'application ?");
  // Before the first tap the browser keeps the key to itself.
  await greeting(page).tap();
  for (const answer of [() => pressBack(page), () => button(page, 'Non').tap()]) {
    await pressBack(page);
    await expect(question).toBeVisible();
    await answer();
    await expect(question).toBeHidden();
  }
  await pressBack(page);
  await button(page, 'Oui').tap();
  // This window does not close: the app begins anew, and the next press leaves it.
  await page.waitForFunction(() => history.state.place === 0);
  await expect(greeting(page)).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL(/simulator\/log$/);
});
