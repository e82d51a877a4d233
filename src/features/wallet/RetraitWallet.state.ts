// Asks the platform to pay out a part of the balance.
import { makeAutoObservable } from 'mobx';
import { AmountEntry } from '../../flow/amount-entry';
import { send } from '../../flow/errand';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { withdrawal } from '../../services/errands/wallet';

export const MINIMUM = 500;
/** Stays in the wallet. */
const REST = 100;
export const takenText = () =>
  t(
    'Nous avons bien reçu votre demande de retrait. Vous pouvez vous attendre à recevoir une réponse dans un bref délai',
  );

export class _RetraitWalletState {
  readonly amount = new AmountEntry({ presets: [500, 1000, 2000, 2500, 5000, 10_000, 15_000, 20_000], follows: true });
  /** What the platform has taken the request for: the driver may have typed another amount while the line was slow. */
  taken: number | undefined;
  readonly #page: Page<'RetraitWallet'>;

  constructor(page: Page<'RetraitWallet'>) {
    this.#page = page;
    makeAutoObservable(this, { amount: false }, { autoBind: true });
  }

  async send(): Promise<void> {
    const { amount } = this.amount;
    const fault = this.#faultOf(amount);
    if (fault) return void showMessage(fault, 'error');
    await send(this.#page, withdrawal, { montant: amount }, { succeeded: () => this.finish(amount) });
  }
  private finish(amount: number): void {
    this.amount.clear();
    this.taken = amount;
  }

  #faultOf(amount: number): string | undefined {
    const { solde = 0 } = this.#page.needs;
    if (amount < MINIMUM) return t('Veuillez entrer un montant supérieur ou égal au montant minimum.');
    if (solde - amount >= REST) return undefined;
    return t('Veuillez maintenir un solde minimum de {rest} sur votre portefeuille.', { rest: REST });
  }
}
