// Replaces the photo of a document, which the platform then verifies anew.
import { repository } from '../../data/repository';
import type { Page } from '../../flow/page';
import { profileProvider } from '../../holders/ProfileProvider';
import { documentQuestion, choosePhoto, sendPhoto, vehiclePhoto } from '../../tasks/photo';
import { userProvider } from '../../holders/UserProvider';
import type { DisplayType } from '../../lib/kinds';
import { t } from '../../lib/translation';
import { pictures } from '../../services/pictures';
import { documents } from './documents';

/** The new photo stands at once wherever the app shows it, also where the platform has kept its link. */
async function show(displayType: DisplayType, photo: Blob): Promise<void> {
  const { address, verified } = documents[displayType];
  if (verified) await repository.changeUser({ [verified]: false });
  await pictures.replace(address, photo);
  const { profil_link = '', cni_link = '', automoto_link = '' } = userProvider.accountValidation ?? {};
  const link = { PROFIL: profil_link, CNI: cni_link, VEHICULE: automoto_link, PERMIS: '', ASSURANCE: '' };
  await pictures.evict(link[displayType]);
  // The platform has given the identity document a new code.
  if (verified === 'cniVerified') {
    repository.getUser().catch(error => console.warn(`The account stays as it was. ${String(error)}`));
  }
  if (verified === 'autoMotoVerified') {
    await pictures.evict(vehiclePhoto(profileProvider.autoMoto?.id ?? 0));
    void repository.fetchAutoMoto();
  }
}

export async function replacePhoto(page: Page, displayType: DisplayType): Promise<void> {
  const { prompt } = documents[displayType];
  const photo = await choosePhoto(
    page,
    prompt
      ? documentQuestion(prompt)
      : { title: t('Modifier la photo'), camera: t('Prendre une photo'), gallery: t('Choisir dans la galerie') },
  );
  if (photo) await sendPhoto(page, displayType, photo, sent => show(displayType, sent));
}
