// The owner answers a client who wants to rent a vehicle, and hears what the platform has of it.
import { t } from '../lib/translation';
import { answerRental } from '../services/answer-rental';
import type { RentalAnswer } from '../services/answer-rental';
import { act } from './act';
import { saying } from './errors';
import { showMessage } from './messages';
import type { Tone } from './messages';
import type { Page } from './page';

interface How {
  accepted?: Tone;
  refused?: Tone;
  /** Once the booking no longer waits. */
  answered: () => unknown;
}

export async function answerRequest(
  page: Page,
  answer: RentalAnswer,
  { accepted, refused, answered }: How,
): Promise<void> {
  await act(page, `answer ${answer.idReservation}`, () => answerRental(answer), {
    failed: saying(t('Une erreur est survenue.')),
    succeeded: isTaken => {
      answered();
      if (!isTaken) void showMessage(t('Vous avez déjà répondu à cette demande.'));
      else if (answer.action === 1) void showMessage(t('Demande acceptée.'), accepted);
      else void showMessage(t('Demande rejetée.'), refused);
    },
  });
}
