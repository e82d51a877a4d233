// The platform's reviewer: photos, account, wallet, sessions and notifications.
import type { PhotoKind, PhotoState } from '../back-end/accounts/world';
import { action, choice, el, field, region, row, tell } from './dom';
import { simulator } from './simulator';
import type { PageState } from './page';

const PHOTO_NAMES: Record<PhotoKind, string> = {
  profil: 'Photo de profil',
  cni: 'Pièce d’identité',
  permis: 'Permis',
  automoto: 'Véhicule',
  assurance: 'Assurance',
};
const PHOTO_STATES: Record<PhotoState, string> = {
  inexistant: 'Absente',
  attente_validation: 'En attente',
  valide: 'Validée',
  rejetee: 'Rejetée',
};

const photos = region<PageState['driver']['photos']>('card', all => [
  el('h2', {}, 'Documents'),
  ...all.map(({ kind, state }) => {
    const options = Object.entries(PHOTO_STATES).map(([value, textContent]) => el('option', { value, textContent }));
    const select = el('select', {}, ...options);
    select.value = state;
    select.onchange = () => void simulator.accounts.reviewPhoto({ photo: kind, state: select.value as PhotoState });
    select.dataset.state = state;
    return field(PHOTO_NAMES[kind], select);
  }),
]);

type Flags = Pick<PageState['driver'], 'eligible' | 'subscribed'>;
const flag = (name: keyof Flags, text: string, checked: boolean) => {
  const box = el('input', { type: 'checkbox', checked });
  box.onchange = () => void simulator.accounts.set({ [name]: box.checked });
  return el('label', { className: 'switch' }, box, text);
};
const money = (name: 'balance' | 'minimum', text: string, amount: number) => {
  const input = el('input', { type: 'number', step: '100', value: String(amount) });
  input.onchange = () => {
    const set = simulator.wallet.set({ [name]: Math.round(Number(input.value)) });
    set.catch((error: Error) => tell(error.message, true));
  };
  return field(text, input, 'F');
};
const account = region<Flags & Pick<PageState['driver'], 'balance' | 'minimum'>>('card', now => [
  el('h2', {}, 'Compte'),
  flag('eligible', 'Autorisé à conduire', now.eligible),
  flag('subscribed', 'Abonnement actif', now.subscribed),
  money('balance', 'Solde', now.balance),
  money('minimum', 'Minimum', now.minimum),
]);

const reason = choice({ 401: '401', 403: '403', 498: '498' }, '401');
const accounts = el('dl');
const session = el(
  'div',
  { className: 'card' },
  el('h2', {}, 'Session'),
  accounts,
  row(
    reason.box,
    action(
      'Révoquer',
      async () => {
        await simulator.accounts.revokeTokens({ status: Number(reason.value()) as 401 | 403 | 498 });
        return 'Le conducteur doit se reconnecter';
      },
      'second',
    ),
  ),
);

const KINDS = {
  information: 'Information',
  action_points: 'Points',
  radar_alert: 'Radar',
};
const kind = choice(KINDS, 'information');
const text = el('input', { value: 'Bienvenue sur la route !' });
const notification = el(
  'div',
  { className: 'card' },
  el('h2', {}, 'Notification'),
  kind.box,
  field('Texte', text),
  row(
    action('Envoyer', () =>
      simulator.messages.notify({ kind: kind.value(), text: text.value }).then(() => 'Notification envoyée'),
    ),
  ),
);

export const platformPanel = {
  name: 'Plateforme',
  box: el('div', { className: 'columns' }, photos.box, account.box, notification, session),
  async start() {
    const found = await simulator.accounts.demo();
    const rows = found.accounts.flatMap(({ phone, about }) => [el('dt', {}, phone), el('dd', {}, about)]);
    accounts.append(...rows, el('dt', {}, found.password), el('dd', {}, 'leur mot de passe'));
  },
  show({ driver }: PageState) {
    photos.show(driver.photos);
    const { eligible, subscribed, balance, minimum } = driver;
    // An amount that is being typed stays under the fingers.
    if (!account.box.contains(document.activeElement)) account.show({ eligible, subscribed, balance, minimum });
  },
};
