// The passengers of the driver's shared trips.
import { t } from '../../src/lib/translation';
import { action, el, region, row } from './dom';
import { language, say } from './language';
import { SERVICES } from './part';
import type { Part, Path } from './part';
import { simulator } from './simulator';

type Trip = Awaited<ReturnType<typeof simulator.trips.coming>>[number];
type Booking = Trip['bookings'][number];

const STATES = {
  PASSIF: say('attend la réponse du conducteur', 'waits for the driver’s answer'),
  ACCEPTE: say('accepté, pas encore payé', 'accepted, not paid yet'),
  ACTIF: say('à bord', 'on board'),
  REFUSE: say('refusé', 'declined'),
};
const day = new Intl.DateTimeFormat(language, { weekday: 'long', hour: '2-digit', minute: '2-digit' });

const booking = ({ id, passenger, seats, state }: Booking) => [
  el('p', {}, `${passenger} · ${seats} ${say('place(s)', 'seat(s)')} · ${STATES[state]}`),
  state === 'ACCEPTE' &&
    row(
      action(say('Payer', 'Pay'), () =>
        simulator.trips.pay({ booking: id }).then(() => say('Place payée', 'Seat paid for')),
      ),
    ),
];
const trip = ({ id, from, to, at, bookings }: Trip) => [
  el('p', { className: 'way' }, el('span', {}, from), el('span', {}, to)),
  el('p', { className: 'quiet' }, day.format(new Date(at))),
  ...bookings.flatMap(booking),
  row(
    action(
      say('Demander une place', 'Ask for a seat'),
      () => simulator.trips.book({ trip: id }).then(() => say('Demande envoyée', 'Request sent')),
      'second',
    ),
  ),
];

const card = region<Trip[]>('card', coming => [
  el('h2', {}, say('Covoiturage', 'Carpool trips')),
  ...coming.slice(0, 3).flatMap(trip),
  !coming.length && el('p', { className: 'quiet' }, say('Aucun trajet à venir.', 'No trip to come.')),
]);

/** Whoever has been accepted last pays for the seat. */
async function payForSeat() {
  const bookings = (await simulator.trips.coming()).flatMap(trip => trip.bookings);
  const accepted = bookings.findLast(({ state }) => state === 'ACCEPTE');
  if (accepted) await simulator.trips.pay({ booking: accepted.id });
}
const shared: Path = {
  name: say('Un covoiturage', 'A carpool trip'),
  steps: [
    {
      name: say('Ouvrez votre trajet de demain', 'Open tomorrow’s trip'),
      taps: [say('la voiture bleue', 'the blue car'), say('la flèche vers Porto-Novo', 'the arrow to Porto-Novo')],
      done: ({ asked }) => asked('POST /trajet/vues'),
    },
    {
      name: say('Prenez un passager', 'Take a passenger along'),
      taps: [t('Valider')],
      done: ({ asked }) => asked('POST /reservation/accepte'),
    },
    { name: say('Il paie sa place', 'He pays for his seat'), button: say('Payer', 'Pay'), play: payForSeat },
  ],
  end: say(
    'Rouvrez le trajet : il est complet, et votre passager y figure. La tuile « Covoiturage » en publie un autre.',
    'Open the trip again: it is full, and your passenger is there. The tile “Carpool” publishes another one.',
  ),
};

export const trips: Part = {
  tab: SERVICES,
  cards: [card.box],
  paths: [shared],
  async show() {
    card.show(await simulator.trips.coming());
  },
};
