// The clients of the vehicles that the driver rents out.
import { action, el, row } from './dom';
import { say } from './language';
import type { Part } from './part';
import { PLATFORM } from './part';
import { simulator } from './simulator';

const asked = say('Demande envoyée', 'Request sent');
const request = (outOfTown: boolean) => () => simulator.rentals.request({ outOfTown }).then(() => asked);

export const rentals: Part = {
  tab: PLATFORM,
  cards: [
    el(
      'div',
      { className: 'card' },
      el('h2', {}, say('Location', 'Rental')),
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
