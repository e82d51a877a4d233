import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import { simulatePhone } from '../../phone/simulated';
import { WalletResponse } from '../../records/money';
import { User } from '../../records/account';
import { session } from '../../services/session';
import { _WalletState } from './Wallet.state';

test('whoever comes back to an open wallet sees what has been paid meanwhile', async () => {
  const phone = simulatePhone();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  const holding = (solde: number) => WalletResponse.fromJson({ wallet: { id: 1, solde } });
  const read = vi.spyOn(repository, 'getUserWallet').mockResolvedValue(holding(300));
  void nav.restart('Wallet');
  const state = new _WalletState(nav.top!);
  await phone.tick(0);
  phone.setVisible(false);
  read.mockResolvedValue(holding(5300));
  phone.setVisible(true);
  await phone.tick(0);
  expect(state.wallet?.solde).toBe(5300);
});
