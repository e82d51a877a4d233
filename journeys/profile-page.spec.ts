// The driver's own page: what it shows, what can be changed there, and the ways out of the account.
import type { Page } from '@playwright/test';
import { allowed, fillSignIn, signInAs, tellHabits } from './driver';
import { bodies, button, field, fillIn, label, pressBack, role, screen, screens, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { turnTo } from './wheels';

test.use(allowed);

async function openProfile(page: Page) {
  await button(page, 'Menu').tap();
  await button(page, 'Profil').tap();
  await expect(role(page, 'heading', 'Votre profil')).toBeVisible();
}
/** Opens a section by one of its rows, which may stand further down. */
async function openSection(page: Page, row: RegExp) {
  await button(page, row).scrollIntoViewIfNeeded();
  await button(page, row).tap();
}

test('a refused change keeps what was typed, and a saved one shows everywhere at once', async ({
  page,
  phone,
  simulator,
}) => {
  await signInAs(page, '0161000001');
  await openProfile(page);
  await openSection(page, /^Profession/);
  const sheet = role(page, 'dialog', 'Vos informations');
  await button(sheet, 'Modifier').tap();
  await fillIn(sheet, { Prénom: 'Kossi', 'Profession et nom de la structure': 'Mécanicien' });
  const code = button(sheet, /^Choisir votre indicatif/);
  await code.tap();
  await label(page, 'Rechercher...').fill('Togo');
  await pressBack(page);
  await expect(code).toContainText('+229');
  await code.tap();
  await button(page, /Togo/).tap();
  await expect(code).toContainText('+228');
  await expect(field(sheet, 'Prénom')).toHaveValue('Kossi');
  await button(sheet, 'Suivant').tap();
  await field(sheet, 'A propos de moi').fill('Ponctuel');
  await phone.setOnline(false);
  await expect(text(sheet, 'Connexion internet non disponible...')).toBeVisible();
  await phone.setOnline(true);
  await expect(field(sheet, 'A propos de moi')).toHaveValue('Ponctuel');

  const { driver } = await simulator.state();
  await simulator.network.nextAnswer({ path: `/users/${driver.id}`, status: 500 });
  await button(sheet, 'Valider').tap();
  await expect(text(page, 'Une erreur est survenue lors de la mise à jour des informations.')).toBeVisible();
  await expect(field(sheet, 'A propos de moi')).toHaveValue('Ponctuel');
  await button(sheet, 'Valider').tap();
  await expect(text(sheet, 'Mécanicien')).toBeVisible();
  await pressBack(page);
  await expect(button(page, /^Profession/)).toContainText('Mécanicien');
  await expect(role(page, 'heading', /^Kossi/)).toBeVisible();
  await pressBack(page);
  await expect(text(page, /Kossi/).first()).toBeVisible();
});

test('insurance goes out with the days that were chosen', async ({ page }) => {
  await signInAs(page, '0161000001');
  await openProfile(page);
  const saved = watchRequests(page, '/auto_moto/add_assurance-info');
  await openSection(page, /^Date d'assurance/);
  const sheet = role(page, 'dialog', 'Assurance');
  await button(sheet, 'Modifier').tap();
  await field(sheet, 'Assureur').fill('NSIA');
  await label(sheet, 'Type').selectOption('Tous risques');
  await field(sheet, "Année d'obtention").tap();
  await turnTo(page, '05', 'juin', '2024');
  await button(sheet, 'Valider').tap();
  await expect(button(sheet, 'Modifier')).toBeVisible();
  expect(bodies(saved)).toEqual([
    expect.objectContaining({
      assureur: 'Nsia',
      typeAssurance: 'Tous risques',
      assuredAt: '2024-06-05T00:00:00.000',
    }),
  ]);
  await button(sheet, 'Fermer').tap();
  await expect(button(page, /^Date d'assurance/)).toContainText('05/06/2024');
  await expect(button(page, /^Type d'assurance/)).toContainText('Tous risques');
});

test('a new certificate shows at once, and to nobody else', async ({ page }) => {
  await signInAs(page, '0161000001');
  await openProfile(page);
  await openSection(page, /^Assureur/);
  const certificate = role(role(page, 'dialog', 'Assurance'), 'img', 'Assurance');
  const width = () => certificate.evaluate((image: HTMLImageElement) => image.naturalWidth);
  await expect(certificate).toBeVisible();
  const before = await width();
  await certificate.tap();
  await button(page, 'Modifier la photo').tap();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Galerie').tap();
  await (await chooser).setFiles('docs/pictures/ride.jpg');
  await button(screen(page, 'PhotoCropper'), 'Valider').tap();
  await expect(text(page, 'Mise à jour effectuée.')).toBeVisible();
  await pressBack(page);
  await expect.poll(width).not.toBe(before);

  await pressBack(page);
  await openSection(page, /^Déconnexion/);
  await button(page, 'Oui').tap();
  await fillSignIn(page, '0161000005');
  await openProfile(page);
  await openSection(page, /^Assureur/);
  await expect(certificate).toBeVisible();
  await expect.poll(() => width()).toBe(before);
});

test('another vehicle takes rides only after the questions about it', async ({ page }) => {
  await signInAs(page, '0161000004');
  await button(page, 'Plus tard').tap();
  await openProfile(page);
  await openSection(page, /^Véhicule/);
  const choices = watchRequests(page, '/choose-vehicule/vtc');
  const cards = role(page, 'article');
  const choose = button(page, 'Choisir le véhicule');
  await expect(cards).toHaveCount(3);
  await expect(button(cards.first(), 'Choisir le véhicule')).toHaveCount(0);
  await button(cards.nth(1), 'Choisir le véhicule').tap();
  await pressBack(page);
  await expect(choose).toHaveCount(2);
  expect(choices).toHaveLength(0);
  await button(cards.nth(1), 'Choisir le véhicule').tap();
  await tellHabits(page);
  await expect(text(page, 'La sélection du véhicule est effectuée.')).toBeVisible();
  expect(bodies(choices)).toEqual([{ user: expect.any(Number), autoId: expect.any(Number) }]);
  await expect(button(cards.first(), 'Choisir le véhicule')).toBeVisible();
  await expect(button(cards.nth(1), 'Choisir le véhicule')).toHaveCount(0);
});

test('reviews stand by their dates, and those of members who have left only count', async ({ page }) => {
  await signInAs(page, '0161000001');
  await openProfile(page);
  await openSection(page, /^Avis reçus/);
  await expect(text(page, '6 avis reçus')).toBeVisible();
  await expect(role(page, 'article')).toHaveCount(5);
  await expect(role(page, 'article').first()).toContainText('Toujours souriant.');
});

test('an account is left by signing out or by its deletion, each when the driver means it', async ({
  page,
  simulator,
}) => {
  await signInAs(page, '0161000001');
  await openProfile(page);
  const deleted = watchRequests(page, '/user/delete');
  const ask = /^Supprimer le compte/;
  await openSection(page, ask);
  await button(page, 'NON').tap();
  expect(deleted).toHaveLength(0);
  await simulator.network.nextAnswer({ path: '/user/delete', status: 500 });
  await openSection(page, ask);
  await button(page, 'OUI').tap();
  await expect(text(page, 'Une erreur est survenue lors de la suppression du compte')).toBeVisible();
  await openSection(page, /^Déconnexion/);
  await label(page, 'Garder ma session active').check();
  await button(page, 'Oui').tap();
  await expect.poll(() => screens(page)).toEqual(['LoginPage']);
  await expect(button(page, 'Se connecter par empreinte digitale')).toBeVisible();

  await fillSignIn(page, '0161000001');
  await openProfile(page);
  await openSection(page, ask);
  await button(page, 'OUI').tap();
  await expect(text(page, 'Votre compte a été supprimé avec succès')).toBeVisible();
  await expect.poll(() => screens(page)).toEqual(['LoginPage']);
});
