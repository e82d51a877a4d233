// The driver's vehicles in the profile: which one takes rides, and the way to another one.
import { repository } from '../../data/repository';
import { send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { t } from '../../lib/translation';
import type { AutoMoto } from '../../records/account';
import { vehicleChoice } from '../../services/errands/account';
import { session } from '../../services/session';

export class _ProfilAutoTabState {
  readonly #page: Page;

  constructor(page: Page) {
    this.#page = page;
  }

  /** Whoever has several vehicles says first how they travel with this one. A ride that comes then changes nothing about it. */
  choose = async (auto: AutoMoto): Promise<void> => {
    const { signal, user } = session;
    if (autoMotoProvider.listAutoMoto.length > 1 && (await nav.push('PreferencesUpdaterPage')) !== true) return;
    if (signal.aborted) return;
    const choice = { user: user?.id ?? 0, autoId: auto.id ?? 0 };
    await send(this.#page, vehicleChoice, choice, {
      failed: saying(t('Une erreur est survenue. Veuillez réessayer.')),
      taken: () => {
        void autoMotoProvider.initData(false);
        void repository.fetchAutoMoto();
      },
      succeeded: () => void showMessage(t('La sélection du véhicule est effectuée.'), 'success'),
    });
  };

  /** A fresh profile takes the place of the page that asked, wherever that lies by then. */
  withdrawn = (): void => void nav.replace(this.#page, 'ProfilPage', {}, 'instant');
}
