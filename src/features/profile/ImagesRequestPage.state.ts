// The three photos that the platform verifies: their reviewer's answers come by themselves, and lead on when all are good.
import { act } from '../../flow/act';
import { ask } from '../../flow/dialogs';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { onReturn } from '../../flow/repeat';
import { userProvider } from '../../holders/UserProvider';
import type { DisplayType } from '../../lib/kinds';
import { t } from '../../lib/translation';

export interface RequestedPhoto {
  displayType: DisplayType;
  state: string;
  address: string;
  /** In the checklist, on the empty card, and over the photo that may be changed. */
  name: string;
  add: string;
  change: string;
}

const words: Record<string, string> = { attente_validation: 'pending', valide: 'validated' };

export class _ImagesRequestPageState {
  readonly #page: Page<'ImagesRequestPage'>;

  constructor(page: Page<'ImagesRequestPage'>) {
    this.#page = page;
    // Opened before the account was read.
    if (!userProvider.accountValidation) void userProvider.checkAccountValidate();
    // Not every phone gets the push message that tells of them.
    onReturn(page, (_, wasAway) => wasAway && userProvider.checkAccountValidate());
  }

  get photos(): RequestedPhoto[] {
    const now = userProvider.accountValidation;
    return [
      {
        displayType: 'PROFIL',
        state: now?.photo_profil ?? '',
        address: now?.profil_link ?? '',
        name: t('• Photo de profil'),
        add: t('Ajoutez votre photo de profil'),
        change: t('Changer votre photo de profil'),
      },
      {
        displayType: 'CNI',
        state: now?.photo_cni ?? '',
        address: now?.cni_link ?? '',
        name: t("• Pièce d'identité"),
        add: t("Ajoutez la photo de votre pièce d'identité"),
        change: t("Changer la photo de votre pièce d'identité"),
      },
      {
        displayType: 'VEHICULE',
        state: now?.photo_automoto ?? '',
        address: now?.automoto_link ?? '',
        name: t('• Photo du véhicule'),
        add: t('Ajoutez la photo de votre Auto/Moto'),
        change: t('Changer la photo de votre Auto/Moto'),
      },
    ];
  }
  get isDone(): boolean {
    return this.photos.every(({ state }) => state === 'valide');
  }

  async open({ displayType, state }: RequestedPhoto): Promise<void> {
    await nav.push('ImageDisplayer', { displayType, verified: state === 'valide' }, 'instant');
    await userProvider.checkAccountValidate();
  }

  /** The home shell beneath opens what is due by then, perhaps this page anew. */
  async refresh(): Promise<void> {
    const read = await act(this.#page, 'refresh', userProvider.checkAccountValidate);
    if (read) nav.close(this.#page);
  }
  async goOn(): Promise<void> {
    if (this.isDone) return this.refresh();
    await ask(this.#page, {
      title: t('Informations'),
      message: t('Veuillez compléter les informations pour continuer :'),
      items: this.photos.map(({ name, state }) => ({ label: name, status: words[state] ?? 'rejected' })),
      choices: [{ label: t("D'accord"), value: true }],
    });
  }
}
