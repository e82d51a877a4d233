// The platform's reviewer: the driver's papers, rights and session.
import type { PhotoKind, PhotoState } from '../back-end/accounts/world';
import { action, choice, el, field, region, row } from './dom';
import { say } from './language';
import { PLATFORM } from './part';
import type { PageState, Part } from './part';
import { simulator } from './simulator';

const PHOTO_NAMES: Record<PhotoKind, string> = {
  profil: say('Photo de profil', 'Profile photo'),
  cni: say('Pièce d’identité', 'Identity card'),
  permis: say('Permis', 'Licence'),
  automoto: say('Véhicule', 'Vehicle'),
  assurance: say('Assurance', 'Insurance'),
};
const PHOTO_STATES: Record<PhotoState, string> = {
  inexistant: say('Absente', 'Missing'),
  attente_validation: say('En attente', 'Waiting'),
  valide: say('Validée', 'Accepted'),
  rejetee: say('Rejetée', 'Refused'),
};

const photos = region<PageState['driver']['photos']>('card', all => [
  el('h2', {}, say('Documents du conducteur', 'The driver’s papers')),
  ...all.map(({ kind, state, code }) => {
    const options = Object.entries(PHOTO_STATES).map(([value, textContent]) => el('option', { value, textContent }));
    const select = el('select', {}, ...options);
    select.value = state;
    select.onchange = () => void simulator.accounts.reviewPhoto({ photo: kind, state: select.value as PhotoState });
    select.dataset.state = state;
    if (!code) return field(PHOTO_NAMES[kind], select);
    const address = `/api/files/${code}`;
    const photo = el('a', { href: address, target: '_blank' }, el('img', { src: address, alt: PHOTO_NAMES[kind] }));
    return field(PHOTO_NAMES[kind], el('span', { className: 'reviewed' }, photo, select));
  }),
]);

type Flags = Pick<PageState['driver'], 'eligible' | 'subscribed'>;
const flag = (name: keyof Flags, text: string, checked: boolean) => {
  const box = el('input', { type: 'checkbox', checked });
  box.onchange = () => void simulator.accounts.set({ [name]: box.checked });
  return el('label', { className: 'switch' }, box, text);
};
const status = choice({ 401: '401', 403: '403', 498: '498' }, '401');
async function revoke() {
  await simulator.accounts.revokeTokens({ status: Number(status.value()) as 401 | 403 | 498 });
  return say('Le conducteur doit se reconnecter', 'The driver has to sign in again');
}
const account = region<Flags>('card', now => [
  el('h2', {}, say('Compte', 'Account')),
  flag('eligible', say('Autorisé à conduire', 'Allowed to drive'), now.eligible),
  flag('subscribed', say('Abonnement actif', 'With a subscription'), now.subscribed),
  row(status.box, action(say('Mettre fin à la session', 'End the session'), revoke, 'second')),
]);

export const accounts: Part = {
  tab: PLATFORM,
  cards: [photos.box, account.box],
  show({ driver: { photos: all, eligible, subscribed } }) {
    photos.show(all);
    account.show({ eligible, subscribed });
  },
};
