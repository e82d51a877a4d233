// Changes the password of the signed-in driver.
import { send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { passwordRules } from '../../lib/password';
import { t } from '../../lib/translation';
import { refuse } from '../../flow/refuse';
import { passwordChange } from '../../services/errands/sign-in';
import { session } from '../../services/session';
import { NewPassword } from './NewPassword';

export class _EditPasswordState {
  readonly password = new NewPassword(passwordRules);
  readonly #page: Page<'EditPassword'>;

  constructor(page: Page<'EditPassword'>) {
    this.#page = page;
  }

  submit = async (): Promise<void> => {
    const { entry, confirmation, isStrong, isConfirmed, text } = this.password;
    if (!isStrong) return refuse(entry, t('Veuillez remplir tous les champs et respecter les critères'));
    if (!isConfirmed) return refuse(confirmation, t('Les deux mots de passe ne sont pas identiques.'));
    const given = { idUser: session.user!.id!, password: text };
    await send(this.#page, passwordChange, given, {
      // Nobody corrects a password that is on its way, and believes in the wrong one.
      closable: false,
      failed: saying(t('Une erreur est survenue.')),
      succeeded: async () => {
        await showMessage(t('Votre mot de passe a bien été changé.'), 'success');
        nav.close(this.#page);
      },
    });
  };
}
