// The wallet page: what is in it, and the ways to top it up and to have money paid out.
import { makeAutoObservable, reaction } from 'mobx';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { every } from '../../flow/repeat';
import { checkInternetProvider } from '../../holders/CheckInternetProvider';
import { WalletProvider } from '../../holders/WalletProvider';
import { runsOf } from '../../lib/runs';
import { connectivity } from '../../phone/connectivity';
import { cardPayments } from '../../services/card-payments';
import { readLine } from './lines';

export class _WalletState {
  readonly provider = new WalletProvider();
  readonly #page: Page;

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable(this, { provider: false }, { autoBind: true });
    void this.provider.load();
    every(page, 5000, this.provider.lookForMoney, { covered: false });
    const isOnline = () => checkInternetProvider.isConnected;
    page.untilClosed(reaction(isOnline, online => online && this.reload()));
    page.untilClosed(
      reaction(
        () => cardPayments.told,
        () => void this.provider.load(),
      ),
    );
    page.untilClosed(connectivity.watch(online => online && this.hasFailed && this.reload()));
  }

  /** Only with its id can money be put into it. */
  get wallet(): { id: number; solde: number } | undefined {
    const { id, solde = 0 } = this.provider.response?.wallet ?? {};
    return id === undefined ? undefined : { id, solde };
  }
  get hasFailed(): boolean {
    return !this.provider.isLoading && !this.wallet;
  }
  /** The lines in the platform's order, under the days that are written in them. */
  get days() {
    const lines = (this.provider.response?.transactions ?? []).flatMap(readLine);
    return runsOf(lines, ({ date }) => date.startOfDay().ms);
  }

  reload(): void {
    void this.provider.reload();
  }
  async topUp(): Promise<void> {
    if (!this.wallet) return;
    await nav.push('CreditWallet', { idWallet: this.wallet.id });
    this.comeBack();
  }
  async withdraw(): Promise<void> {
    await nav.push('RetraitWallet', { solde: this.wallet?.solde ?? 0 });
    this.comeBack();
  }
  private comeBack(): void {
    if (this.#page.open) this.reload();
  }
}
