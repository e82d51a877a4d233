// Which kinds of carpool trips the driver may publish: that depends on the deposit.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../../data/repository';
import { showMessageThen } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import { t } from '../../../lib/translation';
import type { Wizard } from './Wizard';

type Kind = 'PONCTUEL' | 'REGULIER';

export class _TravelTypeSelectorState {
  isLoading = true;
  /** Whether the deposit is paid, and whether the driver has a trip to come already; none after a failure. */
  flags: { wallet: boolean; trajetFound: boolean } | undefined;
  readonly #wizard: Wizard;

  constructor(wizard: Wizard) {
    this.#wizard = wizard;
    makeAutoObservable(this, {}, { autoBind: true });
    void this.load();
  }

  async load(): Promise<void> {
    this.isLoading = true;
    const ask = repository.checkTrajetWallet().catch((error: unknown) => {
      console.warn(`The kinds of trips are not known. ${String(error)}`);
      return undefined;
    });
    this.take(await ask);
  }
  private take(flags: _TravelTypeSelectorState['flags']): void {
    this.flags = flags;
    this.isLoading = false;
  }

  isOpen(kind: Kind): boolean {
    const { wallet = false, trajetFound = true } = this.flags ?? {};
    return wallet || (kind === 'PONCTUEL' && !trajetFound);
  }

  choose(kind: Kind): void {
    if (!this.isOpen(kind)) return this.askDeposit();
    this.#wizard.trip.answer({ typeTrajet: kind });
    this.#wizard.goToNext();
  }
  private askDeposit(): void {
    const { page, question } = this.#wizard;
    const openWallet = async () => {
      if (!nav.isOnTop(page) || this.#wizard.question !== question) return;
      await nav.push('Wallet', {}, 'instant');
      // Whoever has paid there would be asked to pay again.
      if (page.open) await this.load();
    };
    const text =
      'Montrez votre engagement envers les passagers en déposant 500f de caution, garantissant ainsi la réalisation des trajets réservés !';
    showMessageThen(t(text), 'error', () => void openWallet(), 5);
  }
}
