// The journeys whose pictures are the guides: run again after a change to one of their screens.
import type { Page } from '@playwright/test';
import { allowed, signIn } from '../../journeys/driver';
import { button, field, label, role, screen, text } from '../../journeys/find';
import { test } from '../../journeys/fixtures';
import type { Simulator } from '../../journeys/fixtures';
import type { Permission } from '../../src/phone/permissions';
import { openCamera } from './camera';

// As low as a screen gets, so that it stands between the bar and the button of the viewer.
test.use({ ...allowed, viewport: { width: 412, height: 700 }, deviceScaleFactor: 1.5 });

const PERMISSIONS: Permission[] = ['notifications', 'positionService', 'position', 'microphone', 'overlay', 'battery'];
const BEACH = { latitude: 6.3492, longitude: 2.3706 };
const MARKET = { latitude: 6.3728, longitude: 2.433 };

const onlineSwitch = (page: Page) => role(page, 'switch', 'En ligne');
/** The screen is there with its whole map. */
const mapOf = (page: Page, screen: string) => page.locator(`[data-screen=${screen}] [data-map=loaded]`).waitFor();

/** The demo driver is on the idle home screen. */
async function openHome(page: Page) {
  await signIn(page, '/');
  await mapOf(page, 'DividerRoute');
}

/** The clocks of phone and platform go on together: nobody rides for two seconds. */
async function ride(page: Page, simulator: Simulator, minutes: number) {
  await simulator.passTime({ seconds: minutes * 60 });
  await page.evaluate(minutes => {
    const { now } = Date;
    Date.now = () => now() + minutes * 60_000;
  }, minutes);
}

test('RegisterHow', async ({ page }) => {
  const { tap } = await openCamera(page, 'RegisterHow');
  const next = button(page, 'Suivant');
  const fill = async (values: Record<string, string>) => {
    for (const [name, value] of Object.entries(values)) await field(page, name).fill(value);
    return Object.keys(values).map(name => field(page, name).locator('..'));
  };
  await page.goto('/');
  await tap(button(page, 'Inscription'));
  await tap(next, ...(await fill({ 'Numéro de téléphone': '0197000011' })));
  await tap(next, ...(await fill({ Nom: 'Dossou', Prénom: 'Kossi', Email: 'kossi@exemple.bj' })));
  await tap(next, ...(await fill({ 'Mot de passe': 'abcdefg1', 'Confirmer le mot de passe': 'abcdefg1' })));
  const agree = label(page, "J'accepte les conditions d'utilisation");
  await agree.tap();
  await tap(button(page, 'Accepter'), agree);
  await mapOf(page, 'HomePage');
  await tap(button(page, 'Je continue sans code'));
});

test('InfosHow', async ({ page }) => {
  const { tap, show } = await openCamera(page, 'InfosHow');
  await openHome(page);
  await button(page, 'Menu').tap();
  await tap(button(page, 'Profil'));
  await tap(button(page, /^Profession/));
  await tap(button(page, 'Modifier'));
  await tap(button(page, 'Suivant'));
  await show(button(page, 'Valider'));
});

test.describe('while the logo stands, the phone takes back what it had allowed', () => {
  test.use({ logoTime: 2000 });
  test('ConfigsHow', async ({ page, phone }) => {
    const { tap, show } = await openCamera(page, 'ConfigsHow');
    await page.goto('/');
    await page.locator('[data-screen]').waitFor();
    const tiles = role(page, 'switch');
    for (const permission of PERMISSIONS) await phone.permit(permission, 'prompt');
    await tap(button(page, 'Accepter'));
    for (let index = 0; index < PERMISSIONS.length; index++) await tap(tiles.nth(index));
    await button(page, 'Connexion').waitFor();
    await openHome(page);
    await tap(button(page, 'Rayon'));
    await tap(button(page, 'Agrandir le rayon'));
    await button(page, 'Fermer').tap();
    await show(onlineSwitch(page));
  });
});

test('AcceptHow', async ({ page, phone, simulator }) => {
  const { tap, show } = await openCamera(page, 'AcceptHow');
  await simulator.accounts.set({ online: false });
  await openHome(page);
  await tap(onlineSwitch(page));
  await simulator.rides.request({ from: 'Place de l’Étoile Rouge, Cotonou', to: 'Marché Dantokpa, Cotonou' });
  await mapOf(page, 'ShowCourseAppLaunch');
  await tap(button(page, 'Accepter'));
  await mapOf(page, 'DetailsCourses');
  await tap(button(page, 'Je suis là'));
  await tap(button(page, 'Démarrer'));
  await button(page, 'Confirmer').tap();
  await button(page, 'Terminer').waitFor();
  await ride(page, simulator, 12);
  await phone.move(MARKET);
  await tap(button(page, 'Terminer'));
  await tap(button(page, 'Oui'));
  await button(page, 'Voir le détail facture').waitFor();
  await show();
});

test('PickupHow', async ({ page, phone, simulator }) => {
  const { tap, show } = await openCamera(page, 'PickupHow');
  await simulator.accounts.set({ online: true });
  await openHome(page);
  await tap(button(page, /^Vokalo - Pickup/));
  const tel = label(page, 'Numéro WhatsApp client');
  await tel.fill('0162000001');
  await tap(button(page, 'Où allez-vous ?'), tel.locator('..'));
  await label(page, 'Tapez un lieu').fill('Dantokpa');
  await tap(role(page, 'listitem').first(), label(page, 'Tapez un lieu').locator('..'));
  await tap(button(page, 'Confirmer'));
  await text(role(page, 'dialog', 'Confirmation de course'), 'Confirmer').tap();
  await mapOf(page, 'ClickCollect');
  await ride(page, simulator, 12);
  await phone.move(MARKET);
  await tap(button(page, 'Terminer'));
  await button(page, 'Oui').tap();
  await mapOf(page, 'PickupDetails');
  await show();
});

test('RechargeHow', async ({ page }) => {
  const { tap, show } = await openCamera(page, 'RechargeHow');
  await signIn(page);
  await page.goto('/wallet');
  await tap(button(page, 'Recharger'));
  const form = screen(page, 'CreditWallet');
  const [way, amount] = [button(form, 'MTN MoMo'), button(form, '2000')];
  await way.tap();
  await amount.tap();
  await tap(button(form, 'Recharger'), way, amount);
  await tap(button(page, 'Confirmer'), field(page, 'Numéro de téléphone').locator('..'));
  await screen(page, 'CreditWalletSuccess').waitFor();
  await show();
});

test('HowMakeParrainage', async ({ page }) => {
  const { tap, show } = await openCamera(page, 'HowMakeParrainage');
  await openHome(page);
  await tap(button(page, 'Menu'));
  await tap(button(page, 'Parrainage'));
  await tap(button(page, 'Copier le code'));
  await tap(button(page, 'Partagez'));
  await show(button(page, 'Relancer').first());
});

test('CoConducteur', async ({ page }) => {
  // So many questions take their time beside the studio's page.
  test.setTimeout(400_000);
  const { tap } = await openCamera(page, 'CoConducteur');
  const next = button(page, 'Suivant');
  const choose = async (place: string) => {
    await label(page, 'Tapez un lieu').fill(place);
    await role(page, 'listitem').first().tap();
    await next.tap();
    await mapOf(page, 'PublishTravel');
    await page.locator('[data-screen=PublishTravel] [data-map]').tap();
  };
  await openHome(page);
  await tap(button(page, 'Covoiturage'));
  await tap(button(page, /^Trajets ponctuels/));
  await tap(button(page, /^Aller simple/));
  await tap(button(page, 'Rechercher un lieu'));
  await choose('Marché Dantokpa');
  const point = field(page, 'Rechercher un point de rencontre');
  await text(page, 'Veuillez patienter...').waitFor({ state: 'detached' });
  await tap(button(page, 'Confirmer le point de rencontre'), point.locator('..'));
  await button(page, 'Rechercher un lieu').tap();
  await choose('Akpakpa');
  await text(page, 'Veuillez patienter...').waitFor({ state: 'detached' });
  await button(page, 'Confirmer le point de dépose').tap();
  await role(page, 'radio').first().waitFor();
  await mapOf(page, 'PublishTravel');
  await tap(next, role(page, 'radio').first().locator('..'));
  await role(page, 'button', { name: 'Mois suivant' }).tap();
  await button(page, / 15 /).tap();
  await next.tap();
  await button(page, /^Heure de départ/).tap();
  await button(page, /^08 : 15/).tap();
  await tap(next, button(page, /^Heure de départ/));
  await button(page, /Bajaj/).tap();
  await tap(button(page, "Oui, c'est parfait"));
  await role(page, 'radio', /^Oui, avec plaisir/).tap();
  await next.tap();
  await role(page, 'radio', /^Bien sûr/).tap();
  await next.tap();
  await role(page, 'radio', 'Moyen').tap();
  await tap(next, role(page, 'radio', 'Moyen'));
  await tap(button(page, 'Publier le trajet'));
});

test('NavetteHow', async ({ page, phone, simulator }) => {
  const { tap, show } = await openCamera(page, 'NavetteHow');
  await openHome(page);
  await tap(button(page, 'Aéroport À faire'));
  await mapOf(page, 'DetailsCourseNavette');
  await tap(button(page, 'Démarrer la navette'));
  await ride(page, simulator, 12);
  await phone.move(BEACH);
  await tap(button(page, 'Terminer la navette'));
  await tap(button(page, 'Oui'));
  await show();
});

test('MettreLocationHow', async ({ page }) => {
  const { tap, show } = await openCamera(page, 'MettreLocationHow');
  await openHome(page);
  await tap(button(page, 'Location'));
  await tap(button(page, 'Mettre en location'));
  const company = field(page, "Compagnie d'assurance");
  await company.fill('Assurances du Golfe');
  await tap(button(page, 'Suivant'), company.locator('..'));
  const prices = [field(page, /^Prix dans/), field(page, /^Prix hors/)] as const;
  await prices[0].fill('15000');
  await prices[1].fill('25000');
  await tap(button(page, 'Valider'), ...prices.map(price => price.locator('..')));
  await show(text(page, 'Annonce en attente.'));
});
