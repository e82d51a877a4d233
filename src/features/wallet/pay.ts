// What a driver hears when nobody can say whether their money has moved.
import { mayHaveArrived } from '../../data/http';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';

/** Tells a refusal; without a yes or a no the page closes, and the driver looks at the wallet first. */
export const orLookFirst = (page: Page, refused: (error: unknown) => unknown) => (error: unknown) => {
  if (!mayHaveArrived(error)) return refused(error);
  console.warn(`Nobody knows how a payment has ended. ${String(error)}`);
  void showMessage(t('Pas de réponse. Vérifiez votre portefeuille avant de recommencer.'), 'warning', 5);
  return nav.close(page);
};
