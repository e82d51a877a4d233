// Asks the platform whether the driver is free at the times of a trip; only then the way leads on.
import type { Slot } from '../../../data/operations/carpool';
import { repository } from '../../../data/repository';
import { orSignInAgain, saying } from '../../../flow/errors';
import { showMessage } from '../../../flow/messages';
import { t } from '../../../lib/translation';
import type { Wizard } from './Wizard';

export const checkSlot = (
  { ask, trip, goToNext }: Wizard,
  slot: Omit<Slot, 'typeTrajet' | 'natureTrajet'>,
  taken = t('STOP ! Trajet déjà programmé à cette date.'),
  wait?: false,
): Promise<void> => {
  const { typeTrajet = '', natureTrajet = '' } = trip.travel;
  const whole = { typeTrajet, natureTrajet, ...slot };
  return ask(
    `slot ${JSON.stringify(whole)}`,
    () => repository.checkIfTrajetExiste(whole),
    ({ Done: isFree }) => {
      if (!isFree) return void showMessage(taken, 'error');
      goToNext();
    },
    orSignInAgain(saying(t('Une erreur est survenue.'))),
    wait,
  );
};
