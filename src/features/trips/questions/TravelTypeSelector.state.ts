// Which kinds of carpool trips the driver may publish: that depends on the deposit.
import { repository } from '../../../data/repository';
import { showMessageThen } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import { Reading } from '../../../flow/reading';
import { t } from '../../../lib/translation';
import type { Wizard } from './Wizard';

type Kind = 'PONCTUEL' | 'REGULIER';

export class _TravelTypeSelectorState {
  /** Whether the deposit is paid, and whether the driver has a trip to come already. */
  readonly flags: Reading<{ wallet: boolean; trajetFound: boolean }>;
  readonly #wizard: Wizard;

  constructor(wizard: Wizard) {
    this.#wizard = wizard;
    this.flags = new Reading(wizard.page, repository.checkTrajetWallet);
  }

  isOpen(kind: Kind): boolean {
    const { wallet = false, trajetFound = true } = this.flags.answer ?? {};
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
      await this.flags.reload();
    };
    const text =
      'Montrez votre engagement envers les passagers en déposant 500f de caution, garantissant ainsi la réalisation des trajets réservés !';
    showMessageThen(t(text), 'error', () => void openWallet(), 5);
  }
}
