// Trips and rentals that end with a request for a review, and the support team's desk.
import { action, choice, el, field, row } from './dom';
import { say } from './language';
import { PLATFORM } from './part';
import type { Part } from './part';
import { simulator } from './simulator';

const asked = say('Avis demandé', 'Review asked for');
const { trips, rentals, opinions } = simulator;

const YOURS = say('Réponse en HTML', 'Answer in HTML');
const text = el('textarea', { rows: 3, ariaLabel: YOURS, value: '<p>Bonjour, c’est <b>corrigé</b>.</p>' });
const picture = el('input', { type: 'checkbox' });
const state = choice(
  { in_progress: 'Traitement', resolved: 'Résolue', closed: 'Fermée', open: 'Ouverte' },
  'in_progress',
);
async function answer() {
  await opinions.answer({ text: text.value, picture: picture.checked, state: state.value() });
  return say('Réponse envoyée', 'Answer sent');
}

export const support: Part = {
  tab: PLATFORM,
  cards: [
    el(
      'div',
      { className: 'card' },
      el('h2', {}, say('Fin d’un covoiturage ou d’une location', 'The end of a carpool trip or rental')),
      row(
        action(say('Comme conducteur', 'As its driver'), () => trips.arrive().then(() => asked)),
        action(say('Comme passager', 'As a passenger'), () => trips.arrive({ asPassenger: true }).then(() => asked)),
        action(say('Loué à un membre', 'Rented from a member'), () => rentals.bringBack().then(() => asked), 'second'),
        action(
          say('Loué à une agence', 'Rented from an agency'),
          () => rentals.bringBack({ agency: true }).then(() => asked),
          'second',
        ),
      ),
    ),
    el(
      'div',
      { className: 'card' },
      el('h2', {}, 'Support'),
      field(YOURS, text),
      field(say('Avec une photo', 'With a picture'), picture),
      state.box,
      row(action(say('Répondre', 'Answer'), answer)),
    ),
  ],
};
