// A driver's first day, from the questions of the platform to the sign-out, with a bit of every subject: none may disturb
// another, and in the evening the phone and the platform have counted the same.
import type { Page } from '@playwright/test';
import { acceptRide, allowed, chooseCity, signInAs, tellHabits } from './driver';
import { button, field, fillIn, greeting, pressBack, role, screen, text } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { changePhoto, heldUpright } from './photo';
import { remains } from './remains';
import { dayAfter, read } from './time';
import { acceptPrice, answerOptions, answerTrip, expectPublished, publish } from './trip';
import { turnTo } from './wheels';

test.use({
  serviceWorkers: 'allow',
  ...allowed,
});

const AFI = '0161000002';
const SENAN = '0161000005';

/** Back on the home screen, with what it says of the day. */
async function backHome(page: Page, ...figures: RegExp[]) {
  while (!(await greeting(page).count())) await pressBack(page);
  for (const figure of figures) await button(page, figure).waitFor();
}

async function completeAccount(page: Page, simulator: Simulator) {
  await tellHabits(page);
  await field(page, 'Date de naissance').tap();
  await turnTo(page, '05', 'mars', '1990');
  await button(page, 'Suivant').tap();
  await fillIn(page, { 'Profession et nom de la structure': 'Conductrice', 'A propos de moi': 'Prudente' });
  await chooseCity(page, 'Ville du lieu de travail', 'Ganhi');
  await chooseCity(page, 'Ville de résidence', 'Dantokpa');
  await fillIn(page, { "Prénom contact d'urgence": 'Sena', "N° d'urgence": '0163000009' });
  await button(page, 'Valider').tap();

  await fillIn(page, { Marque: 'Bajaj', Modèle: 'Boxer', "Plaque d'immatriculation": 'BR 1234 RB' });
  await button(page, 'Suivant').tap();
  await fillIn(page, { Couleur: 'Noire', 'Nombre de sièges': '2', 'Année de mise en circulation': '2019' });
  await button(page, 'Valider').tap();
  await read(page, 'Vos changements ont été enregistrés avec succès.');

  const picture = await heldUpright(page, 300, 200);
  for (const [add, photo] of [
    ['Ajoutez votre photo de profil', 'profil'],
    ["Ajoutez la photo de votre pièce d'identité", 'cni'],
    ['Ajoutez la photo de votre Auto/Moto', 'automoto'],
  ] as const) {
    await button(page, add).tap();
    await changePhoto(page, picture);
    await read(page, 'Mise à jour effectuée.');
    await simulator.accounts.reviewPhoto({ photo, state: 'valide' });
    await pressBack(page);
  }
  await text(page, 'Toutes vos photos ont été vérifiées').waitFor();
  await button(page, 'Continuer').tap();
}

/** The empty wallet asks for it. */
async function topUp(page: Page) {
  await button(page, 'Créditer').tap();
  await button(screen(page, 'Wallet'), 'Recharger').tap();
  const form = screen(page, 'CreditWallet');
  for (const choice of ['MTN MoMo', '2000', 'Recharger']) await button(form, choice).tap();
  await button(page, 'Confirmer').tap();
  await button(screen(page, 'CreditWalletSuccess'), 'Retour').tap();
  await backHome(page);
}

async function callAndWrite(page: Page, simulator: Simulator) {
  await button(page, 'Appel gratuit').tap();
  await expect.poll(async () => (await simulator.messages.state()).calls).toHaveLength(1);
  await simulator.messages.answer();
  await role(page, 'timer').waitFor();
  await button(page, 'Raccrocher').tap();

  await button(page, 'Chat').tap();
  await button(page, "C'est compris").tap();
  await field(page, 'Message').fill('Je suis en bas.');
  await button(page, 'Envoyer').tap();
  await role(page, 'img', 'Envoyé').waitFor();
  await simulator.messages.write({ text: 'Je descends.' });
  await text(page, 'Je descends.').waitFor();
  await pressBack(page);
}

async function drive(page: Page, simulator: Simulator) {
  await simulator.rides.request({ cash: false });
  await acceptRide(page);
  await callAndWrite(page, simulator);
  for (const step of ['Je suis là', 'Démarrer', 'Confirmer', 'Terminer', 'Oui']) await button(page, step).tap();
  await read(page, 'Course terminée');
  const ride = screen(page, 'DetailsCourses');
  await button(ride, 'Voir le détail facture').tap();
  const { paid, earned } = (await simulator.state()).ride!;
  await text(page, `Montant total${paid} F`).waitFor();
  await pressBack(page);
  await button(ride, 'Retour').tap();
  await backHome(page, /^Trajets 1$/, new RegExp(`^CA Courses ${paid} fcfa$`));
  return earned;
}

async function shareTrip(page: Page, simulator: Simulator) {
  await button(page, 'Covoiturage').tap();
  await answerTrip(page);
  await button(page, /Bajaj/).tap();
  await acceptPrice(page);
  await answerOptions(page, [/^Non, je validerai/, /^Bien sûr/, /^Tous les sexes/, 'Moyen']);
  await publish(page);
  await expectPublished(page);
  await button(page, 'Retour au menu principal').tap();
  await expect(button(page, /^Trajets à venir/)).toHaveText('01');

  const { booking } = await simulator.trips.book();
  await button(page, 'Historiques').tap();
  await button(screen(page, 'ServiceZel'), 'Covoiturage').tap();
  const trips = screen(page, 'Trajets');
  await button(trips, dayAfter(1).name).tap();
  await button(trips, 'Ouvrir').tap();
  await button(page, 'Non').tap();
  await button(page, 'Valider').tap();
  await text(page, 'Demande validée').waitFor();
  await simulator.trips.pay({ booking });
  await backHome(page);
}

async function rentOut(page: Page, simulator: Simulator) {
  await button(page, 'Location').tap();
  await button(page, 'Mettre en location').tap();
  await field(page, "Compagnie d'assurance").fill('Nsia');
  await button(page, 'Suivant').tap();
  await field(page, /^Prix dans/).fill('15000');
  await field(page, /^Prix hors/).fill('25000');
  await button(page, 'Valider').tap();
  await read(page, 'Votre demande est transmise avec succès.');
  await expect(screen(page, 'SetCarInLocationOtherForm')).toHaveCount(0);
  await simulator.rentals.publish();
  await simulator.rentals.request();
  await role(page, 'tab', 'Demandes').tap();
  await button(page, 'Accepter').tap();
  await read(page, 'Demande acceptée.');
  await simulator.rentals.pay();
  await backHome(page);
}

async function takeToSchool(page: Page, simulator: Simulator) {
  await simulator.school.assign({ inMinutes: 20, children: 1 });
  await button(page, 'Trivano À faire').tap();
  await button(screen(page, 'HistoriqueKidway'), /Merveille/).tap();
  await button(page, 'Je suis en route').tap();
  const child = role(screen(page, 'DriverTrajetDetails'), 'listitem').filter({ hasText: 'Merveille' });
  for (const [step, message] of [
    ['Je suis là', 'Votre client est informé'],
    ['Récupérer', 'Le départ a été confirmé avec succès'],
    ['Destination', "L'arrivée a été confirmée avec succès"],
  ] as const) {
    await button(child, step).tap();
    await read(page, message);
  }
  const earned = /(\d+) fcfa/.exec(await role(page, 'article').first().innerText())![1];
  await backHome(page);
  return Number(earned);
}

async function takePrize(page: Page, simulator: Simulator) {
  await simulator.rewards.set({ points: 450 });
  await button(page, /^Scores 450$/).tap();
  await button(page, 'Lots à gagner').tap();
  await button(screen(page, 'ShopPage'), /\D300 points$/)
    .first()
    .tap();
  await button(page, 'Valider').tap();
  await read(page, 'Échange effectué avec succès !');
  await screen(page, 'HistoriqueLots').waitFor();
  await backHome(page, /^Scores 150$/);
}

async function withdraw(page: Page) {
  await button(page, 'Portefeuille').tap();
  await button(page, 'Retirer').tap();
  const form = screen(page, 'RetraitWallet');
  await button(form, '500 FCFA').tap();
  await button(form, 'Retirer').tap();
  await text(form, 'Félicitations').waitFor();
  await pressBack(page);
}

/** What came in and went out, the newest first, makes the balance: on the phone, and on the platform. */
async function compareBooks(page: Page, simulator: Simulator, amounts: number[]) {
  await simulator.wallet.settle({ paid: true });
  const wallet = screen(page, 'Wallet');
  await button(wallet, 'Actualiser').tap();
  const balance = amounts.reduce((sum, amount) => sum + amount);
  await expect(role(wallet, 'region', 'Solde')).toContainText(`${balance} fcfa`);
  await expect(role(wallet, 'article')).toContainText(amounts.map(amount => `${Math.abs(amount)} fcfa`));
  expect((await simulator.state()).driver).toMatchObject({ balance, points: 150 });
  await backHome(page);
}

async function signOut(page: Page) {
  await button(page, 'Menu').tap();
  await button(page, 'Profil').tap();
  await button(page, /^Déconnexion/).tap();
  await button(page, 'Oui').tap();
  await screen(page, 'LoginPage').waitFor();
}

test('a new driver works with every subject, and leaves nothing to the next one', async ({ page, simulator }) => {
  await signInAs(page, AFI);
  await completeAccount(page, simulator);
  await topUp(page);
  await role(page, 'switch', 'En ligne').tap();
  const ride = await drive(page, simulator);
  await shareTrip(page, simulator);
  await rentOut(page, simulator);
  const school = await takeToSchool(page, simulator);
  await takePrize(page, simulator);
  await withdraw(page);
  await compareBooks(page, simulator, [-500, school, ride, 2000]);
  await signOut(page);
  expect(await remains(page)).not.toMatch(/Afi|Mensah|1000002|BR 1234|Merveille|Je descends|Je suis en bas|Dantokpa/);

  await signInAs(page, SENAN);
  await backHome(page, /^Trajets 0$/, /^Scores 0$/);
  await button(page, 'Location').tap();
  await expect(role(page, 'article')).toHaveText([/Prado/]);
  await backHome(page);
  await button(page, /^Messages et notifications/).tap();
  await text(page, 'Aucune notification.').waitFor();
  await role(page, 'tab', 'Messages').tap();
  await text(page, 'Aucune discussion.').waitFor();
});
