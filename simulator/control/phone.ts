// The phone itself: carried along the streets, with or without network, in the hand or in the pocket.
import type { Allowed } from '../../src/phone/permissions';
import type { SimulatorMessage } from '../../src/phone/simulated-browser';
import { START } from '../back-end/places';
import { bearing, type Point } from '../maps/geometry';
import type { Milestone } from '../maps/routing';
import { action, choice, el, field, row } from './dom';
import { simulator } from './simulator';
import type { PageState } from './page';

const channel = new BroadcastChannel('simulator-phone');
const send = (message: SimulatorMessage) => channel.postMessage(message);

let at: Point = START;
let heading = 0;
let route: Milestone[] = [];
let driven = 0;
let goal = '';

const speed = el('input', { type: 'range', min: '10', max: '300', step: '10', value: '60' });
const shownSpeed = el('output', {}, '60 km/h');
speed.oninput = () => (shownSpeed.textContent = `${speed.value} km/h`);

const status = el('p', { className: 'quiet' });

/** Once a second, as a phone does; standing still it goes on telling where it is, so that a reloaded app knows. */
function move() {
  const metres = route.length ? (Number(speed.value) * 1000) / 3600 : 0;
  driven += metres;
  const ahead = route.findIndex(point => point.metres > driven);
  if (route.length && ahead <= 0) {
    at = route.at(-1)!;
    stop('Arrivé');
  } else if (ahead > 0) {
    const [from, to] = [route[ahead - 1]!, route[ahead]!];
    const share = (driven - from.metres) / (to.metres - from.metres);
    at = { lat: from.lat + (to.lat - from.lat) * share, lng: from.lng + (to.lng - from.lng) * share };
    heading = bearing(from, to);
    status.textContent = `En route : encore ${((route.at(-1)!.metres - driven) / 1000).toFixed(1).replace('.', ',')} km`;
  }
  send({
    position: { latitude: at.lat, longitude: at.lng, heading, speed: route.length ? metres : 0, accuracy: 5 },
  });
}
function stop(text: string) {
  route = [];
  status.textContent = text;
}

async function goTo(to: Point) {
  route = await simulator.route({ from: at, to });
  driven = 0;
  if (!route.length) throw new Error('Aucune route n’y mène.');
}

const place = el('input', { placeholder: 'Lieu', list: 'places' });
async function goToPlace() {
  const found = (await simulator.places()).find(({ nom }) => nom === place.value);
  if (!found) throw new Error('Choisissez un lieu de la liste.');
  follows.checked = false;
  await goTo(found);
}

const follows = el('input', { type: 'checkbox', checked: true });
/** To the passenger once the ride is accepted, to the destination once it has started. */
function follow({ ride }: PageState) {
  const isOnWay = ride?.status === 'ACCEPTEE' && !ride.arrived && (!ride.plannedFor || ride.setOff);
  const isRiding = ride?.status === 'ENCOURS' || ride?.status === 'PROXIMITE';
  const now = ride && isOnWay ? `${ride.id} from` : ride && isRiding ? `${ride.id} to` : '';
  if (!follows.checked || now === goal) return;
  goal = now;
  if (ride && now) goTo(isOnWay ? ride.from : ride.to).catch((error: Error) => (status.textContent = error.message));
  else if (route.length) stop('À l’arrêt');
}

const network = choice({ on: 'Connecté', off: 'Sans réseau' }, 'on', value => send({ online: value === 'on' }));
const screen = choice({ on: 'En main', off: 'En poche' }, 'on', value => send({ visible: value === 'on' }));
const permit = (allowed: Allowed) => async () => {
  for (const name of ['position', 'notifications', 'microphone'] as const) send({ permission: [name, allowed] });
  return allowed === 'granted' ? 'Tout est autorisé' : 'Tout est refusé';
};

export const phonePanel = {
  name: 'Téléphone',
  box: el(
    'div',
    { className: 'columns' },
    el(
      'div',
      { className: 'card' },
      el('h2', {}, 'Déplacement'),
      el('label', { className: 'switch' }, follows, 'Suivre la course'),
      field('Vitesse', speed, shownSpeed),
      field('Aller à', place),
      row(
        action('Partir', goToPlace),
        action(
          'S’arrêter',
          async () => {
            follows.checked = false;
            stop('À l’arrêt');
          },
          'second',
        ),
      ),
      status,
    ),
    el(
      'div',
      { className: 'card' },
      el('h2', {}, 'Appareil'),
      field('Réseau', network.box),
      field('Écran', screen.box),
      field(
        'Permissions',
        action('Accorder', permit('granted'), 'second'),
        action('Refuser', permit('denied'), 'second'),
      ),
    ),
  ),
  async start() {
    setInterval(move, 1000);
    move();
  },
  show: follow,
};
