// The driver's wallet: its balance and its lines, as the platform last told them.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../data/repository';
import { Latest } from '../flow/latest';
import { clock } from '../phone/clock';
import type { WalletResponse } from '../records/money';
import { cardPayments } from '../services/card-payments';

/** What the platform has still to hear of card payments comes first, unless that takes long. */
async function ask(): Promise<WalletResponse | undefined> {
  await Promise.race([cardPayments.settle(), new Promise<void>(done => clock.after(4000, done))]);
  try {
    return await repository.getUserWallet();
  } catch (error) {
    console.warn(`The wallet was not loaded. ${String(error)}`);
    return undefined;
  }
}

/** Until when money may still come in, in ms since 1970: a driver who pays by phone has yet to type their PIN. */
let awaitedUntil = 0;
export const awaitMoney = (): void => void (awaitedUntil = clock.now() + 300_000);

export class WalletProvider {
  isLoading = true;
  /** As last told: after a failure it stays. */
  response: WalletResponse | undefined;
  readonly #latest = new Latest();

  constructor() {
    makeAutoObservable(this, { response: observableRef }, { autoBind: true });
  }

  /** Asks once more; what is shown stays meanwhile. */
  load(): Promise<void> {
    return this.#latest.take(ask, this.take);
  }
  reload(): Promise<void> {
    this.isLoading = true;
    return this.load();
  }

  /** To be called every few seconds. */
  lookForMoney(): Promise<void> | undefined {
    return clock.now() < awaitedUntil ? this.load() : undefined;
  }

  private take(response: WalletResponse | undefined): void {
    if (response) this.response = response;
    this.isLoading = false;
  }
}
