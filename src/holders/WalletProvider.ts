// The driver's wallet: its balance and its lines, as the platform last told them.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../data/repository';
import { Latest } from '../flow/latest';
import type { WalletResponse } from '../records/money';

export class WalletProvider {
  isLoading = true;
  /** None after a failure. */
  response: WalletResponse | undefined;
  readonly #latest = new Latest();

  constructor() {
    makeAutoObservable(this, { response: observableRef }, { autoBind: true });
  }

  /** Asks once more; what is shown stays meanwhile. */
  load(): Promise<void> {
    const ask = () =>
      repository.getUserWallet().catch((error: unknown) => {
        console.warn(`The wallet was not loaded. ${String(error)}`);
        return undefined;
      });
    return this.#latest.take(ask, this.take);
  }
  reload(): Promise<void> {
    this.isLoading = true;
    return this.load();
  }

  private take(response: WalletResponse | undefined): void {
    this.response = response;
    this.isLoading = false;
  }
}
