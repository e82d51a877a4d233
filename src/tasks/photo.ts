// A new photo for the platform: taken or chosen, cut to size, made light enough for a mobile network, and sent.
import type { DisplayType } from '../lib/kinds';
import { newId } from '../lib/new-id';
import { t } from '../lib/translation';
import type { Label } from '../lib/translation';
import { photos } from '../phone/photos';
import { newPhoto } from '../services/errands/account';
import { ask, wait } from '../flow/dialogs';
import { send } from '../flow/errand';
import { messages, showMessage } from '../flow/messages';
import { nav } from '../flow/navigator';
import type { Page } from '../flow/page';
import { tellingTranslated } from '../flow/translated-failure';

interface Asked {
  title: string;
  message?: string;
  camera: string;
  gallery: string;
  outside?: boolean;
}

/** The question about the photo of a document, which the platform protects. */
export const documentQuestion = (prompt: Label): Asked => ({
  title: t("Protection certifiée par l'APDP"),
  message: t(prompt),
  camera: t('Camera'),
  gallery: t('Galerie'),
  outside: true,
});

/** Where the photo of a vehicle is; that of the one that takes rides has an address of its own as well. */
export const vehiclePhoto = (id: number): string => `/auto_moto_second/get_picture/${id}`;

/** Larger ones are compressed, in bytes. */
const LIGHT = 2 * 1024 * 1024;

/** Nobody taps again while the phone is busy with a large photo. */
async function whileWaiting<T>(page: Page, work: Promise<T>): Promise<T> {
  const hide = wait(page, t('Veuillez patienter...'), false);
  try {
    return await work;
  } finally {
    hide();
  }
}

/** The new photo; none when the driver has changed their mind, or was told what went wrong. */
export async function choosePhoto(page: Page, { camera, gallery, ...question }: Asked): Promise<Blob | undefined> {
  messages.clearError();
  const from = await ask<'camera' | 'gallery'>(page, {
    ...question,
    choices: [
      { label: camera, value: 'camera' },
      { label: gallery, value: 'gallery' },
    ],
  });
  if (!from) return undefined;
  const file = await photos.choose(from);
  const photo = file && (await whileWaiting(page, photos.read(file)));
  const part = photo && page.open && (await nav.push('PhotoCropper', { photo }));
  if (!part) {
    // Some phones keep their photos in a form that no browser reads.
    const isUnread = file && !photo;
    const text = isUnread
      ? t('Cette photo ne peut pas être lue. Prenez-en une avec la caméra, ou choisissez-en une autre.')
      : t('Veuillez choisir une image.');
    if (page.open) void showMessage(text, 'plain', 4);
    return undefined;
  }
  if (part.size <= LIGHT) return part;
  try {
    return await whileWaiting(page, photos.shrink(part));
  } catch (error) {
    console.warn(String(error));
    void showMessage(t('La compression du fichier a échoué.'), 'plain', 4);
    return undefined;
  }
}

/** Once the platform has the photo, `show` brings it to wherever the app shows the former one. */
export const sendPhoto = (
  page: Page,
  of: DisplayType | number,
  photo: Blob,
  show: (photo: Blob) => Promise<void>,
): Promise<void> =>
  send(
    page,
    newPhoto,
    { of, photo, id: newId() },
    {
      wait: t('Modification en cours...'),
      closable: false,
      failed: tellingTranslated({ explained: 'all', tone: 'plain' }, 4),
      taken: () => show(photo),
      succeeded: () => void showMessage(t('Mise à jour effectuée.'), 'plain', 4),
    },
  );
