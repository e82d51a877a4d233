// The wallet page: what is in it, and the ways to top it up and to have money paid out.
import { makeAutoObservable, reaction } from 'mobx';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import { every, onReturn } from '../../flow/repeat';
import { checkInternetProvider } from '../../holders/CheckInternetProvider';
import { runsOf } from '../../lib/runs';
import { clock } from '../../phone/clock';
import type { WalletResponse } from '../../records/money';
import { cardPayments } from '../../services/card-payments';
import { readLine } from './lines';

/** What the platform has still to hear of card payments comes first, unless that takes long. */
async function ask(): Promise<WalletResponse> {
  await Promise.race([cardPayments.settle(), new Promise<void>(done => clock.after(4000, done))]);
  return repository.getUserWallet();
}

export class _WalletState {
  readonly reading: Reading<WalletResponse>;

  constructor(page: Page) {
    this.reading = new Reading(page, ask);
    makeAutoObservable(this, { reading: false }, { autoBind: true });
    const { renew } = this.reading;
    every(page, 5000, async () => (await repository.isMoneyAwaited()) && renew(), { covered: false });
    // Passengers, operators and the platform pay meanwhile.
    onReturn(page, (_, wasAway) => wasAway && renew());
    const { signal } = page;
    reaction(
      () => checkInternetProvider.isConnected,
      online => online && this.reload(),
      { signal },
    );
    reaction(
      () => cardPayments.reported,
      () => void renew(),
      { signal },
    );
  }

  /** Only with its id can money be put into it. */
  get wallet(): { id: number; solde: number } | undefined {
    const { id, solde = 0 } = this.reading.answer?.wallet ?? {};
    return id === undefined ? undefined : { id, solde };
  }
  /** The lines in the platform's order, under the days that are written in them. */
  get days() {
    const lines = (this.reading.answer?.transactions ?? []).flatMap(readLine);
    return runsOf(lines, ({ date }) => date.startOfDay().ms);
  }

  reload(): void {
    this.reading.forget();
    void this.reading.load();
  }
  async topUp(): Promise<void> {
    if (!this.wallet) return;
    await nav.push('CreditWallet', { idWallet: this.wallet.id });
    this.reload();
  }
  async withdraw(): Promise<void> {
    await nav.push('RetraitWallet', { solde: this.wallet?.solde ?? 0 });
    this.reload();
  }
}
