// The first minute of a driver: from an empty phone to a paid ride.
import { acceptRide, allowed } from './driver';
import { button, label, pressBack, role, screen, text } from './find';
import { expect, test } from './fixtures';
import { pass, read } from './time';

test.use({ ...allowed, serviceWorkers: 'allow' });

test('somebody new signs in, goes online, and drives a ride to its invoice', async ({ page, simulator }) => {
  await page.goto('/');
  await button(page, 'Connexion').tap();
  await label(page, 'Numéro de téléphone').fill('0161000001');
  await label(page, 'Mot de passe', { exact: true }).fill('demo1234');
  await button(screen(page, 'LoginPage'), 'Connexion').tap();

  await page.locator('[data-map=loaded]').waitFor();
  await role(page, 'switch', 'En ligne').tap();
  await expect(role(page, 'switch', 'En ligne')).toBeChecked();

  await simulator.rides.request({ from: 'Place de l’Étoile Rouge, Cotonou', to: 'Marché Dantokpa, Cotonou' });
  await expect(button(page, 'Accepter')).toBeVisible();
  await acceptRide(page);

  await button(page, 'Je suis là').tap();
  await expect(button(page, 'Démarrer')).toBeVisible();
  await pass(page, 200);
  await expect(text(page, /^Attente/)).toBeVisible();
  await button(page, 'Démarrer').tap();
  await button(page, 'Confirmer').tap();

  await button(page, 'Activer pause').tap();
  await pass(page, 120);
  await button(page, 'Terminer pause-stop').tap();
  await pass(page, 600);
  await button(page, 'Terminer').tap();
  await button(page, 'Oui').tap();
  await read(page, 'Course terminée');
  await expect.poll(() => simulator.rides.invoices()).toHaveLength(1);
  const { paid } = (await simulator.state()).ride!;

  const ride = screen(page, 'DetailsCourses');
  await button(ride, 'Voir le détail facture').tap();
  await expect(text(page, `Montant total${paid} F`)).toBeVisible();
  await pressBack(page);
  await button(ride, 'Retour').tap();

  await button(page, 'Menu').tap();
  await button(page, 'Historique').tap();
  await button(page, 'Courses').tap();
  await expect(role(screen(page, 'Courses'), 'article').first()).toContainText('Marché Dantokpa');
});
