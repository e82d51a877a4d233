// The driver's money: what is in the wallet, and every way in and out of it.
import { allowed, signIn } from './driver';
import { bodies, button, field, pressBack, role, screen, text, watchRequests } from './find';
import { expect, test } from './fixtures';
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

test('a withdrawal without an answer is not sent again by an impatient driver', async ({ page, simulator }) => {
  await simulator.wallet.set({ balance: 5000 });
  await signIn(page);
  const sent = watchRequests(page, '/wallet/demande-virement');
  await simulator.network.nextAnswer({ path: '/wallet/demande-virement', delay: 3000, lost: true });
  await page.goto('/wallet');
  await button(page, 'Retirer').tap();
  const form = screen(page, 'RetraitWallet');
  await button(form, '1000 FCFA').tap();
  await button(form, 'Retirer').tap();
  const dialog = text(page, 'Veuillez patienter...');
  for (const again of [() => button(form, 'Retirer').tap(), () => pressBack(page)]) {
    await dialog.waitFor();
    await pressBack(page);
    await expect(dialog).toHaveCount(0);
    await again();
  }
  await expect(text(page, 'Pas de réponse. Vérifiez votre portefeuille avant de recommencer.')).toBeVisible();
  await expect(form).toHaveCount(0);
  await expect(role(page, 'article').first()).toContainText(/RETRAIT.*1000 fcfa/);
  expect(sent).toHaveLength(1);
});
