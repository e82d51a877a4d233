// The permissions gate: asks for what is missing, notices what the driver allows elsewhere, and lets them through.
import { repository } from '../../data/repository';
import { ask } from '../../flow/dialogs';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { every } from '../../flow/repeat';
import { t } from '../../lib/translation';
import { backKey } from '../../phone/back-key';
import { permissions } from '../../phone/permissions';
import type { Permission } from '../../phone/permissions';
import { visibility } from '../../phone/visibility';
import { permissionsService } from '../../services/PermissionsService';

function howToAllow(permission: Permission): string {
  if (permissions.settings() === 'nowhere') {
    return t(
      "Ici, Kavindo ne peut pas vous annoncer de courses. Ouvrez-le dans Chrome : touchez ⋮ ou ••• en haut de l'écran, puis « Ouvrir dans Chrome » ou « Ouvrir dans le navigateur ». Ou tapez cette adresse dans Chrome : {address}",
      { address: location.host },
    );
  }
  if (permissions.settings() === 'browser') {
    return t(
      "Vous avez refusé cette autorisation. Pour la donner : cliquez sur l'icône à gauche de l'adresse de cette page, puis autorisez-la.",
    );
  }
  if (permission === 'overlay') {
    return t(
      'Votre téléphone bloque peut-être cet affichage. Pour le permettre : ouvrez Réglages > Applications > Kavindo, touchez ⋮ en haut à droite, puis « Autoriser les paramètres restreints », et revenez ici. Sans cela, une notification urgente vous annonce chaque course.',
    );
  }
  // Where the phone locates nobody, the browser takes that for a refusal, too.
  if (permission === 'position') {
    return t(
      'La localisation est refusée ou désactivée. Activez-la dans Réglages > Localisation. Ouvrez ensuite Réglages > Applications, Kavindo (ou votre navigateur) et Autorisations. Puis revenez ici.',
    );
  }
  const refused = t(
    'Vous avez refusé cette autorisation. Pour la donner : ouvrez les réglages du téléphone, puis Applications, Kavindo (ou votre navigateur) et Autorisations. Revenez ensuite ici.',
  );
  // The browser refuses them by itself there, and does not let us know.
  const isPrivate = t(
    'En navigation privée, les notifications sont impossibles : ouvrez Kavindo dans un onglet normal.',
  );
  return permission === 'notifications' ? `${refused} ${isPrivate}` : refused;
}

export class _PermissionsManagerPageState {
  readonly #page: Page<'PermissionsManagerPage'>;
  #stopChecks: (() => void) | undefined;

  constructor(page: Page<'PermissionsManagerPage'>) {
    this.#page = page;
    // The back key never leads past the gate.
    page.onBack = () => {
      if (page.needs.isForCall) return false;
      void this.canClosePage();
      return true;
    };
    permissionsService.awaitConsent(true);
    page.signal.addEventListener('abort', () => permissionsService.awaitConsent(false));
    page.signal.addEventListener('abort', permissionsService.follow());
    page.signal.addEventListener(
      'abort',
      visibility.watch(visible => visible && this.checkForAWhile()),
    );
    void permissionsService.checkPermissions();
    void this.checkLocationPermission();
  }

  /** Back to the screen with the call, where a ride may be running. */
  close = (): void => {
    if (this.#page.needs.isForCall) nav.close(this.#page);
    else void this.canClosePage();
  };

  /** Leads on once all is granted. In the place of the first screen the gate gives way by itself. */
  private async canClosePage(): Promise<void> {
    if (!permissionsService.hasAllPermissions || !(await this.alwaysBackLocation())) return;
    if (this.#page.needs.isForCall) nav.close(this.#page);
    else if (!this.#page.host && this.#page.open) void nav.clearTo('DividerRoute');
  }

  /** A tap on a tile that is off; `title` names it to a driver who has refused it. */
  async request(permission: Permission, title: string): Promise<void> {
    if (permissionsService.stands(permission)) return;
    if (!(await this.alwaysBackLocation())) return;
    this.checkForAWhile();
    const answer = await permissionsService.requestPermission(permission);
    // The window of another app forgets what the driver allows there.
    const isForgotten = answer === 'prompt' && permissions.settings() === 'nowhere';
    if (answer !== 'denied' && !isForgotten) return;
    const understood = { label: t("J'ai compris"), value: false };
    const without = { label: t('Continuer sans'), value: true, look: 'outline' } as const;
    const goesOn = await ask(this.#page, {
      title,
      message: howToAllow(permission),
      choices: permission === 'overlay' ? [without, understood] : [understood],
      outside: true,
    });
    if (goesOn) permissionsService.goOnWithoutOverlay();
  }

  private async checkLocationPermission(): Promise<void> {
    if (await repository.getIsLocationPermissionAccepted()) permissionsService.awaitConsent(false);
    if (await this.alwaysBackLocation()) await this.canClosePage();
  }

  /** Tells what the platform does with the position, until the driver has accepted it; true from then on. */
  private async alwaysBackLocation(): Promise<boolean> {
    if (!permissionsService.awaitsConsent) return true;
    const isAccepted = await ask(this.#page, {
      title: t('Utilisation de votre localisation'),
      message: t(
        "Kavindo collecte des données de localisation tout le temps, y compris lorsque l'application est fermée ou non utilisée, pour améliorer nos services et fournir une meilleure expérience utilisateur.",
      ),
      choices: [
        { label: t('Refuser'), value: false, look: 'outline' },
        { label: t('Accepter'), value: true },
      ],
    });
    // Where the browser cannot close the app, it asks again before it goes on.
    if (isAccepted === false) backKey.leave();
    if (!isAccepted) return false;
    await repository.setIsLocationPermissionAccepted();
    permissionsService.awaitConsent(false);
    return true;
  }

  /** Five seconds long, since the driver answers in the phone's own dialogs and settings. */
  private checkForAWhile(): void {
    this.#stopChecks?.();
    let checks = 0;
    const stop = every(this.#page, 500, () => {
      if (++checks === 10) stop();
      return permissionsService.checkPermissions();
    });
    this.#stopChecks = stop;
  }
}
