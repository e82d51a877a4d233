// What a driver hears when nobody can say whether their money has moved.
import { HttpFailure } from '../../data/http';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';

/** The platform itself has not answered, though it may have heard: an error of its own is an answer. */
const isOpen = (error: unknown) =>
  !(error instanceof HttpFailure) || (!error.wasOffline && [undefined, 502, 504].includes(error.status));

/** Tells a refusal; without an answer the page closes, and the driver looks at the wallet first. */
export const orLookFirst = (page: Page, refused: (error: unknown) => unknown) => (error: unknown) => {
  if (!isOpen(error)) return refused(error);
  console.warn(`Nobody knows how a payment has ended. ${String(error)}`);
  void showMessage(t('Pas de réponse. Vérifiez votre portefeuille avant de recommencer.'), 'warning', 5);
  return nav.close(page);
};
