// Lets the driver hand a text on, or take it along.
import { t } from '../lib/translation';
import { clipboard } from '../phone/clipboard';
import { shareSheet } from '../phone/share-sheet';
import { showMessage } from '../flow/messages';

/** Copies a text, and says so in these words. */
export async function copyText(text: string, done: string): Promise<void> {
  try {
    await clipboard.copy(text);
    void showMessage(done);
  } catch (error) {
    console.warn(`A text was not copied. ${String(error)}`);
    void showMessage(t('Une erreur est survenue.'), 'error');
  }
}

/** Opens the phone's share sheet; where there is none, the text is copied. */
export async function shareText(text: string): Promise<void> {
  if (!(await shareSheet.open(text))) await copyText(text, t('Texte copié. Collez-le dans un message.'));
}
