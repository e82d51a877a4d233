// The office of school transport and of the airport shuttle.
import { action, el, field, row } from './dom';
import { say } from './language';
import { PLATFORM } from './part';
import type { Part } from './part';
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

export const transport: Part = {
  tab: PLATFORM,
  cards: [
    el(
      'div',
      { className: 'card' },
      el('h2', {}, say('Transport scolaire et navette', 'School transport and shuttle')),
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
