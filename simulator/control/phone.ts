// The phone itself: carried along the streets, with or without network, in the hand or in the pocket.
import type { Allowed } from '../../src/phone/permissions';
import type { SimulatorMessage } from '../../src/phone/simulated-browser';
import { START } from '../back-end/places';
import { bearing, type Point } from '../maps/geometry';
import type { Milestone } from '../maps/routing';
import { action, card, choice, el, field, row } from './dom';
import { simulator } from './simulator';
import { language, say } from './language';
import type { PageState, Part } from './part';

const channel = new BroadcastChannel('simulator-phone');
const send = (message: SimulatorMessage) => channel.postMessage(message);

let at: Point = START;
let heading = 0;
let route: Milestone[] = [];
let driven = 0;
let goal = '';
const STANDING = say('À l’arrêt', 'Standing still');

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
    stop(say('Arrivé', 'Arrived'));
  } else if (ahead > 0) {
    const [from, to] = [route[ahead - 1]!, route[ahead]!];
    const share = (driven - from.metres) / (to.metres - from.metres);
    at = { lat: from.lat + (to.lat - from.lat) * share, lng: from.lng + (to.lng - from.lng) * share };
    heading = bearing(from, to);
    const left = `${((route.at(-1)!.metres - driven) / 1000).toLocaleString(language, { maximumFractionDigits: 1 })} km`;
    status.textContent = say(`En route : encore ${left}`, `On the way: ${left} left`);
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
  if (!route.length) throw new Error(say('Aucune route n’y mène.', 'No road leads there.'));
}

const place = el('input', { placeholder: say('Lieu', 'Place'), list: 'places' });
async function goToPlace() {
  const found = (await simulator.places()).find(({ nom }) => nom === place.value);
  if (!found) throw new Error(say('Choisissez un lieu de la liste.', 'Choose a place of the list.'));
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
  else if (route.length) stop(STANDING);
}

const network = choice({ on: say('Connecté', 'Connected'), off: say('Sans réseau', 'No network') }, 'on', value =>
  send({ online: value === 'on' }),
);
const screen = choice({ on: say('En main', 'In the hand'), off: say('En poche', 'In the pocket') }, 'on', value => {
  // From now on only notifications tell the driver something, and this browser shows them.
  if (value === 'off') void Notification.requestPermission();
  send({ visible: value === 'on' });
});
const permit = (allowed: Allowed) => async () => {
  for (const name of ['position', 'notifications', 'microphone'] as const) send({ permission: [name, allowed] });
  return allowed === 'granted' ? say('Tout est autorisé', 'All is allowed') : say('Tout est refusé', 'All is refused');
};

export const phone: Part = {
  tab: say('Téléphone', 'Phone'),
  cards: [
    card(
      say('Déplacement', 'On the road'),
      el('label', { className: 'switch' }, follows, say('Suivre la course', 'Follow the ride')),
      field(say('Vitesse', 'Speed'), speed, shownSpeed),
      field(say('Aller à', 'Go to'), place),
      row(
        action(say('Partir', 'Go'), goToPlace),
        action(
          say('S’arrêter', 'Stop'),
          async () => {
            follows.checked = false;
            stop(STANDING);
          },
          'second',
        ),
      ),
      status,
    ),
    card(
      say('Appareil', 'Device'),
      field(say('Réseau', 'Network'), network.box),
      field(say('Écran', 'Screen'), screen.box),
      field(
        'Permissions',
        action(say('Accorder', 'Allow'), permit('granted'), 'second'),
        action(say('Refuser', 'Refuse'), permit('denied'), 'second'),
      ),
    ),
  ],
  async start() {
    setInterval(move, 1000);
    move();
  },
  show: follow,
};
