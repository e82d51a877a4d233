// The driver's money: what is in the wallet, and every way in and out of it.
import type { Page, Request } from '@playwright/test';
import { allowed, signIn } from './driver';
import { bodies, button, field, pressBack, role, screen, screens, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { pass, read } from './time';
import { swipe } from './touch';

test.use(allowed);

const WALLET = '/wallet-new';

test('the wallet shows its balance and its lines, and says when they do not come', async ({ page, simulator }) => {
  await simulator.wallet.set({ balance: 600 });
  await signIn(page);
  await simulator.network.nextAnswer({ path: WALLET, status: 500, body: {} });
  await page.goto('/wallet');
  const wallet = screen(page, 'Wallet');
  await expect(text(wallet, 'Une erreur est survenue. Veuillez réessayer.')).toBeVisible();
  await button(wallet, 'Actualiser').tap();
  await expect(role(wallet, 'region', 'Solde')).toContainText('600 fcfa');
  await expect(role(wallet, 'article').first()).toContainText('RÉGULARISATION');
  // A driver who has just paid must not take the former balance for the new one.
  await simulator.network.nextAnswer({ path: WALLET, status: 503, body: {} });
  await button(wallet, 'Actualiser').tap();
  await expect(text(wallet, 'Une erreur est survenue. Veuillez réessayer.')).toBeVisible();
  await expect(role(wallet, 'region', 'Solde')).toHaveCount(0);

  const line = { montant: 1500, statut: 'PAYER', sens: 'ENTREE', sousType: 'Recharge' };
  const day = (date: string) => ({ ...line, date });
  const transactions = ['2024-03-04T10:00:00Z', '2024-03-05T23:30:00Z', '2024-03-04T09:00:00Z'].map(day);
  await simulator.network.nextAnswer({ path: WALLET, body: { wallet: { id: 1 }, transactions } });
  await button(wallet, 'Actualiser').tap();
  await expect(role(wallet, 'heading', { level: 2 })).toHaveText(['4/03/2024', '5/03/2024', '4/03/2024']);
  await expect(text(wallet, 'mer., 06/03/2024 00h30')).toBeVisible();
  await expect(role(wallet, 'region', 'Solde')).toContainText('0 fcfa');
});

test('a withdrawal leaves something in the wallet, and shows up among the transfers', async ({ page, simulator }) => {
  await simulator.wallet.set({ balance: 600 });
  await signIn(page);
  const sent = watchRequests(page, '/wallet/demande-virement');
  await page.goto('/wallet');
  await button(page, 'Retirer').tap();
  const form = screen(page, 'RetraitWallet');
  for (const [amount, fault] of [
    ['499', 'Veuillez entrer un montant supérieur ou égal au montant minimum.'],
    ['501', 'Veuillez maintenir un solde minimum de 100 sur votre portefeuille.'],
  ] as const) {
    await field(form, 'Montant à retirer').fill(amount);
    await button(form, 'Retirer').tap();
    await expect(text(page, fault)).toBeVisible();
  }
  await button(form, '500 FCFA').tap();
  await button(form, 'Retirer').tap();
  await expect(text(form, 'Félicitations')).toBeVisible();
  expect(bodies(sent)).toEqual([{ montant: 500 }]);

  await page.goto('/transactions');
  const transfer = role(page, 'article');
  await expect(transfer).toContainText(/Aujourd'hui.*500 FCFA.*En attente/);
  await simulator.wallet.settle({ paid: true });
  await swipe(transfer, { y: 250 });
  await expect(transfer).toContainText('Payé');
});

test('an impatient driver withdraws once, and hears of it also when the answer is lost', async ({
  page,
  simulator,
}) => {
  await simulator.wallet.set({ balance: 5000 });
  await signIn(page);
  await simulator.network.nextAnswer({ path: '/wallet/demande-virement', held: true, closed: true });
  await page.goto('/wallet');
  await button(page, 'Retirer').tap();
  const form = screen(page, 'RetraitWallet');
  await button(form, '1000 FCFA').tap();
  await button(form, 'Retirer').tap();
  const dialog = text(page, 'Veuillez patienter...');
  await dialog.waitFor();
  await pressBack(page);
  await expect(dialog).toHaveCount(0);
  await button(form, 'Retirer').tap();
  await dialog.waitFor();
  await simulator.network.letGo();
  await expect(text(form, 'Félicitations')).toBeVisible();
  expect(await simulator.wallet.waiting()).toHaveLength(1);
});

/** From the wallet to the page on which it is topped up. */
async function openTopUp(page: Page, way: string, amount: string) {
  await button(screen(page, 'Wallet'), 'Recharger').tap();
  const form = screen(page, 'CreditWallet');
  await button(form, way).tap();
  await button(form, amount).tap();
  return form;
}
const balance = (page: Page) => role(screen(page, 'Wallet'), 'region', 'Solde');

test('MTN MoMo: a top-up arrives once, wherever its driver is by then', async ({ page, simulator }) => {
  const MOMO = '/wallet/credit/momo';
  await simulator.wallet.set({ balance: 1000 });
  await signIn(page);
  const sent = watchRequests(page, MOMO);
  await page.goto('/wallet');
  const pay = async (amount: string) => {
    await button(await openTopUp(page, 'MTN MoMo', amount), 'Recharger').tap();
    await button(page, 'Confirmer').tap();
  };
  await simulator.network.nextAnswer({ path: MOMO, lost: true });
  await pay('2000');
  const done = screen(page, 'CreditWalletSuccess');
  await expect(text(done, /^2\s000 FCFA$/)).toBeVisible();
  const body = { idWallet: expect.any(Number), montant: 2000, indicatifTel: '+229', tel: '0161000001' };
  expect(bodies(sent)).toEqual([body, body]);
  await button(done, 'Retour').tap();
  await expect(balance(page)).toContainText('3000');

  await simulator.network.nextAnswer({ path: MOMO, held: true });
  await pay('500');
  await text(page, 'Veuillez patienter...').waitFor();
  await pressBack(page);
  await button(screen(page, 'CreditWallet'), 'Retour').tap();
  await expect(balance(page)).toContainText('3000');
  // The operator waits for the driver's PIN.
  await pass(page, 60);
  await simulator.network.letGo();
  await expect(text(page, "Demande de recharge de 500 FCFA : c'est fait.")).toBeVisible();
  await pass(page, 6);
  await expect(balance(page)).toContainText('3500');
});

test('FedaPay: the checkout goes on through a gap in the network, and only its button leads back', async ({
  page,
  phone,
  simulator,
}) => {
  await simulator.wallet.set({ balance: 1000 });
  await signIn(page, '/wallet');
  await button(await openTopUp(page, 'FedaPay', '1000'), 'Recharger').tap();
  const number = field(page, 'Numéro de téléphone');
  await number.fill('');
  await button(page, 'Confirmer').tap();
  await expect(text(page, 'Veuillez entrer un numéro')).toBeVisible();
  await number.fill('0194000000');
  await button(page, 'Confirmer').tap();
  const checkout = screen(page, 'Fedapay');
  const vendor = checkout.locator('iframe').contentFrame();
  await expect(text(vendor, '1000 FCFA')).toBeVisible();
  await pressBack(page);
  await phone.setOnline(false);
  await expect(text(page, 'Connexion internet non disponible...')).toBeVisible();
  await phone.setOnline(true);
  await text(vendor, 'Payer').tap();
  await expect(text(vendor, 'Paiement accepté')).toBeVisible();
  await pressBack(page);
  await button(checkout, 'Retour au portefeuille').tap();
  await expect(balance(page)).toContainText('2000');
  await pressBack(page);
  await expect(screen(page, 'Wallet')).toHaveCount(0);
});

test('T-Money: the driver waits for the operator, or leaves and is not called back', async ({ page, simulator }) => {
  await simulator.wallet.set({ balance: 1000 });
  await signIn(page, '/');
  const openMenu = async (entry: string) => {
    await button(page, 'Menu').tap();
    await button(page, entry).tap();
  };
  const dialog = text(page, 'Veuillez patienter...');
  const pay = async () => {
    const answer = page.waitForResponse(/tmoney/);
    await button(await openTopUp(page, 'T-Money', '500'), 'Recharger').tap();
    await (await answer).finished();
  };
  await openMenu('Portefeuille');
  await pay();
  await pass(page, 29);
  await expect(dialog).toBeVisible();
  await pass(page, 1);
  await expect(balance(page)).toContainText('1500');

  await pay();
  await dialog.waitFor();
  await pressBack(page);
  await expect(balance(page)).toBeVisible();
  await button(screen(page, 'Wallet'), 'Retour').tap();
  await openMenu('Virements');
  const transfers = role(screen(page, 'HistoriqueRemboursements'), 'heading', 'Aucun remboursement');
  await transfers.waitFor();
  await pass(page, 31);
  await expect(transfers).toBeVisible();
});

test('money that comes after the phone has closed the app shows up by itself', async ({ page, simulator }) => {
  await simulator.wallet.set({ balance: 1000 });
  await signIn(page, '/wallet');
  await button(await openTopUp(page, 'T-Money', '500'), 'Recharger').tap();
  await expect.poll(() => simulator.wallet.waiting()).toHaveLength(1);
  await page.goto('/wallet');
  await expect(balance(page)).toContainText('1000');
  await pass(page, 25);
  await expect(balance(page)).toContainText('1500');
});

test.describe('by card', () => {
  const BEGIN = '/wallet/credit/stripe';
  const END = '/wallet/credit/stripe-update';
  const PAID = '4242 4242 4242 4242';
  const DECLINED = '4000 0000 0000 0002';
  const ASKS_BANK = '4000 0000 0000 3220';
  const WAIT = /^Paiement en cours de vérification/;

  const sheet = (page: Page) => role(page, 'dialog', 'Paiement par carte');
  async function payBy(page: Page, card: string) {
    await field(sheet(page).locator('iframe').contentFrame(), 'Numéro de carte').fill(card);
    await button(sheet(page), /^Payer 1\s050 FCFA$/).tap();
  }
  /** The calls of card payments; the end of one comes after its beginning. */
  const watchCards = (page: Page) => watchRequests(page, BEGIN);
  const ends = (sent: Request[]) => bodies(sent).flatMap(({ statut }) => statut ?? []);

  test.beforeEach(async ({ page, simulator }) => {
    await simulator.wallet.set({ balance: 1000 });
    await signIn(page);
  });
  const openSheet = async (page: Page) => {
    await button(await openTopUp(page, 'Visa', '1000'), 'Recharger').tap();
    await sheet(page).waitFor();
  };

  test('the card is charged with the fee, and the wallet credited without it', async ({ page }) => {
    const sent = watchCards(page);
    await page.goto('/');
    await button(page, 'Menu').tap();
    await button(page, 'Portefeuille').tap();
    await openSheet(page);
    await payBy(page, PAID);
    const done = screen(page, 'CreditWalletSuccess');
    await expect(text(done, /^1\s000 FCFA$/)).toBeVisible();
    await button(done, 'Retour').tap();
    await expect(balance(page)).toContainText('2000');
    const topUp = { idWallet: expect.any(Number), montant: 1000 };
    const end = { factureId: expect.any(String), idTransaction: expect.any(Number), statut: 'PAYER' };
    expect(bodies(sent)).toEqual([topUp, { ...end, ...topUp }]);
  });

  test('a declined card can be followed by another, or by nothing', async ({ page }) => {
    const sent = watchCards(page);
    await page.goto('/wallet');
    await openSheet(page);
    await payBy(page, DECLINED);
    await expect(text(sheet(page), 'Votre carte a été refusée.')).toBeVisible();
    await pressBack(page);
    await expect(text(page, 'Transaction non effectuée')).toBeVisible();
    expect(ends(sent)).toEqual(['ERROR']);

    await button(screen(page, 'CreditWallet'), 'Recharger').tap();
    await payBy(page, DECLINED);
    await expect(text(sheet(page), 'Votre carte a été refusée.')).toBeVisible();
    await payBy(page, ASKS_BANK);
    const bank = page.frameLocator('iframe[title=Banque]');
    await text(bank, 'Votre banque').waitFor();
    // The card may be charged at any moment.
    await pressBack(page);
    await button(bank, 'Confirmer').tap();
    await expect(screen(page, 'CreditWalletSuccess')).toBeVisible();
    expect(ends(sent)).toEqual(['ERROR', 'PAYER']);
    const [first, , second] = await Promise.all(sent.map(async request => (await request.response())!.json()));
    expect(first.result.id).not.toBe(second.result.id);
  });

  test('a card that was charged is credited once the platform hears of it', async ({ page, simulator }) => {
    await page.goto('/wallet');
    await openSheet(page);
    await simulator.network.answer({ path: END, status: 500, body: {} });
    await payBy(page, PAID);
    await expect(text(page, WAIT)).toBeVisible();
    await expect(role(page, 'article').first()).toContainText('1000 fcfa');
    await expect(role(role(page, 'article').first(), 'img', 'En attente')).toBeVisible();
    await expect(balance(page)).toContainText('1000');
    await expect(text(page, 'Transaction non effectuée')).toHaveCount(0);

    await simulator.network.forgetAnswers();
    await page.goto('/wallet');
    await expect(balance(page)).toContainText('2000');
  });

  test('the phone closes the app while the driver answers their bank', async ({ page, simulator }) => {
    await page.goto('/wallet');
    await openSheet(page);
    await payBy(page, ASKS_BANK);
    const bank = page.frameLocator('iframe[title=Banque]');
    await text(bank, 'Votre banque').waitFor();
    await page.goto('/wallet');
    await expect(role(role(page, 'article').first(), 'img', 'En attente')).toBeVisible();
    await simulator.wallet.answerBank({ isTheirs: true });
    // A question that is under way when the time jumps counts as unanswered, and comes again.
    await expect(async () => {
      await pass(page, 60);
      await expect(balance(page)).toContainText('2000', { timeout: 3000 });
    }).toPass();
  });

  test('without the vendor’s library nothing begins, and the other ways go on', async ({ page, simulator }) => {
    const sent = watchCards(page);
    await simulator.network.nextAnswer({ path: '/simulator/payments/stripe.js', none: true });
    await page.goto('/wallet');
    const form = await openTopUp(page, 'Visa', '1000');
    await button(form, 'Recharger').tap();
    await read(page, 'Une erreur est survenue lors de la création de la requête');
    expect(sent).toEqual([]);
    await button(form, 'Recharger').tap();
    await payBy(page, PAID);
    await expect(screen(page, 'CreditWalletSuccess')).toBeVisible();
  });
});

test('the referral code is copied and shared, and a member reminded by a driver with a whole profile', async ({
  context,
  page,
  simulator,
}) => {
  await context.grantPermissions([...allowed.permissions, 'clipboard-read', 'clipboard-write']);
  await page.addInitScript(() => {
    const share = async ({ text }: ShareData) => void (document.body.dataset.shared = text);
    Object.defineProperty(navigator, 'share', { value: share });
  });
  await simulator.accounts.reviewPhoto({ photo: 'cni', state: 'attente_validation' });
  await signIn(page);
  const path = '/google.firestore.v1.Firestore/Listen/channel';
  await simulator.network.answer({ path, none: true });
  await page.goto('/parainage_home');
  const referral = screen(page, 'ParainageHome');
  const code = await role(referral, 'status', 'Code parrainage').textContent();
  await button(referral, 'Copier le code').tap();
  await expect(text(page, 'Code de parrainage copié !')).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(`Mon code de parrainage Kavindo: ${code}`);
  await button(referral, 'Partagez').tap();
  await expect(page.locator('body')).toHaveAttribute(
    'data-shared',
    new RegExp(`\\*Utilise mon code\\* : ${code} \n\n`),
  );

  // As long as nobody knows with whom the driver has written, there is no way to a conversation.
  await expect(text(referral, "Filleuls n'ayant pas effectué de courses")).toBeVisible();
  await expect(button(referral, 'Relancer')).toHaveCount(0);
  await simulator.network.forgetAnswers();
  const remind = button(referral, 'Relancer').first();
  await expect(async () => {
    await pass(page, 30);
    await expect(remind).toBeVisible({ timeout: 3000 });
  }).toPass();
  await remind.tap();
  const question = role(page, 'dialog', 'Informations manquantes');
  await expect(text(question, /^•/)).toHaveText(["• Pièce d'identité"]);
  await button(question, 'Fermer').tap();

  await simulator.accounts.reviewPhoto({ photo: 'cni', state: 'valide' });
  await page.goto('/development');
  await button(page, 'Déconnexion').tap();
  await button(page, 'Se connecter').waitFor();
  await signIn(page);
  await page.goto('/parainage_home');
  await remind.evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
  // Over each conversation lies a warning of fraud.
  await screen(page, 'AlertFraud').waitFor();
  expect((await screens(page)).slice(-3)).toEqual(['ParainageHome', 'InboxItem', 'AlertFraud']);
});
