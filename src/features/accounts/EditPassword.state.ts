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
import { refuse } from '../../flow/refuse';

const tellChange = () => showMessage(t('Votre mot de passe a bien été changé.'), 'success');

export class _EditPasswordState {
  readonly password = new NewPassword(passwordRules);
  /** The password that was last asked for. */
  private wanted = '';
  readonly #page: Page<'EditPassword'>;

  constructor(page: Page<'EditPassword'>) {
    this.#page = page;
    makeAutoObservable(this, { password: false }, { autoBind: true });
  }

  async submit(): Promise<void> {
    const { entry, confirmation, isStrong, isConfirmed, text } = this.password;
    if (!isStrong) return refuse(entry, t('Veuillez remplir tous les champs et respecter les critères'));
    if (!isConfirmed) return refuse(confirmation, t('Les deux mots de passe ne sont pas identiques.'));
    this.wanted = text;
    await act(this.#page, 'change', this.change, {
      failed: saying(t('Une erreur est survenue.')),
      succeeded: this.leave,
    });
  }

  /** Whoever corrects the password while it is on its way gets the corrected one: they follow each other. */
  private async change(): Promise<void> {
    let password;
    do {
      password = this.wanted;
      await repository.editPassword({ idUser: profileProvider.user!.id!, password });
      void tellChange();
    } while (password !== this.wanted);
  }

  private async leave(): Promise<void> {
    const { wanted } = this;
    await tellChange();
    // Another one that stands in the form by then is still to be sent.
    if (wanted === this.password.text) nav.close(this.#page);
  }
}
