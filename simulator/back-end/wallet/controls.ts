// Puts a balance on the driver's wallet, and ends what waits there.
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';

export function walletControls({ wallet }: World, whom: Whom) {
  const waiting = (driver?: number) =>
    wallet.waiting(whom.driver(driver)).map(({ id, title, way, amount }) => ({ id, title, way, amount }));
  return {
    waiting: ({ driver }: ForDriver = {}) => waiting(driver),
    /** Pays or refuses a waiting line, the newest one unless another is named. */
    settle({ driver, line = waiting(driver).at(-1)?.id ?? 0, paid }: ForDriver & { line?: number; paid: boolean }) {
      wallet.settle(line, paid);
    },
    /** What the owner of a card says to their bank, which asks about the newest payment. */
    answerBank: ({ isTheirs }: { isTheirs: boolean }) => wallet.intents.answerNewest(isTheirs),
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
