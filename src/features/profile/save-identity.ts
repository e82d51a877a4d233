// Sends the identity form.
import { send } from '../../flow/errand';
import { orSignInAgain, saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { identity } from '../../services/errands/account';
import type { ProfilIdentityStore } from './ProfilIdentityStore';

interface How {
  /** Also when the page has closed meanwhile. */
  taken?: () => unknown;
  succeeded: () => void;
}

export const saveIdentity = (
  page: Page,
  id: number | undefined,
  form: ProfilIdentityStore,
  { taken, succeeded }: How,
): Promise<void> =>
  send(
    page,
    identity,
    { id: id ?? 0, ...form.body },
    {
      closable: false,
      failed: orSignInAgain(saying(t('Une erreur est survenue lors de la mise à jour des informations.'))),
      ...(taken && { taken }),
      succeeded: () => {
        void showMessage(t('Vos informations ont été mises à jour avec succès.'), 'success');
        succeeded();
      },
    },
  );
