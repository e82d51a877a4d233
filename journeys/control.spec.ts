// The control page: the app in its frame, and a passenger played beside it.
import { button, label, role, text } from './find';
import { expect, test } from './fixtures';
import { pass } from './time';

test.use({ serviceWorkers: 'allow' });

test('on a phone the app stands alone', async ({ page }) => {
  await page.goto('/simulator');
  await expect(page).toHaveURL(/:\d+\/$/);
  await expect(page.locator('#root')).not.toBeEmpty();
});

test.describe('on a wide screen', () => {
  test.use({ viewport: { width: 1280, height: 900 }, isMobile: false });

  test('a newcomer is led from the first tap to the invoice', async ({ page, simulator }) => {
    await page.goto('/simulator');
    const app = page.frameLocator('iframe').locator('body');
    const steps = role(role(page, 'tabpanel', 'Premiers pas'), 'listitem');
    const next = (name: string) =>
      expect(steps.and(page.locator('[data-state=now]'))).toContainText(name, { useInnerText: true });

    // What this browser would refuse, a tap allows.
    await next('Autorisez l’application');
    await button(app, 'Accepter').click();
    for (const name of ['Notifications', 'Ma localisation en arrière-plan', 'Microphone']) {
      await role(app, 'switch', name).click();
    }
    await next('Connectez-vous');
    await button(app, 'Connexion').click();
    await label(app, 'Numéro de téléphone').fill('0161000001');
    await label(app, 'Mot de passe', { exact: true }).fill('demo1234');
    await button(app, 'Connexion').last().click();
    await next('Mettez-vous au travail');
    await role(app, 'switch', 'En ligne').click();

    await next('Prenez la course');
    await simulator.rides.request();
    for (const [tap, name] of [
      ['Accepter', 'Dites que vous êtes arrivé'],
      ['Je suis là', 'Partez avec le passager'],
      ['Démarrer'],
      ['Confirmer', 'Finissez la course'],
      ['Terminer'],
      ['Oui', 'Voyez ce que vous gagnez'],
    ] as const) {
      await button(app, tap).click();
      if (name) await next(name);
      // The app goes on when its message has been read.
      await pass(page, 6);
    }
    await button(app, 'Voir le détail facture').click();
    await expect(text(page, 'Course payée !')).toBeVisible();
  });

  test('a passenger asks for a ride and gives up', async ({ page, simulator }) => {
    await page.goto('/simulator');
    await expect(page.frameLocator('iframe').locator('#root')).not.toBeEmpty();
    await role(page, 'tab', 'Passager').click();
    await role(page, 'combobox', 'Départ').fill('Place des Martyrs, Cotonou');
    await button(page, 'Portefeuille').click();
    await button(page, 'Demander').click();
    await expect(text(page, 'Place des Martyrs, Cotonou')).toBeVisible();
    expect((await simulator.state()).ride).toMatchObject({ status: 'ATTENTE', cash: false });
    await button(page, 'Annuler').click();
    await expect(text(page, 'Sans réponse')).toBeVisible();
  });

  test('the reviewer sees the photos before the app has asked for anything', async ({ page }) => {
    await page.goto('/simulator');
    await role(page, 'tab', 'Plateforme').click();
    const photo = role(page, 'img', 'Photo de profil');
    await expect.poll(() => photo.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0);
  });

  test('the phone is driven to a place at the chosen speed', async ({ page }) => {
    await page.goto('/simulator');
    await page.evaluate(() => {
      const heard = new BroadcastChannel('simulator-phone');
      heard.onmessage = ({ data }) => (document.title = String(data.position?.speed.toFixed(1)));
    });
    await expect(page).toHaveTitle('0.0');
    await role(page, 'tab', 'Téléphone').click();
    await label(page, 'Aller à').fill('Place des Martyrs, Cotonou');
    await button(page, 'Partir').click();
    await expect(page).toHaveTitle('16.7');
    await expect(text(page, 'En route')).toBeVisible();
  });
});
