// The owner answers a client who wants to rent a vehicle.
import { t } from '../lib/translation';
import { answer } from '../services/errands/rental';
import type { Answer } from '../services/errands/rental';
import { send } from '../flow/errand';
import { telling } from '../flow/errors';
import { showMessage } from '../flow/messages';
import type { Tone } from '../flow/messages';
import type { Page } from '../flow/page';

interface How {
  accepted?: Tone;
  refused?: Tone;
  lost?: Tone;
  /** Once the booking no longer waits. */
  taken: () => unknown;
}

export const answerRequest = (
  page: Page,
  given: Answer,
  { accepted, refused, lost = 'plain', taken }: How,
): Promise<void> =>
  send(page, answer, given, {
    failed: telling({ tone: lost }),
    taken,
    succeeded: (which, { action, prix: price }) => {
      if (which === 'other') void showMessage(t('Vous avez déjà répondu à cette demande.'));
      // An earlier answer counts, of which nobody knew whether it had arrived.
      else if (price !== undefined && price !== given.prix)
        void showMessage(t('Demande acceptée : {price} FCFA/jour.', { price }), 'warning', 5);
      else if (action === 1) void showMessage(t('Demande acceptée.'), accepted);
      else void showMessage(t('Demande rejetée.'), refused);
    },
  });
