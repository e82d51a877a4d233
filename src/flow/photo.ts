// A new photo for the platform: taken or chosen, cut to size, made light enough for a mobile network, and sent.
import { HttpFailure } from '../data/http';
import { textTranslator } from '../data/maps';
import { t, translation } from '../lib/translation';
import { photos } from '../phone/photos';
import type { RResponse } from '../records/account';
import { act } from './act';
import { ask, wait } from './dialogs';
import { ErrorUtils } from './errors';
import { messages, showMessage } from './messages';
import { nav } from './navigator';
import type { Page } from './page';

interface Asked {
  title: string;
  message?: string;
  camera: string;
  gallery: string;
  /** Whether a tap beside the question closes it. */
  outside?: boolean;
}

/** Larger ones are compressed, in bytes. */
const LIGHT = 2 * 1024 * 1024;

/** Nobody taps again while the phone is busy with a large photo. */
async function atWork<T>(page: Page, work: Promise<T>): Promise<T> {
  const hide = wait(page, t('Veuillez patienter...'), false);
  try {
    return await work;
  } finally {
    hide();
  }
}

/** The new photo; none when the driver has changed their mind, or was told what went wrong. */
export async function choosePhoto(page: Page, { camera, gallery, ...question }: Asked): Promise<Blob | undefined> {
  // What was wrong with the last one would stand over the next.
  messages.takeBack();
  const from = await ask<'camera' | 'gallery'>(page, {
    ...question,
    choices: [
      { label: camera, value: 'camera' },
      { label: gallery, value: 'gallery' },
    ],
  });
  if (!from) return undefined;
  const file = await photos.choose(from);
  const photo = file && (await atWork(page, photos.read(file)));
  const part = photo && page.open && (await nav.push('PhotoCropper', { photo }));
  if (!part) {
    if (page.open) void showMessage(t('Veuillez choisir une image.'), 'plain', 4);
    return undefined;
  }
  if (part.size <= LIGHT) return part;
  try {
    return await atWork(page, photos.shrink(part, 1920, 1080, 0.7));
  } catch (error) {
    console.warn(String(error));
    void showMessage(t('La compression du fichier a échoué.'), 'error', 4);
    return undefined;
  }
}

/** What went wrong, in the platform's words, which are French. */
async function tellFailure(error: unknown): Promise<void> {
  console.warn(String(error));
  const text = ErrorUtils.getErrorMessage(error);
  const isFrench = error instanceof HttpFailure && text === error.said;
  const isForeign = translation.language === 'en' && isFrench;
  await showMessage(isForeign ? await textTranslator(text).catch(() => text) : text, 'error', 4);
}

/** Sends a photo as one part of a form, beside others; true when the platform has it. */
export async function sendPhoto(
  page: Page,
  photo: Blob,
  part: string,
  send: (form: FormData) => Promise<RResponse>,
  others: Readonly<Record<string, string>> = {},
): Promise<boolean> {
  const form = new FormData();
  // Without a type of its own it travels as any other file.
  form.append(part, new File([photo], 'photo.jpg'));
  for (const [name, value] of Object.entries(others)) form.append(name, value);
  const sent = await act(
    page,
    'photo',
    async () => {
      const { Done } = await send(form);
      if (!Done) throw new Error('The platform has not kept the photo');
    },
    { wait: t('Modification en cours...'), closable: false, failed: tellFailure },
  );
  return sent !== undefined;
}
