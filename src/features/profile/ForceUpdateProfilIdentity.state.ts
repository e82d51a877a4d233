// A new driver tells who they are: only a saved form leads on.
import { isSending } from '../../flow/errand';
import { keepTyped } from '../../flow/keep-typed';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { refuse } from '../../flow/refuse';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import { identity } from '../../services/errands/account';
import { keyOf } from '../../services/errands/errands';
import { areGood, identityChecks } from './identity-checks';
import type { Check } from './identity-checks';
import { ProfilIdentityStore } from './ProfilIdentityStore';
import { saveIdentity } from './save-identity';

export class _ForceUpdateProfilIdentityState {
  readonly form: ProfilIdentityStore;
  readonly #page: Page<'ForceUpdateProfilIdentity'>;

  constructor(page: Page<'ForceUpdateProfilIdentity'>) {
    this.#page = page;
    const { userDetails } = page.needs;
    this.form = new ProfilIdentityStore(userDetails.personne ?? {}, userDetails);
    if (userDetails.personne) void this.form.phone.followSim(page);
    void this.form.emergencyPhone.followSim(page);
    page.onBack = () => true;
    keepTyped(page, keyOf(identity, {}), this.form.fields);
  }

  get isSending(): boolean {
    return isSending(identity, {});
  }

  next = (): void => {
    if (areGood(identityChecks(this.form, true))) this.form.goTo(2);
  };

  submit = async (): Promise<void> => {
    const { profession, workPlace, home, about, emergencyName, emergencyPhone } = this.form;
    const checks = (
      [
        [profession, t('Veuillez indiquer votre profession')],
        [workPlace.name, t('Veuillez renseigner la ville du lieu de travail')],
        [home.name, t('Veuillez renseigner votre ville de résidence')],
        [about, t('Veuillez indiquer votre description')],
        [emergencyName, t('Veuillez indiquer le nom de la personne à contacter')],
        [emergencyPhone.number, t('Veuillez indiquer le numéro de la personne à contacter')],
      ] as const
    ).map(([entry, fault]): Check => [entry, entry.text.trim(), fault]);
    if (!areGood(checks)) return;
    if (!workPlace.isPlaced) {
      refuse(workPlace.name, t('Veuillez renseigner la ville du lieu de travail.'), 'plain');
    } else if (!home.isPlaced) {
      home.name.refuse('');
      void showMessage('Veuillez remplir tous les champs.', 'plain', 4);
    } else await this.save();
  };

  /** The home shell waits beneath, and opens what is due next. */
  private async save(): Promise<void> {
    await saveIdentity(this.#page, this.#page.needs.userDetails.id, this.form, {
      taken: () => {
        userProvider.complete({ profil: true });
        void userProvider.checkAccountValidate();
      },
      succeeded: () => nav.close(this.#page),
    });
  }
}
