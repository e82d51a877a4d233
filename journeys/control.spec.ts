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

  test('a passenger asks for a ride and gives up', async ({ page, simulator }) => {
    await page.goto('/simulator');
    await expect(page.frameLocator('iframe').locator('#root')).not.toBeEmpty();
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
