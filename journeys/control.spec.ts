// The control page: the app in its frame, and a passenger played beside it.
import { button } from './find';
import { expect, test } from './fixtures';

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
    const steps = page.getByRole('tabpanel', { name: 'Premiers pas' }).getByRole('listitem');
    const next = (name: string) =>
      expect(steps.and(page.locator('[data-state=now]'))).toContainText(name, { useInnerText: true });

    // What this browser would refuse, a tap allows.
    await next('Autorisez l’application');
    await button(app, 'Accepter').click();
    for (const name of ['Notifications', 'Ma localisation en arrière-plan', 'Microphone']) {
      await app.getByRole('switch', { name }).click();
    }
    await next('Connectez-vous');
    await button(app, 'Connexion').click();
    await app.getByLabel('Numéro de téléphone').fill('0161000001');
    await app.getByLabel('Mot de passe', { exact: true }).fill('demo1234');
    await button(app, 'Connexion').last().click();
    await next('Mettez-vous au travail');
    await app.getByRole('switch', { name: 'En ligne' }).click();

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
    }
    await button(app, 'Voir le détail facture').click();
    await expect(page.getByText('Course payée !')).toBeVisible();
  });

  test('a passenger asks for a ride and gives up', async ({ page, simulator }) => {
    await page.goto('/simulator');
    await expect(page.frameLocator('iframe').locator('#root')).not.toBeEmpty();
    await page.getByRole('tab', { name: 'Passager' }).click();
    await page.getByLabel('Départ').fill('Place des Martyrs, Cotonou');
    await page.getByRole('button', { name: 'Portefeuille' }).click();
    await button(page, 'Demander').click();
    await expect(page.getByText('Place des Martyrs, Cotonou')).toBeVisible();
    expect((await simulator.state()).ride).toMatchObject({ status: 'ATTENTE', cash: false });
    await page.getByRole('button', { name: 'Annuler' }).click();
    await expect(page.getByText('Sans réponse')).toBeVisible();
  });

  test('the phone is driven to a place at the chosen speed', async ({ page }) => {
    await page.goto('/simulator');
    await page.evaluate(() => {
      const heard = new BroadcastChannel('simulator-phone');
      heard.onmessage = ({ data }) => (document.title = String(data.position?.speed.toFixed(1)));
    });
    await expect(page).toHaveTitle('0.0');
    await page.getByRole('tab', { name: 'Téléphone' }).click();
    await page.getByLabel('Aller à').fill('Place des Martyrs, Cotonou');
    await page.getByRole('button', { name: 'Partir' }).click();
    await expect(page).toHaveTitle('16.7');
    await expect(page.getByText('En route')).toBeVisible();
  });
});
