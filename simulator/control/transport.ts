// The office of school transport and of the airport shuttle.
import { t } from '../../src/lib/translation';
import { action, card, el, field, row } from './dom';
import { say } from './language';
import { SERVICES } from './part';
import type { Part, Path } from './part';
import { simulator } from './simulator';

const number = (value: number, max?: number) =>
  el('input', { type: 'number', min: '1', value: String(value), ...(max && { max: String(max) }) });
const minutes = number(30);
const children = number(2, 3);
const assignTrip = () =>
  simulator.school
    .assign({ inMinutes: Number(minutes.value), children: Number(children.value) })
    .then(() => say('Voyage attribué au conducteur', 'The driver has been given a trip'));
const assignRide = () =>
  simulator.shuttles
    .assign({ inMinutes: Number(minutes.value) })
    .then(() => say('Navette attribuée au conducteur', 'The driver has been given a ride'));
const cancel = () => simulator.shuttles.cancel().then(() => say('Navette annulée', 'Ride cancelled'));

const schoolRun: Path = {
  name: say('Le chemin de l’école', 'The school run'),
  steps: [
    {
      name: say('Mettez-vous en route', 'Set off'),
      taps: ['Trivano', say('la dernière carte', 'the last card'), t('Je suis en route')],
      done: ({ asked }) => asked('PUT /kidway/start/trip'),
    },
    {
      name: say('Soyez devant l’école', 'Be at the school'),
      taps: [t('Je suis là')],
      done: ({ asked }) => asked('PUT /kidway/marquer-point-de-rendevous'),
    },
    {
      name: say('Prenez un enfant à bord', 'Take a child on board'),
      taps: [t('Récupérer')],
      done: ({ asked }) => asked('PUT /kidway/marquer-enfant-a-bord'),
    },
    {
      name: say('Déposez-le', 'Drop it off'),
      taps: [t('Destination')],
      done: ({ asked }) => asked('PUT /kidway/marquer-enfant-a-destination'),
    },
  ],
  end: say(
    'Ses parents sont prévenus. Les autres enfants attendent de même.',
    'Its parents know. The other children wait in the same way.',
  ),
};
const shuttle: Path = {
  name: say('Une navette', 'An airport ride'),
  steps: [
    {
      name: say('Le bureau vous en confie une', 'The office gives you one'),
      button: say('Donner une navette', 'Give a shuttle ride'),
      play: () => simulator.shuttles.assign({ inMinutes: 30 }),
    },
    {
      name: say('Partez avec le passager', 'Leave with the passenger'),
      taps: [t('Aéroport'), t('Démarrer la navette')],
      done: ({ asked }) => asked('PUT /taximanuel/conducteur/demarrer'),
    },
    {
      name: say('Déposez-le', 'Drop him off'),
      taps: [t('Terminer la navette'), t('Oui')],
      done: ({ asked }) => asked('PUT /taximanuel/conducteur/terminer'),
    },
  ],
  end: say('Le prix est dans votre portefeuille.', 'The fare is in your wallet.'),
};

export const transport: Part = {
  tab: SERVICES,
  paths: [schoolRun, shuttle],
  cards: [
    card(
      say('Transport scolaire et navette', 'School transport and shuttle'),
      field(say('Dans (min)', 'In (min)'), minutes),
      field(say('Enfants', 'Children'), children),
      row(
        action(say('Donner un voyage scolaire', 'Give a school trip'), assignTrip),
        action(say('Donner une navette', 'Give a shuttle ride'), assignRide),
        action(say('Annuler la navette', 'Cancel the shuttle ride'), cancel, 'second'),
      ),
    ),
  ],
};
