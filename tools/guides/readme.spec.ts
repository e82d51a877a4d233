// The row of pictures in the README: one of each subject, as a driver meets it.
import type { Page } from '@playwright/test';
import { acceptRide, allowed, signIn, signInAs } from '../../journeys/driver';
import { button, field, role, screen } from '../../journeys/find';
import { expect, test } from '../../journeys/fixtures';
import { pass } from '../../journeys/time';

test.use(allowed);

/** The screen at rest, once it is whole. */
async function picture(page: Page, name: string) {
  await page.waitForTimeout(1500);
  await expect(page.locator('[data-tone]')).toHaveCount(0);
  await page.screenshot({ path: `docs/pictures/${name}.jpg`, type: 'jpeg', quality: 70 });
}

test('README: a ride', async ({ page, simulator }) => {
  await simulator.accounts.set({ online: true });
  await signIn(page, '/');
  await simulator.rides.request({ from: 'Place de l’Étoile Rouge, Cotonou', to: 'Marché Dantokpa, Cotonou' });
  await acceptRide(page);
  for (const name of ['Je suis là', 'Démarrer', 'Confirmer']) await button(page, name).tap();
  await button(page, 'Terminer').waitFor();
  await pass(page, 600);
  await picture(page, 'ride');
});

test('README: messages', async ({ page, simulator }) => {
  await signIn(page, '/');
  await simulator.messages.write({ text: 'Bonjour, je suis devant la pharmacie.' });
  await button(page, /^Messages et notifications/).tap();
  await role(page, 'tab', 'Messages').tap();
  await button(screen(page, 'Inbox'), /pharmacie/).tap();
  await button(page, "C'est compris").tap();
  await field(page, 'Message').fill('J’arrive dans deux minutes.');
  await button(page, 'Envoyer').tap();
  await simulator.messages.write({ text: 'Merci ! Je porte une chemise bleue.' });
  await simulator.messages.sendPosition();
  await picture(page, 'messages');
});

test('README: the other services', async ({ page, simulator }) => {
  await signIn(page, '/');
  await button(page, /^Trajets à venir/).tap();
  await button(role(page, 'article').filter({ hasText: 'Porto-Novo' }), 'Ouvrir').tap();
  await picture(page, 'carpool');

  await simulator.school.assign({ inMinutes: 20 });
  await page.goto('/');
  await button(page, 'Trivano À faire').tap();
  await button(page, /Elvis/).last().tap();
  await button(page, 'Je suis en route').tap();
  await picture(page, 'school');

  await page.goto('/');
  await button(page, 'Portefeuille').tap();
  await picture(page, 'wallet');
  await page.goto('/');
  await button(page, /^Scores/).tap();
  await button(page, 'Lots à gagner').tap();
  await picture(page, 'prizes');
});

test('README: a rental', async ({ page }) => {
  await signInAs(page, '0161000004');
  await button(page, 'Plus tard').tap();
  await button(page, 'Location').tap();
  await role(page, 'tab', 'Demandes').tap();
  await picture(page, 'rental');
});
