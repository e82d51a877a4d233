// Who the others are, and how everybody travels.
import { acceptRide, allowed, signIn, signInAs, tellHabits } from './driver';
import { bodies, button, field, label, pressBack, role, screen, screens, settled, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { pass, read } from './time';
import { tapTwice } from './touch';

test.use(allowed);

test('a new driver answers eight questions with eight taps, and is never asked again', async ({ page, simulator }) => {
  await signInAs(page, '0161000002');
  const questions = screen(page, 'PreferencesUpdaterPage');
  const step = (number: number) => expect(text(questions, `Étape ${number} sur 8`)).toBeVisible();
  const sent = watchRequests(page, '/preferences');
  const puts = () => bodies(sent.filter(request => request.method() === 'PUT'));
  await step(1);
  await expect(questions.locator('section button')).toHaveCount(4);

  await tapTwice(button(questions, 'Conducteur moto'));
  await step(2);
  await page.waitForTimeout(600);
  await step(2);
  await button(questions, 'Retourner au menu principal').tap();
  await step(1);

  const answers = ['Conducteur moto', 'Une femme', "Selon l'envie", 'Oui, toujours', 'Non, jamais', "Selon l'envie"];
  for (const answer of [...answers, 'Oui, toujours']) await button(questions, answer).tap();
  await step(8);
  await simulator.network.nextAnswer({ path: '/preferences', status: 500 });
  await button(questions, 'Non, jamais').tap();
  await read(page, 'Une erreur est survenue lors de la mise à jour des préférences.');
  await step(8);
  await button(questions, 'Non, jamais').tap();
  await text(page, 'Préférences mis à jour avec succès').waitFor();
  expect(await screens(page)).toEqual(['HomePage', 'PreferencesUpdaterPage']);
  await pass(page, 5);
  await expect.poll(() => screens(page)).toEqual(['HomePage', 'ForceUpdateProfilIdentity']);
  const body = {
    userType: 'CONDUCTEUR',
    genre: 'F',
    enjoyMusicInCar: 'DEPEND',
    discussInCar: 'ALWAYS',
    smokeInCar: 'NEVER',
    eatInCar: 'DEPEND',
    acceptPeopleDisabilities: 'ALWAYS',
    tolerateStops: 'NEVER',
  };
  expect(puts()).toEqual([body, body]);
});

test('the profile tells how its driver travels, and takes new answers', async ({ page }) => {
  await signIn(page, '/profil');
  const profile = screen(page, 'ProfilPage');
  await button(profile, /^Musique en voiture/).tap();
  await expect(text(role(page, 'dialog', 'Préférences'), "J'écoute parfois la musique en voiture")).toBeVisible();
  await button(page, 'Modifier').tap();
  await tellHabits(page);
  await expect(button(profile, /^Fumer en voiture\s*Je fume parfois en voiture$/)).toBeVisible();
  await expect(role(page, 'dialog')).toHaveCount(0);
});

test('the driver looks at who gets on, and reports somebody', async ({ page, simulator }) => {
  await signIn(page, '/');
  await simulator.rides.request();
  await acceptRide(page);
  await button(page, /\d\/5$/).tap();
  const profile = screen(page, 'UserDetails');
  await expect(text(profile, /est un passager\.$/)).toBeVisible();
  await button(profile, /^Voir avis ici/).tap();
  await expect(role(profile, 'article').or(text(profile, 'Aucun avis.')).first()).toBeVisible();

  await button(profile, 'Signaler').tap();
  const report = screen(page, 'SignalTravel');
  const sent = watchRequests(page, '/signal-profil');
  await field(report, 'Expliquez-nous :').fill(' \n ');
  await button(report, 'Signaler').tap();
  await read(page, "Veuillez entrer l'explication");
  await field(report, 'Expliquez-nous :').fill(' Il a crié\nsur un enfant. ');
  await button(report, 'Signaler').tap();
  await read(page, 'Veuillez choisir une raison');
  await label(report, /^Un problème avec\s+le profil$/).check();
  await button(report, 'Signaler').tap();
  await read(page, 'Signalement reçu, nous enquêtons. Merci ! 🚀');
  await expect(button(profile, /^Fermer avis ici/)).toBeVisible();
  expect(bodies(sent)).toEqual([{ motif: 'Un problème avec  le profil', contenu: ' Il a crié\nsur un enfant. ' }]);
});

test('whoever writes to a stranger has told who they are, and finds the conversation again', async ({
  page,
  simulator,
}) => {
  const profile = screen(page, 'UserDetails');
  const meet = async () => {
    await signIn(page);
    await button(page, 'UserDetails').tap();
    await button(profile, 'Contacter').waitFor();
  };
  await simulator.accounts.reviewPhoto({ photo: 'cni', state: 'attente_validation' });
  await meet();
  await button(profile, 'Contacter').tap();
  const question = role(page, 'dialog', 'Informations manquantes');
  await expect(text(question, '•')).toHaveText(["• Pièce d'identité"]);
  await button(question, 'Oui').tap();
  await expect.poll(() => screens(page)).toEqual(['DevelopmentPage', 'UserDetails', 'ProfilPage']);

  await simulator.accounts.reviewPhoto({ photo: 'cni', state: 'valide' });
  await meet();
  await settled(page);
  await tapTwice(button(profile, 'Contacter'));
  await button(page, "C'est compris").tap();
  expect(await screens(page)).toEqual(['DevelopmentPage', 'UserDetails', 'InboxItem']);
  await field(page, 'Message').fill('Bonjour Ayaba');
  await button(page, 'Envoyer').tap();
  await expect(role(page, 'img', 'Envoyé')).toBeVisible();
  await pressBack(page);
  await button(profile, 'Contacter').tap();
  await button(page, "C'est compris").tap();
  await expect(text(page, 'Bonjour Ayaba')).toBeVisible();
});
