// Trips and rentals that end with a request for a review, and the support team's desk.
import { t } from '../../src/lib/translation';
import { action, card, choice, el, field, row } from './dom';
import { say } from './language';
import { BELL, PLATFORM, SERVICES } from './part';
import type { Part, Path } from './part';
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

const review: Path = {
  name: say('Un avis', 'A review'),
  steps: [
    {
      name: say('Un covoiturage se termine', 'A carpool trip ends'),
      button: say('Arriver', 'Arrive'),
      play: () => trips.arrive(),
    },
    {
      name: say('Ouvrez la question', 'Open the question'),
      taps: [BELL, say('la première ligne', 'the first line')],
      done: ({ asked }) => asked('GET /avis'),
    },
    {
      name: say('Notez un passager', 'Rate a passenger'),
      taps: ['Donner un avis', say('les étoiles', 'the stars')],
      hint: say('Écrivez un mot, puis partagez-le.', 'Write a word or two, then share them.'),
      done: ({ asked }) => asked('POST /avis'),
    },
  ],
  end: say('Les autres conducteurs le liront.', 'Other drivers will read it.'),
};
const question: Path = {
  name: say('Le support', 'The support'),
  steps: [
    {
      name: say('Ouvrez votre demande', 'Open your ticket'),
      taps: [
        say('la bulle verte', 'the green bubble'),
        say('la liste', 'the list'),
        say('la première', 'the first one'),
      ],
      done: ({ asked }) => asked('GET /assistance/one-ticket'),
    },
    {
      name: say('Écrivez au support', 'Write to the support'),
      taps: [t('Taper un message')],
      done: ({ asked }) => asked('PUT /assistance/owner-reply'),
    },
    {
      name: say('Il vous répond', 'It answers'),
      button: say('Répondre', 'Answer'),
      play: () => opinions.answer({ text: '<p>Bonjour, c’est <b>corrigé</b>.</p>', state: 'resolved' }),
    },
  ],
  end: say('C’est réglé.', 'The matter is settled.'),
};

export const reviews: Part = {
  tab: SERVICES,
  paths: [review],
  cards: [
    card(
      say('Fin d’un covoiturage ou d’une location', 'The end of a carpool trip or rental'),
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
  ],
};

export const support: Part = {
  tab: PLATFORM,
  paths: [question],
  cards: [
    card(
      'Support',
      field(YOURS, text),
      field(say('Avec une photo', 'With a picture'), picture),
      state.box,
      row(action(say('Répondre', 'Answer'), answer)),
    ),
  ],
};
