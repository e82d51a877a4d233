// Signing up, a forgotten password, a new one, and the end of an account.
import { allowed, chooseLanguage, fillSignIn, signIn } from './driver';
import { bodies, button, field, fillIn, label, pressBack, role, screen, screens, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { kept } from './modules';
import { pass, read } from './time';
import { translatePages } from './translation';

test.use(allowed);

test('a new driver signs up in three steps, also where the browser translates pages', async ({ page, simulator }) => {
  await translatePages(page);
  const registrations = watchRequests(page, '/auth/register/vtc');
  const signIns = watchRequests(page, '/auth/login/zentaxi');
  const numbers = watchRequests(page, '/auth/exist');
  await page.goto('/signup');
  const next = button(page, 'Suivant');
  const refuses = async (fault: string) => {
    await next.tap();
    await expect(text(page, fault, { exact: true })).toBeVisible();
  };

  const tel = field(page, 'Numéro de téléphone');
  await refuses('Veuillez entrer votre numéro de téléphone');
  await tel.fill('97000011');
  await refuses('Veuillez rajouter 01 devant le numéro de téléphone');
  expect(numbers).toEqual([]);
  await tel.fill('0161000001');
  await refuses('Ce numéro de téléphone est déjà utilisé.');
  await tel.fill('0197000011');
  await next.tap();

  await refuses('Veuillez entrer votre nom');
  await expect(field(page, 'Nom')).toBeFocused();
  await fillIn(page, { Nom: 'Dossou ', Prénom: 'Kossi', Email: 'kossi' });
  await refuses('Veuillez entrer une adresse email valide.');
  await field(page, 'Email').fill('koffi.dossou@exemple.bj');
  await refuses('Cette adresse email est déjà utilisée.');
  await field(page, 'Email').fill('kossi@exemple.bj');
  // The phone closes the app, and keeps no password.
  await expect.poll(async () => JSON.stringify(await kept(page, 'typed'))).toContain('kossi@exemple.bj');
  await page.goto('/signup');
  await expect(tel).toHaveValue('0197000011');
  await next.tap();
  await expect(field(page, 'Prénom')).toHaveValue('Kossi');
  await next.tap();

  const password = field(page, 'Mot de passe');
  const confirmation = field(page, 'Confirmer le mot de passe');
  await password.fill('abcdefgh');
  await expect(role(page, 'listitem').filter({ hasText: 'Un caractère spécial / chiffre' })).toHaveAttribute(
    'data-kept',
    'false',
  );
  await refuses('Le mot de passe ne respecte pas les critères requis');
  await password.fill('abcdefg1');
  await confirmation.fill('Abcdefg1');
  await refuses('Les mots de passe ne sont pas identiques');
  await confirmation.fill('abcdefg1');

  // The back key leads to the first step, where everything is as it was.
  await pressBack(page);
  await expect(tel).toHaveValue('0197000011');
  await next.tap();
  await expect(field(page, 'Email')).toHaveValue('kossi@exemple.bj');
  await next.tap();
  await expect(confirmation).toHaveValue('abcdefg1');

  await next.tap();
  await expect(button(page, 'Accepter')).toBeDisabled();
  await button(page, 'Annuler').tap();
  expect(registrations).toEqual([]);

  await simulator.network.nextAnswer({ path: '/auth/register/vtc', status: 409, body: { message: 'Déjà pris.' } });
  await next.tap();
  await label(page, "J'accepte les conditions d'utilisation").tap();
  await button(page, 'Accepter').tap();
  await expect(text(page, 'Déjà pris.')).toBeVisible();
  expect(signIns).toEqual([]);

  await next.tap();
  await button(page, 'Accepter').tap();
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
  expect(bodies(registrations)[1]).toEqual({
    lastname: 'Dossou',
    firstname: 'Kossi',
    email: 'kossi@exemple.bj',
    tel: '0197000011',
    indicatifTel: '+229',
    password: 'abcdefg1',
  });
  expect(bodies(signIns)).toEqual([{ username: '+2290197000011', password: 'abcdefg1' }]);
});

test('a number that the browser fills in by itself brings its country', async ({ page }) => {
  await page.goto('/signup');
  const number = field(page, 'Numéro de téléphone');
  await number.waitFor();
  const browser = await page.context().newCDPSession(page);
  const { root } = await browser.send('DOM.getDocument');
  const { nodeId } = await browser.send('DOM.querySelector', { nodeId: root.nodeId, selector: '[type=tel]' });
  const { node } = await browser.send('DOM.describeNode', { nodeId });
  const address = { fields: [{ name: 'PHONE_HOME_WHOLE_NUMBER', value: '+22890000001' }] };
  await browser.send('Autofill.trigger', { fieldId: node.backendNodeId, address });
  await expect(number).toHaveValue('90000001');
  await expect(button(page, 'Choisir votre indicatif (+228)')).toBeVisible();
});

test('an answer for a step that the driver has left changes nothing', async ({ page, simulator }) => {
  await page.goto('/signup');
  await field(page, 'Numéro de téléphone').fill('0197000011');
  await simulator.network.nextAnswer({ path: '/auth/exist', held: true });
  await button(page, 'Suivant').tap();
  // Hides "please wait"; the question is still on its way.
  await pressBack(page);
  const answered = page.waitForResponse('**/auth/exist');
  await field(page, 'Numéro de téléphone').fill('0197000012');
  await simulator.network.letGo();
  await answered;
  await page.waitForTimeout(200);
  await expect(field(page, 'Numéro de téléphone')).toBeVisible();
});

test('a forgotten password is replaced by way of a code', async ({ page, simulator }) => {
  const requests = watchRequests(page, '/password-forgotten');
  const checks = watchRequests(page, '/verify-code');
  const request = screen(page, 'ForgotPasswordPage');
  const reset = screen(page, 'ResetPasswordStepsPage');
  const box = (number: number) => field(reset, `Chiffre ${number}`);
  const latestCode = async () => (await simulator.state()).codes.at(-1)!.code;

  await page.goto('/login');
  await button(page, 'Mot de passe oublié ?').tap();
  await field(request, 'Numéro de téléphone').fill('0161000001');
  await button(request, 'Continuer').tap();
  await button(page, /^WhatsApp/).tap();
  await expect(text(page, 'Un code a été envoyé par WhatsApp')).toBeVisible();
  expect(bodies(requests)).toEqual([{ telephone: '0161000001', indicatif: '+229', mode: 'whatsapp' }]);

  await expect(box(1)).toBeFocused();
  await page.keyboard.type('00000', { delay: 30 });
  await expect(text(page, 'Le code saisi est incorrect.')).toBeVisible();
  await expect(box(5)).toHaveValue('0');

  // The phone closes the app while the driver looks for the code.
  await page.goto('/');
  await expect(text(page, 'Un code a été envoyé par WhatsApp')).toBeVisible();
  await expect(box(5)).toHaveValue('');
  await pass(page, 301);
  await button(page, 'Renvoyer le code').tap();
  await expect(text(page, 'Code expire dans: 05:00')).toBeVisible();
  await expect(box(1)).toHaveValue('');
  await expect(box(1)).toBeFocused();
  await page.keyboard.type(await latestCode(), { delay: 30 });

  const password = field(reset, 'Mot de passe');
  const confirmation = field(reset, 'Confirmer le mot de passe');
  await password.fill('nouveau1!');
  await confirmation.fill('nouveau1!');
  await button(page, 'Confirmer').tap();
  await expect(text(page, 'Veuillez entrer un mot de passe valide')).toBeVisible();
  expect(checks).toHaveLength(2);
  await password.fill('Nouveau1!');
  await confirmation.fill('Nouveau1!');
  await button(page, 'Confirmer').tap();
  await read(page, 'Mot de passe réinitialisé avec succès');
  await expect.poll(() => screens(page)).toEqual(['LoginPage']);

  const login = screen(page, 'LoginPage');
  await fillSignIn(page, '0161000001');
  await expect(text(page, 'Identifiants incorrects. Veuillez réessayer.')).toBeVisible();
  await field(login, 'Mot de passe').fill('Nouveau1!');
  await button(login, 'Connexion').tap();
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
});

test('a new password outlives a lost connection, and closes only its own page', async ({ page, phone, simulator }) => {
  const changes = watchRequests(page, '/edit-password');
  await signIn(page);
  await button(page, 'EditPassword').tap();
  const password = field(page, 'Nouveau mot de passe');
  await password.fill('nouveau12');
  await field(page, 'Confirmer le mot de passe').fill('nouveau12');
  await phone.setOnline(false);
  await expect(text(page, 'Connexion internet non disponible...')).toBeVisible();
  await phone.setOnline(true);
  await expect(password).toHaveValue('nouveau12');

  await simulator.network.nextAnswer({ path: '/edit-password', status: 500 });
  await button(page, 'Suivant').tap();
  await expect(text(page, 'Une erreur est survenue.')).toBeVisible();
  await button(page, 'Suivant').tap();
  const changed = text(page, 'Votre mot de passe a bien été changé.');
  await expect(changed).toBeVisible();
  expect(changes).toHaveLength(2);
  await pressBack(page);
  await button(page, 'AboutPage').tap();
  await pass(page, 5);
  await expect(changed).toBeHidden();
  await expect.poll(() => screens(page)).toEqual(['DevelopmentPage', 'AboutPage']);
});

test('English speakers find French again while they sign up', async ({ page }) => {
  await page.goto('/signup');
  await chooseLanguage(page, 'en');
  await page.goto('/signup');
  await expect(button(page, 'Next')).toBeVisible();
  await text(page, 'Language (English)').tap();
  await role(page, 'menuitem', 'FR').tap();
  await expect(button(page, 'Suivant')).toBeVisible();
  await expect(text(page, 'Langue (Français)')).toBeVisible();
});

test('the terms are read page by page, and an account ends with its session', async ({ page, simulator }) => {
  const removals = watchRequests(page, '/user/delete');
  await signIn(page);
  await button(page, 'AboutPage').tap();
  await button(page, "Conditions d'utilisation").tap();
  const terms = screen(page, 'AboutCguPage');
  await role(terms, 'link', 'politique de confidentialité').tap();
  await expect(role(terms, 'heading', 'Politique de confidentialité')).toBeVisible();
  await pressBack(page);
  await expect(role(terms, 'heading', 'Conditions générales d’utilisation')).toBeVisible();
  await pressBack(page);

  const remove = button(page, 'Supprimer mon compte');
  await remove.tap();
  await button(page, 'NON').tap();
  expect(removals).toEqual([]);
  await simulator.network.nextAnswer({ path: '/user/delete', status: 500 });
  await remove.tap();
  await button(page, 'OUI').tap();
  await expect(text(page, 'Une erreur est survenue.')).toBeVisible();
  await remove.tap();
  await button(page, 'OUI').tap();
  await read(page, 'Votre compte a été supprimé.');
  await expect.poll(() => screens(page)).toEqual(['LoginPage']);
  await page.goto('/');
  await expect(text(page, 'Bienvenue sur Kavindo')).toBeVisible();
});
