// The other party of chats and voice calls, and the platform's notifications.
import type { ExampleKind } from '../back-end/messages/examples';
import { action, choice, el, field, region, row, tell } from './dom';
import { language, say } from './language';
import { PLATFORM } from './part';
import type { Part } from './part';
import { simulator } from './simulator';

type State = Awaited<ReturnType<typeof simulator.messages.state>>;

const messages = region<State['messages']>('messages', all =>
  all.length
    ? all.map(({ text, fromDriver, at }) =>
        el(
          'p',
          { data: { from: fromDriver ? 'driver' : 'other' }, title: new Date(at).toLocaleTimeString(language) },
          text,
        ),
      )
    : [el('p', { className: 'quiet' }, say('Rien n’a encore été écrit.', 'Nothing has been written yet.'))],
);

const YOURS = say('Votre message', 'Your message');
const text = el('input', { placeholder: YOURS, ariaLabel: YOURS });
const form = el('form', { className: 'row' }, text, el('button', {}, say('Envoyer', 'Send')));
form.onsubmit = async event => {
  event.preventDefault();
  if (!text.value.trim()) return;
  await simulator.messages.write({ text: text.value }).catch((error: Error) => tell(error.message, true));
  text.value = '';
};

const position = action(
  say('Envoyer une position', 'Send a position'),
  () => simulator.messages.sendPosition(),
  'second',
);

const name = el('h2');

const voice = region<State['call']>('card', now => {
  const ringing = say('Le téléphone du conducteur sonne', 'The driver’s phone is ringing');
  const running = say('Appel en cours', 'Calling');
  const hangUp = (said: string) =>
    action(said, () => simulator.messages.hangUp().then(() => say('Appel terminé', 'The call is over')), 'second');
  if (!now) {
    const call = say('Appeler le conducteur', 'Call the driver');
    return [
      el('h2', {}, say('Appel', 'Call')),
      el('p', { className: 'quiet' }, say('Personne n’est en ligne.', 'Nobody is on the line.')),
      row(action(call, () => simulator.messages.ring().then(() => ringing))),
    ];
  }
  if (now.accepted) return [el('h2', {}, running), row(hangUp(say('Raccrocher', 'Hang up')))];
  if (!now.fromDriver) return [el('h2', {}, ringing), row(hangUp(say('Abandonner', 'Give up')))];
  return [
    el('h2', {}, say('Le conducteur vous appelle', 'The driver is calling you')),
    row(
      action(say('Répondre', 'Answer'), () => simulator.messages.answer().then(() => running)),
      hangUp(say('Refuser', 'Refuse')),
    ),
  ];
});

export const otherParty: Part = {
  tab: say('Messages et appels', 'Messages and calls'),
  cards: [el('div', { className: 'card chat' }, name, messages.box, form, row(position)), voice.box],
  async show() {
    const state = await simulator.messages.state();
    name.textContent = state.other;
    const { box } = messages;
    const isAtEnd = box.scrollTop + box.clientHeight >= box.scrollHeight - 20;
    messages.show(state.messages);
    if (isAtEnd) box.scrollTop = box.scrollHeight;
    voice.show(state.call);
  },
};

const kind = choice(
  { information: 'Information', action_points: 'Points', radar_alert: say('Radar', 'Speed camera') },
  'information',
);
const notice = el('input', { value: 'Bienvenue sur la route !' });
async function notify() {
  await simulator.messages.notify({ kind: kind.value(), text: notice.value });
  return say('Notification envoyée', 'Notification sent');
}

const kinds = el('select', { ariaLabel: say('Sorte', 'Kind') });
async function sendExample() {
  await simulator.messages.example({ kind: kinds.value as ExampleKind });
  return say('Notification envoyée', 'Notification sent');
}

export const notification: Part = {
  tab: PLATFORM,
  async start() {
    kinds.append(...(await simulator.messages.kinds()).map(kind => el('option', {}, kind)));
  },
  cards: [
    el(
      'div',
      { className: 'card' },
      el('h2', {}, say('Toutes les sortes de notifications', 'Every kind of notification')),
      field(say('Sorte', 'Kind'), kinds),
      row(action(say('Envoyer', 'Send'), sendExample)),
    ),
    el(
      'div',
      { className: 'card' },
      el('h2', {}, 'Notification'),
      kind.box,
      field(say('Texte', 'Text'), notice),
      row(action(say('Envoyer', 'Send'), notify)),
    ),
  ],
};
