// A new driver describes the vehicle they work with: only a saved form leads on.
import type { VehicleForm } from '../../data/operations/account';
import { repository } from '../../data/repository';
import { isResting, send } from '../../flow/errand';
import { orSignInAgain, saying } from '../../flow/errors';
import { keepTyped } from '../../flow/keep-typed';
import { showMessageThen } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { ProfilAutoStore } from '../../tasks/ProfilAutoStore';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import { vehicle } from '../../services/errands/account';
import { keyOf } from '../../services/errands/errands';

export class _ForceUpdateAutoMotoState {
  readonly form: ProfilAutoStore;
  readonly #page: Page<'ForceUpdateAutoMoto'>;

  constructor(page: Page<'ForceUpdateAutoMoto'>) {
    this.#page = page;
    this.form = new ProfilAutoStore(page.needs.auto);
    page.onBack = () => true;
    keepTyped(page, keyOf(vehicle, {}), this.form.fields);
  }

  get isSaved(): boolean {
    return isResting(vehicle, {});
  }
  submit = (form: VehicleForm): Promise<void> =>
    send(this.#page, vehicle, form, {
      closable: false,
      failed: orSignInAgain(saying(t('Une erreur est survenue. Veuillez réessayer.'), 404, 422)),
      taken: auto => {
        userProvider.complete({ vehicule: true });
        void userProvider.checkAccountValidate();
        // A changed vehicle has to be verified anew.
        return Promise.all([auto && repository.saveUserAuto(auto), repository.changeUser({ autoMotoVerified: false })]);
      },
      succeeded: () => {
        const text = t('Vos changements ont été enregistrés avec succès.');
        showMessageThen(text, 'success', () => nav.close(this.#page));
        return this.#page.result;
      },
    });
}
