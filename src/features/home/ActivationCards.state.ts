// What the red cards of the idle home screen do: ask for the phone's last permission, and for school transport.
import { send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { every } from '../../flow/repeat';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import { schoolRequest } from '../../services/errands/home';
import { permissionsService } from '../../services/PermissionsService';

export class _ActivationCardsState {
  readonly #page: Page;
  #stopChecking = () => {};

  constructor(page: Page) {
    this.#page = page;
  }

  /** The phone does not tell when the driver has allowed it: that is looked up for two minutes. */
  allowOverlay(): void {
    void permissionsService.requestPermission('vendorOverlay');
    this.#stopChecking();
    let left = 24;
    const stop = every(this.#page, 5000, () => {
      if (left-- > 0 && !permissionsService.isMiuiOverlayAllowed)
        return permissionsService.checkMiuiOverlayPermission();
      stop();
      return undefined;
    });
    this.#stopChecking = stop;
  }

  async activateSchoolTransport(): Promise<void> {
    await send(this.#page, schoolRequest, undefined, {
      failed: saying(t('Une erreur est survenue. Veuillez réessayer.')),
      taken: userProvider.reloadUserTrivano,
      succeeded: () => showMessage(t("Demande d'activation envoyée avec succès."), 'success'),
    });
  }
}
