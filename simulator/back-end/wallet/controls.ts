// Puts a balance on the driver's wallet.
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';

export function walletControls({ wallet }: World, whom: Whom) {
  return {
    set({ driver, balance, minimum }: ForDriver & { balance?: number; minimum?: number }) {
      const owner = whom.driver(driver);
      if (minimum !== undefined) wallet.setMinimum(owner.id, minimum);
      const change = balance === undefined ? 0 : balance - wallet.balance(owner);
      if (!change) return;
      const line = { title: 'Régularisation', way: 'PORTEFEUILLE' };
      wallet.book(owner, { ...line, amount: Math.abs(change), incoming: change > 0 });
    },
  };
}
