// The first minutes of a driver: the permissions gate, signing in by password, and later by the phone's own check.
import type { Page } from '@playwright/test';
import type { Permission } from '../src/phone/permissions';
import { allowed, signInAs } from './driver';
import { button, label, pressBack, role, screen, screens, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { kept } from './modules';
import { press, swipe } from './touch';

const tiles: [title: string, permission: Permission][] = [
  ['Notifications', 'notifications'],
  ['Service de localisation', 'positionService'],
  ['Ma localisation en arrière-plan', 'position'],
  ['Microphone', 'microphone'],
  ['Affichage hors-application', 'overlay'],
  ['Optimisation de la batterie', 'battery'],
];

/** The app runs, and hears what the phone in the test's hand does. */
async function start(page: Page) {
  await page.goto('/');
  await page.locator('[data-screen]').waitFor();
}

test.describe('the permissions gate', () => {
  test('lets a new driver through once everything is granted', async ({ page, phone }) => {
    const requests = watchRequests(page, '/');
    const disclosure = text(page, 'Utilisation de votre localisation');
    const open = async () => {
      await start(page);
      for (const [, permission] of tiles) await phone.permit(permission, 'prompt');
      await expect(disclosure).toBeVisible();
    };
    await open();
    await button(page, 'Refuser').tap();
    // The browser keeps the app open: it still asks for nothing before the driver has agreed.
    await expect(disclosure).toHaveCount(0);
    await role(page, 'switch', 'Notifications').tap();
    await expect(disclosure).toBeVisible();
    await open();
    await button(page, 'Accepter').tap();

    await pressBack(page);
    for (const [index, [title]] of tiles.entries()) {
      const tile = role(page, 'switch', title);
      await expect(tile).not.toBeChecked();
      // Its words ask for a slide; many tap it, or rest on it.
      await [() => swipe(tile, { x: 40 }), () => tile.tap(), () => press(tile)][index % 3]!();
      // The last one opens the way by itself.
      if (title !== tiles.at(-1)![0]) await expect(tile).toBeChecked();
    }
    await expect(text(page, 'Bienvenue sur Kavindo')).toBeVisible();
    expect(requests).toEqual([]);
  });

  test('takes what the browser lacks for granted, and tells how to undo a refusal', async ({ page, phone }) => {
    await start(page);
    await phone.permit('microphone', 'denied');
    await button(page, 'Accepter').tap();
    const overlay = role(page, 'switch', 'Affichage hors-application');
    await expect(overlay).toBeChecked();
    await expect(overlay).toContainText("Cette fonctionnalité n'est pas disponible sur votre appareil");
    await role(page, 'switch', 'Microphone').tap();
    await expect(text(page, 'Vous avez refusé cette autorisation.')).toBeVisible();
    await button(page, "J'ai compris").tap();
    // Each journey has a private window, in which the browser refuses them by itself.
    await role(page, 'switch', 'Notifications').tap();
    await expect(text(page, /En navigation privée/)).toBeVisible();
  });

  test('tells in the window of another app, which lets ours notify nobody, where to open it', async ({ page }) => {
    await page.addInitScript(() => {
      Reflect.deleteProperty(globalThis, 'Notification');
      // Such a window forgets what else the driver has allowed.
      navigator.permissions.query = async ({ name }) => {
        const state = name === 'notifications' ? 'denied' : 'prompt';
        return Object.assign(new EventTarget(), { name, state, onchange: null } as const);
      };
    });
    await start(page);
    await button(page, 'Accepter').tap();
    for (const name of ['Notifications', 'Microphone']) {
      await role(page, 'switch', name).tap();
      await expect(text(page, /Ouvrez-le dans Chrome/)).toBeVisible();
      await button(page, "J'ai compris").tap();
    }
  });
});

test.describe('signing in', () => {
  test.use(allowed);

  async function openLogin(page: Page) {
    await start(page);
    await button(page, 'Connexion').tap();
    await expect(role(page, 'heading', 'Connexion')).toBeVisible();
  }
  async function signIn(page: Page, tel: string, password: string) {
    await label(page, 'Numéro de téléphone').fill(tel);
    await label(page, 'Mot de passe', { exact: true }).fill(password);
    await button(screen(page, 'LoginPage'), 'Connexion').tap();
  }

  test('checks what was typed, keeps it through a refusal, and sends the password nowhere else', async ({ page }) => {
    const said: string[] = [];
    page.on('console', message => said.push(message.text()));
    const signIns = watchRequests(page, '/auth/login');
    await openLogin(page);
    for (const [tel, password, fault] of [
      [' ', ' ', 'Veuillez remplir tous les champs.'],
      ['61000001', 'demo1234', 'Veuillez rajouter 01 devant le numéro de téléphone'],
      ['0161000001', 'demo123', 'Le mot de passe doit contenir au minimum 8 caractères.'],
    ] as const) {
      await signIn(page, tel, password);
      await expect(text(page, fault)).toBeVisible();
    }
    expect(signIns).toEqual([]);

    await signIn(page, '0161000001', 'wrong-word');
    await expect(text(page, 'Identifiants incorrects. Veuillez réessayer.')).toBeVisible();
    await expect(label(page, 'Numéro de téléphone')).toHaveValue('0161000001');

    const later = watchRequests(page, '/check-if-online');
    await signIn(page, '0161000001', 'demo1234');
    await expect.poll(() => screens(page)).toEqual(['HomePage']);
    expect(signIns.at(-1)!.postDataJSON()).toEqual({
      username: '0161000001',
      indicatifTel: '+229',
      password: 'demo1234',
    });
    await expect.poll(() => later[0]?.headers().authorization).toMatch(/^Bearer .+/);
    expect(said.join('\n')).not.toMatch(/demo1234|wrong-word|0161000001/);
    // What the phone keeps in the open.
    const kept = await page.evaluate(async () => {
      const request = indexedDB.open('phone');
      await new Promise(done => (request.onsuccess = done));
      const all = request.result.transaction('preferences').objectStore('preferences').getAll();
      await new Promise(done => (all.onsuccess = done));
      return JSON.stringify(all.result);
    });
    expect(kept).toContain('0161000001');
    expect(kept).not.toContain('demo1234');
  });

  test('is a matter of a finger from the second time on', async ({ page, context }) => {
    const cdp = await context.newCDPSession(page);
    await cdp.send('WebAuthn.enable');
    const { authenticatorId } = await cdp.send('WebAuthn.addVirtualAuthenticator', {
      options: {
        protocol: 'ctap2',
        ctap2Version: 'ctap2_1',
        transport: 'internal',
        hasResidentKey: true,
        hasUserVerification: true,
        isUserVerified: true,
        hasPrf: true,
      },
    });
    const signOut = async (keep: boolean) => {
      await button(page, 'Menu').tap();
      await button(page, 'Déconnexion').tap();
      if (keep) await label(page, 'Garder ma session active').tap();
      await button(page, 'Oui').tap();
      await expect.poll(() => screens(page)).toEqual(['LoginPage']);
    };
    const finger = button(page, 'Se connecter par empreinte digitale');
    const signIns = watchRequests(page, '/auth/login');

    await openLogin(page);
    await expect(finger).toBeHidden();
    await signIn(page, '0161000001', 'demo1234');
    const keys = () => cdp.send('WebAuthn.getCredentials', { authenticatorId });
    await expect.poll(async () => (await keys()).credentials.length).toBe(1);

    await signOut(true);
    await finger.tap();
    await expect.poll(() => screens(page)).toEqual(['HomePage']);
    expect(signIns).toHaveLength(2);
    expect(signIns[1]!.postDataJSON()).toEqual(signIns[0]!.postDataJSON());

    await signOut(true);
    await cdp.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified: false });
    await finger.tap();
    await expect(text(page, "Échec de l'authentification !")).toBeVisible();
    expect(signIns).toHaveLength(2);

    await signIn(page, '0161000001', 'demo1234');
    await signOut(false);
    await expect(finger).toBeHidden();
  });

  test('in another window ends the session here, and leaves the new driver their push messages', async ({ page }) => {
    await signInAs(page, '0161000001');
    const address = await kept(page, 'simulated_push_token');
    const user = JSON.parse(String(await kept(page, 'user')));
    await kept(page, 'user', JSON.stringify({ ...user, id: user.id + 1 }));
    await expect.poll(() => screens(page)).toEqual(['LoginPage']);
    expect(await kept(page, 'simulated_push_token')).toBe(address);
  });

  test('leads to the gate when a permission was withdrawn, and through it to one home shell', async ({
    page,
    phone,
  }) => {
    await openLogin(page);
    await phone.permit('positionService', 'prompt');
    await signIn(page, '0161000001', 'demo1234');
    await expect.poll(() => screens(page)).toEqual(['HomePage', 'PermissionsManagerPage']);
    await button(page, 'Accepter').tap();
    await pressBack(page);
    await expect(role(page, 'switch', 'Service de localisation')).not.toBeChecked();

    // The driver comes back from the phone's settings.
    await phone.setVisible(false);
    await phone.permit('positionService', 'granted');
    await phone.setVisible(true);
    await button(page, 'Fermer').tap();
    await expect(text(page, 'Bonjour Koffi')).toBeVisible();
    await expect.poll(() => screens(page)).toEqual(['DividerRoute']);
  });
});

test('beside another app the picture of the first page leaves the way to the sign-in free', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 284 });
  // As long as the buttons fade in, they lie above the picture in any case.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto('/landing');
  await button(page, 'Connexion').tap();
  await screen(page, 'LoginPage').waitFor();
});
