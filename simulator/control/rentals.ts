// The clients of the vehicles that the driver rents out.
import { t } from '../../src/lib/translation';
import { action, card, row } from './dom';
import { say } from './language';
import { SERVICES } from './part';
import type { Part, Path } from './part';
import { simulator } from './simulator';

const asked = say('Demande envoyée', 'Request sent');
const request = (outOfTown: boolean) => () => simulator.rentals.request({ outOfTown }).then(() => asked);

const firstClient: Path = {
  name: say('Une location', 'A rental'),
  steps: [
    {
      name: say('Proposez votre moto', 'Offer your motorcycle'),
      taps: [t('Location'), t('Mettre en location')],
      hint: say('Donnez un assureur et vos prix.', 'Name an insurer and your prices.'),
      done: ({ asked }) => asked('POST /auto_moto_second/louer-multi'),
    },
    {
      name: say('Un client la veut', 'A client wants it'),
      button: say('Demander la moto', 'Ask for it'),
      play: () => simulator.rentals.publish().then(() => simulator.rentals.request()),
    },
    {
      name: say('Acceptez-le', 'Accept him'),
      taps: [t('Demandes'), t('Accepter')],
      done: ({ asked }) => asked('POST /location/action'),
    },
    { name: say('Il paie', 'He pays'), button: say('Payer', 'Pay'), play: () => simulator.rentals.pay() },
  ],
  end: say('Votre moto travaille pour vous.', 'Your motorcycle works for you.'),
};

export const rentals: Part = {
  tab: SERVICES,
  paths: [firstClient],
  cards: [
    card(
      say('Location', 'Rental'),
      row(
        action(say('Valider', 'Verify'), () =>
          simulator.rentals.verify().then(() => say('Véhicule validé', 'Vehicle verified')),
        ),
        action(say('Publier', 'Publish'), () =>
          simulator.rentals.publish().then(() => say('Annonce publiée', 'Offer published')),
        ),
        action(say('Demander', 'Ask'), request(false)),
        action(say('Hors ville', 'Out of town'), request(true)),
        action(
          say('Payer', 'Pay'),
          () => simulator.rentals.pay().then(() => say('Location payée', 'Rental paid')),
          'second',
        ),
        action(
          say('Terminer', 'End'),
          () => simulator.rentals.end().then(() => say('Location terminée', 'Rental over')),
          'second',
        ),
      ),
    ),
  ],
};
