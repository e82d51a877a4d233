// The passenger's side: asks for rides, and follows the one that the driver has.
import { action, choice, el, field, region, row } from './dom';
import { simulator } from './simulator';
import type { PageState } from './page';

const STEPS = ['Demandée', 'Acceptée', 'Sur place', 'En course', 'Terminée'];
const ENDS: Record<string, string> = { ANNULEE: 'Annulée', EXPIREE: 'Sans réponse' };

type Ride = NonNullable<PageState['ride']>;
function stepOf({ status, arrived }: Ride): number {
  if (status === 'ATTENTE') return 0;
  if (status === 'ACCEPTEE') return arrived ? 2 : 1;
  return status === 'TERMINEE' ? 4 : 3;
}
const francs = (amount: number) => `${amount.toLocaleString('fr-FR')} F`;

const ride = region<Ride | undefined>('card', now => {
  if (!now) {
    return [
      el('h2', {}, 'Aucune course'),
      el(
        'p',
        { className: 'quiet' },
        'Le conducteur reçoit une demande dès qu’il est en ligne, ou quand vous en faites une.',
      ),
    ];
  }
  const end = ENDS[now.status];
  const at = stepOf(now);
  const when = now.plannedFor && new Date(now.plannedFor).toLocaleTimeString('fr-FR', { timeStyle: 'short' });
  const facts = [
    `${now.km.toLocaleString('fr-FR')} km`,
    now.hourly ? 'à l’heure' : undefined,
    now.cash ? 'espèces' : 'portefeuille',
    francs(now.paid),
    when && `prévue à ${when}`,
  ];
  const isOver = end !== undefined || now.status === 'TERMINEE';
  const isStreet = now.passenger === undefined;
  const isRiding = at === 3 && !end && !isStreet;
  return [
    el('h2', {}, now.passenger ?? 'Passager pris en route'),
    el('p', { className: 'way' }, el('span', {}, now.from.nom), el('span', {}, now.to.nom)),
    el('p', { className: 'quiet' }, facts.filter(Boolean).join(' · ')),
    end
      ? el('p', { className: 'end' }, end + (now.cancelledBy === 'driver' ? ' par le conducteur' : ''))
      : el(
          'ol',
          { className: 'steps' },
          ...STEPS.map((name, index) =>
            el('li', { data: { state: index < at ? 'done' : index === at ? 'now' : 'later' } }, name),
          ),
        ),
    now.status === 'PAUSE' && el('p', { className: 'quiet' }, 'En pause'),
    !isOver &&
      row(
        (at < 3 || isStreet) &&
          action('Annuler', () => simulator.rides.cancel({ ride: now.id }).then(() => 'Course annulée'), 'second'),
        isRiding &&
          !now.hourly &&
          now.status !== 'PAUSE' &&
          !now.pauseRequested &&
          action(
            'Demander une pause',
            () => simulator.rides.askPause({ ride: now.id }).then(() => 'Pause demandée'),
            'second',
          ),
        now.pauseRequested && el('p', { className: 'quiet' }, 'Pause demandée : au conducteur de répondre'),
        at === 1 &&
          now.plannedFor !== undefined &&
          !now.setOff &&
          action(
            'Rappeler au conducteur',
            () => simulator.rides.remind({ ride: now.id }).then(() => 'Rappel envoyé'),
            'second',
          ),
      ),
  ];
});

const isAlive = el('input', { type: 'checkbox' });
isAlive.onchange = () => void simulator.life({ on: isAlive.checked });

const from = el('input', { placeholder: 'Près du conducteur', list: 'places' });
const to = el('input', { placeholder: 'Au hasard', list: 'places' });
const places = el('datalist', { id: 'places' });
const time = choice({ now: 'Maintenant', later: 'Dans 40 min' }, 'now');
const price = choice({ distance: 'Au trajet', hour: 'À l’heure' }, 'distance');
const payment = choice({ cash: 'Espèces', wallet: 'Portefeuille' }, 'cash');

async function ask() {
  await simulator.rides.request({
    cash: payment.value() === 'cash',
    hourly: price.value() === 'hour',
    ...(from.value && { from: from.value }),
    ...(to.value && { to: to.value }),
    ...(time.value() === 'later' && { inMinutes: 40 }),
  });
  return 'Demande envoyée au conducteur';
}

export const passengerPanel = {
  name: 'Passager',
  box: el(
    'div',
    { className: 'columns' },
    el(
      'form',
      { className: 'card', onsubmit: (event: Event) => event.preventDefault() },
      el('h2', {}, 'Demander une course'),
      field('Départ', from),
      field('Arrivée', to),
      places,
      time.box,
      price.box,
      payment.box,
      action('Demander', ask),
      el('label', { className: 'switch' }, isAlive, 'Des passagers se présentent aussi d’eux-mêmes'),
    ),
    ride.box,
  ),
  async start() {
    places.append(...(await simulator.places()).map(({ nom }) => el('option', { value: nom })));
  },
  show(state: PageState) {
    ride.show(state.ride);
    isAlive.checked = state.life;
  },
};
