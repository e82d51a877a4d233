// The passenger's side: asks for rides, and follows the one that the driver has.
import { t } from '../../src/lib/translation';
import { action, choice, el, field, region, row } from './dom';
import { language, say } from './language';
import type { PageState, Part, Path } from './part';
import { simulator } from './simulator';

type Ride = NonNullable<PageState['ride']>;

const STEPS = [
  say('Demandée', 'Asked for'),
  say('Acceptée', 'Accepted'),
  say('Sur place', 'Waiting'),
  say('En course', 'Riding'),
  say('Terminée', 'Finished'),
];
const ENDS: Record<string, string> = {
  ANNULEE: say('Annulée', 'Cancelled'),
  EXPIREE: say('Sans réponse', 'No answer'),
};
function stepOf({ status, arrived }: Ride): number {
  if (status === 'ATTENTE') return 0;
  if (status === 'ACCEPTEE') return arrived ? 2 : 1;
  return status === 'TERMINEE' ? 4 : 3;
}
/** Taken for later: until he sets off, it is none of the driver's business. */
const isPlanned = ({ plannedFor, setOff, status }: Ride) =>
  plannedFor !== undefined && !setOff && status === 'ACCEPTEE';

const isOver = ({ status }: Ride) => status === 'TERMINEE' || ENDS[status] !== undefined;

/** Asked for, or under way: whoever leads the phone elsewhere would take it from the driver's hands. */
export const isBusy = ({ ride: now }: PageState): boolean => now !== undefined && !isOver(now) && !isPlanned(now);

const day = new Intl.DateTimeFormat(language, { weekday: 'long', hour: '2-digit', minute: '2-digit' });
const francs = (amount: number) => `${amount.toLocaleString(language)} F`;

function cancel({ id }: Ride) {
  const cancelled = () => simulator.rides.cancel({ ride: id }).then(() => say('Course annulée', 'Ride cancelled'));
  return action(say('Annuler', 'Cancel'), cancelled, 'second');
}
function askPause({ id }: Ride) {
  const ask = () => simulator.rides.askPause({ ride: id }).then(() => say('Pause demandée', 'Stop asked for'));
  return action(say('Demander une pause', 'Ask for a stop'), ask, 'second');
}
function remind({ id }: Ride) {
  const tell = () => simulator.rides.remind({ ride: id }).then(() => say('Rappel envoyé', 'Reminder sent'));
  return action(say('Rappeler au conducteur', 'Remind the driver'), tell, 'second');
}

const ride = region<Ride | undefined>('card', now => {
  if (!now) {
    const how = say(
      'Le conducteur reçoit une demande dès qu’il est en ligne, ou quand vous en faites une.',
      'The driver is asked once he is online, or when you ask for a ride.',
    );
    return [el('h2', {}, say('Aucune course', 'No ride')), el('p', { className: 'quiet' }, how)];
  }
  const end = ENDS[now.status];
  const at = stepOf(now);
  const facts = [
    `${now.km.toLocaleString(language)} km`,
    now.hourly && say('à l’heure', 'by the hour'),
    now.cash ? say('espèces', 'cash') : say('portefeuille', 'wallet'),
    francs(now.paid),
    now.plannedFor && say(`prévue ${day.format(now.plannedFor)}`, `planned for ${day.format(now.plannedFor)}`),
  ];
  const isStreet = now.passenger === undefined;
  const canPause = at === 3 && !isStreet && !now.hourly && now.status !== 'PAUSE' && !now.pauseRequested;
  const isByDriver = now.cancelledBy === 'driver';
  return [
    el('h2', {}, now.passenger ?? say('Passager pris en route', 'A passenger met in the street')),
    el('p', { className: 'way' }, el('span', {}, now.from.nom), el('span', {}, now.to.nom)),
    el('p', { className: 'quiet' }, facts.filter(Boolean).join(' · ')),
    end
      ? el('p', { className: 'end' }, end + (isByDriver ? say(' par le conducteur', ' by the driver') : ''))
      : el(
          'ol',
          { className: 'stages' },
          ...STEPS.map((name, index) =>
            el('li', { data: { state: index < at ? 'done' : index === at ? 'now' : 'later' } }, name),
          ),
        ),
    isPlanned(now) &&
      el(
        'p',
        { className: 'quiet' },
        say(
          'Le conducteur l’a déjà acceptée pour plus tard. Elle n’empêche aucune autre course.',
          'The driver has already taken it for later. It keeps him from no other ride.',
        ),
      ),
    now.status === 'PAUSE' && el('p', { className: 'quiet' }, say('En pause', 'The ride is paused')),
    now.pauseRequested &&
      el(
        'p',
        { className: 'quiet' },
        say('Pause demandée : au conducteur de répondre', 'Stop asked for: it is up to the driver'),
      ),
    !isOver(now) && row((at < 3 || isStreet) && cancel(now), canPause && askPause(now), isPlanned(now) && remind(now)),
  ];
});

const isAlive = el('input', { type: 'checkbox' });
isAlive.onchange = () => void simulator.life({ on: isAlive.checked });

const from = el('input', { placeholder: say('Près du conducteur', 'Near the driver'), list: 'places' });
const to = el('input', { placeholder: say('Au hasard', 'Anywhere'), list: 'places' });
const places = el('datalist', { id: 'places' });
const time = choice({ now: say('Maintenant', 'Now'), later: say('Dans 40 min', 'In 40 min') }, 'now');
const price = choice({ distance: say('Au trajet', 'By distance'), hour: say('À l’heure', 'By the hour') }, 'distance');
const payment = choice({ cash: say('Espèces', 'Cash'), wallet: say('Portefeuille', 'Wallet') }, 'cash');

async function ask() {
  await simulator.rides.request({
    cash: payment.value() === 'cash',
    hourly: price.value() === 'hour',
    ...(from.value && { from: from.value }),
    ...(to.value && { to: to.value }),
    ...(time.value() === 'later' && { inMinutes: 40 }),
  });
  return say('Demande envoyée au conducteur', 'The driver has been asked');
}

/** The ride that the driver has, or has just finished, is this far. */
const reached =
  (step: number) =>
  ({ state: { ride: now } }: { state: PageState }) =>
    now !== undefined && !ENDS[now.status] && !isPlanned(now) && stepOf(now) >= step;

const firstRide: Path = {
  name: say('Une première course', 'A first ride'),
  isOnline: true,
  steps: [
    {
      name: say('Mettez-vous au travail', 'Go to work'),
      taps: ['Passer en ligne'],
      done: ({ state }) => state.driver.online,
    },
    {
      name: say('Prenez la course', 'Take the ride'),
      taps: [t('Accepter')],
      first: say('Un passager appelle d’ici 15 secondes.', 'A passenger calls within 15 seconds.'),
      done: reached(1),
    },
    {
      name: say('Dites que vous êtes arrivé', 'Say that you are there'),
      taps: [t('Je suis là')],
      hint: say(
        'La moto roule toute seule vers le passager : inutile d’attendre.',
        'The motorcycle goes there by itself: no need to wait.',
      ),
      done: reached(2),
    },
    {
      name: say('Partez avec le passager', 'Leave with the passenger'),
      taps: [t('Démarrer'), t('Confirmer')],
      done: reached(3),
    },
    { name: say('Finissez la course', 'End the ride'), taps: [t('Terminer'), t('Oui')], done: reached(4) },
    {
      name: say('Voyez ce que vous gagnez', 'See what you earn'),
      taps: [t('Voir le détail facture')],
      done: seen => reached(4)(seen) && seen.asked('GET /facturation-course'),
    },
  ],
  end: say(
    'Course payée ! Touchez « Détails de paiements » : « Total Zuri » est ce que vous gagnez.',
    'The ride is paid! Tap “Détails de paiements”: “Total Zuri” is what you earn.',
  ),
};

export const rides: Part = {
  tab: say('Passager', 'Passenger'),
  cards: [
    el(
      'form',
      { className: 'card', onsubmit: (event: Event) => event.preventDefault() },
      el('h2', {}, say('Demander une course', 'Ask for a ride')),
      field(say('Départ', 'From'), from),
      field(say('Arrivée', 'To'), to),
      places,
      time.box,
      price.box,
      payment.box,
      action(say('Demander', 'Ask'), ask),
      el(
        'label',
        { className: 'switch' },
        isAlive,
        say('Des passagers se présentent aussi d’eux-mêmes', 'Passengers also come by themselves'),
      ),
    ),
    ride.box,
  ],
  paths: [firstRide],
  async start() {
    places.append(...(await simulator.places()).map(({ nom }) => el('option', { value: nom })));
  },
  show(state) {
    ride.show(state.ride);
    isAlive.checked = state.life;
  },
};
