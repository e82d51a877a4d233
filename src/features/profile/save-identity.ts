// Sends the identity form; the driver hears how it ended, and nothing typed is lost.
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { atWork, saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import type { ProfilIdentityStore } from './ProfilIdentityStore';

/** True when the platform has taken it; `then` still runs under the wait dialog. */
export async function saveIdentity(
  page: Page,
  id: number | undefined,
  form: ProfilIdentityStore,
  then?: () => Promise<unknown>,
): Promise<boolean> {
  const save = async () => {
    await repository.updateUser({ id: id ?? 0 }, form.body);
    await then?.();
  };
  const saved = await act(page, 'save', save, {
    closable: false,
    failed: atWork(saying(t('Une erreur est survenue lors de la mise à jour des informations.'), 400, 404, 409, 422)),
    succeeded: () => showMessage(t('Vos informations ont été mises à jour avec succès.'), 'success'),
  });
  return saved !== undefined;
}
