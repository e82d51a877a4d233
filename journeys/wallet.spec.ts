// The driver's money: what is in the wallet, and every way in and out of it.
import { allowed, signIn } from './driver';
import { button, role, screen, text } from './find';
import { expect, test } from './fixtures';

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
