// What the red cards of the idle home screen do: ask for the phone's last permission, and for school transport.
import { send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { after, every } from '../../flow/repeat';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import { schoolRequest } from '../../services/errands/home';
import { permissionsService } from '../../services/PermissionsService';

/** The phone does not tell when the driver has allowed it: that is looked up for two minutes. */
export function allowOverlay(page: Page): void {
  void permissionsService.requestPermission('vendorOverlay');
  const stop = every(page, 5000, () => permissionsService.checkMiuiOverlayPermission());
  after(page, 120_000, stop);
}

export const activateSchoolTransport = (page: Page): Promise<void> =>
  send(page, schoolRequest, undefined, {
    failed: saying(t('Une erreur est survenue. Veuillez réessayer.')),
    taken: userProvider.reloadUserTrivano,
    succeeded: () => showMessage(t("Demande d'activation envoyée avec succès."), 'success'),
  });
