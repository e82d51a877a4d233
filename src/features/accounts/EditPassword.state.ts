// Changes the password of the signed-in driver.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { profileProvider } from '../../holders/ProfileProvider';
import { passwordRules } from '../../lib/password';
import { t } from '../../lib/translation';
import { NewPassword } from './NewPassword';
import { refuse } from './refuse';

export class _EditPasswordState {
  readonly password = new NewPassword(passwordRules);
  readonly #page: Page<'EditPassword'>;

  constructor(page: Page<'EditPassword'>) {
    this.#page = page;
    makeAutoObservable(this, { password: false }, { autoBind: true });
  }

  async submit(): Promise<void> {
    const { entry, confirmation, isStrong, isConfirmed, text } = this.password;
    if (!isStrong) return refuse(entry, t('Veuillez remplir tous les champs et respecter les critères'));
    if (!isConfirmed) return refuse(confirmation, t('Les deux mots de passe ne sont pas identiques.'));
    const change = () => repository.editPassword({ idUser: profileProvider.user!.id!, password: text });
    const changed = await act(this.#page, 'change', change, {
      failed: saying(t('Une erreur est survenue.')),
    });
    // A driver who has typed another one meanwhile would take that for the new one: it is still to be sent.
    if (!changed || text !== this.password.text) return;
    await showMessage(t('Votre mot de passe a bien été changé.'), 'success');
    nav.close(this.#page);
  }
}
