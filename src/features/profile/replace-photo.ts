// Replaces the photo of a document, which the platform then verifies anew.
import { repository } from '../../data/repository';
import type { Page } from '../../flow/page';
import { certified, choosePhoto, sendPhoto, vehiclePhoto } from '../../flow/photo';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import { pictures } from '../../services/pictures';
import { documents } from './documents';

export class _ImageDisplayerState {
  readonly #page: Page<'ImageDisplayer'>;

  constructor(page: Page<'ImageDisplayer'>) {
    this.#page = page;
  }

  private get document() {
    return documents[this.#page.needs.displayType];
  }

  edit = async (): Promise<void> => {
    const { prompt } = this.document;
    const photo = await choosePhoto(
      this.#page,
      prompt
        ? certified(prompt)
        : { title: t('Modifier la photo'), camera: t('Prendre une photo'), gallery: t('Choisir dans la galerie') },
    );
    if (photo) await sendPhoto(this.#page, this.#page.needs.displayType, photo, this.show);
  };

  /** The new photo stands at once wherever the app shows it, also where the platform has kept its link. */
  private show = async (photo: Blob): Promise<void> => {
    const { address, verified } = this.document;
    if (verified) await repository.changeUser({ [verified]: false });
    await pictures.replace(address, photo);
    const { profil_link = '', cni_link = '', automoto_link = '' } = userProvider.accountValidation ?? {};
    const link = { PROFIL: profil_link, CNI: cni_link, VEHICULE: automoto_link, PERMIS: '', ASSURANCE: '' };
    await pictures.evict(link[this.#page.needs.displayType]);
    // The platform has given the identity document a new code.
    if (verified === 'cniVerified') {
      repository.getUser().catch(error => console.warn(`The account stays as it was. ${String(error)}`));
    }
    if (verified === 'autoMotoVerified') {
      await pictures.evict(vehiclePhoto(userProvider.autoMoto?.id ?? 0));
      void repository.fetchAutoMoto();
    }
  };
}
