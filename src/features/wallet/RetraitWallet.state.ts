// Asks the platform to pay out a part of the balance.
import { makeAutoObservable } from 'mobx';
import { AmountEntry } from '../../flow/amount-entry';
import { openForm, send } from '../../flow/errand';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { keyOf } from '../../services/errands/errands';
import { withdrawal } from '../../services/errands/wallet';

export const MINIMUM = 500;
/** Stays in the wallet. */
const REST = 100;

export class _RetraitWalletState {
  readonly amount = new AmountEntry({ presets: [500, 1000, 2000, 2500, 5000, 10_000, 15_000, 20_000], follows: true });
  isTaken = false;
  readonly #page: Page<'RetraitWallet'>;

  constructor(page: Page<'RetraitWallet'>) {
    this.#page = page;
    makeAutoObservable(this, { amount: false }, { autoBind: true });
    // Whoever has typed another amount while the line was slow must not take it for the one that is paid out.
    openForm(page, keyOf(withdrawal, {}), { typed: () => this.amount.amount });
  }

  async send(): Promise<void> {
    const { amount } = this.amount;
    const fault = this.#faultOf(amount);
    if (fault) return void showMessage(fault, 'error');
    await send(this.#page, withdrawal, { montant: amount }, { succeeded: this.finish });
  }
  private finish(): void {
    this.amount.clear();
    this.isTaken = true;
  }

  #faultOf(amount: number): string | undefined {
    const { solde = 0 } = this.#page.needs;
    if (amount < MINIMUM) return t('Veuillez entrer un montant supérieur ou égal au montant minimum.');
    if (solde - amount >= REST) return undefined;
    return t('Veuillez maintenir un solde minimum de {rest} sur votre portefeuille.', { rest: REST });
  }
}
