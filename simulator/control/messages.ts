// The other party of chats and voice calls, and the platform's notifications.
import { t } from '../../src/lib/translation';
import { connect } from '../../src/phone/simulated-voice';
import type { Line } from '../../src/phone/voice';
import type { ExampleKind } from '../back-end/messages/examples';
import { action, card, choice, el, field, region, row, tell } from './dom';
import { language, say } from './language';
import { BELL, MESSAGES } from './part';
import type { Part, Path } from './part';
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

type VoiceCall = State['calls'][number];

const voice = region<VoiceCall[]>('card', calls => {
  const ringing = say('Le téléphone du conducteur sonne', 'The driver’s phone is ringing');
  const running = say('Appel en cours', 'Calling');
  const over = say('Appel terminé', 'The call is over');
  const one = ({ channel, name, accepted, fromDriver }: VoiceCall) => {
    const hangUp = (said: string) =>
      action(said, () => simulator.messages.hangUp({ channel }).then(() => over), 'second');
    const answer = () => simulator.messages.answer({ channel }).then(() => running);
    if (accepted) return [el('p', {}, `${name} : ${running}`), row(hangUp(say('Raccrocher', 'Hang up')))];
    if (!fromDriver) return [el('p', {}, `${name} : ${ringing}`), row(hangUp(say('Abandonner', 'Give up')))];
    return [
      el('p', {}, say(`Le conducteur appelle ${name}`, `The driver is calling ${name}`)),
      row(action(say('Répondre', 'Answer'), answer), hangUp(say('Refuser', 'Refuse'))),
    ];
  };
  const call = say('Appeler le conducteur', 'Call the driver');
  return [
    el('h2', {}, say('Appels', 'Calls')),
    ...calls.flatMap(one),
    row(action(call, () => simulator.messages.ring().then(() => ringing))),
  ];
});

/** The channels in which this page talks for the other party, who is there before the driver when they call. */
const lines = new Map<string, Promise<Line | undefined>>();
function talk(calls: VoiceCall[]) {
  const wanted = calls.filter(({ fromDriver, accepted }) => !fromDriver || accepted);
  for (const { channel, token } of wanted) {
    if (lines.has(channel)) continue;
    const alone = () => void simulator.messages.hangUp({ channel }).catch(() => undefined);
    lines.set(
      channel,
      connect(channel, token, alone).catch(() => undefined),
    );
  }
  for (const [channel, line] of lines) {
    if (wanted.some(call => call.channel === channel)) continue;
    lines.delete(channel);
    void line.then(line => line?.close());
  }
}

/** What the driver has done by now. */
let [hasWritten, hasSentPosition, hasPickedUp, hasHungUp] = [false, false, false, false];
function follow({ messages: all }: State, call: Awaited<ReturnType<typeof simulator.messages.lastCall>>) {
  const own = all.filter(({ fromDriver }) => fromDriver);
  hasWritten = own.some(({ place }) => !place);
  hasSentPosition = own.some(({ place }) => place);
  // A short call may have come and gone since the last look.
  hasPickedUp ||= call?.isAccepted === true;
  hasHungUp ||= call?.isAccepted === true && call.isActive === false;
}

const chat: Path = {
  name: say('Un message', 'A message'),
  steps: [
    {
      name: say('Un passager vous écrit', 'A passenger writes to you'),
      button: say('Écrire', 'Write'),
      play: () => simulator.messages.write({ text: 'Bonjour, où êtes-vous ?' }),
    },
    {
      name: say('Répondez-lui', 'Answer him'),
      get taps() {
        return [BELL, t('Messages'), say(`la ligne de ${name.textContent}`, `the line of ${name.textContent}`)];
      },
      done: () => hasWritten,
    },
    {
      name: say('Dites où vous êtes', 'Tell him where you are'),
      taps: [say('la cible verte', 'the green target'), t('Oui')],
      done: () => hasSentPosition,
    },
  ],
  end: say(
    'Il vous trouvera. L’onglet « Messages et appels » vous laisse lui faire dire autre chose.',
    'He will find you. The tab “Messages and calls” lets you speak for him.',
  ),
};
const call: Path = {
  name: say('Un appel gratuit', 'A free call'),
  steps: [
    {
      name: say('Un passager vous appelle', 'A passenger calls you'),
      button: say('Appeler', 'Call'),
      play: () => simulator.messages.ring(),
    },
    { name: say('Répondez', 'Answer'), taps: [t('Décrocher')], done: () => hasPickedUp },
    { name: say('Raccrochez', 'Hang up'), taps: [say('le bouton rouge', 'the red button')], done: () => hasHungUp },
  ],
  end: say('Un appel passe par Internet et ne coûte rien.', 'A call goes over the Internet and costs nothing.'),
};

export const otherParty: Part = {
  tab: MESSAGES,
  cards: [el('div', { className: 'card chat' }, name, messages.box, form, row(position)), voice.box],
  paths: [chat, call],
  async show() {
    const [state, call] = await Promise.all([simulator.messages.state(), simulator.messages.lastCall()]);
    follow(state, call);
    name.textContent = state.other;
    const { box } = messages;
    const isAtEnd = box.scrollTop + box.clientHeight >= box.scrollHeight - 20;
    messages.show(state.messages);
    if (isAtEnd) box.scrollTop = box.scrollHeight;
    voice.show(state.calls);
    talk(state.calls);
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
  tab: MESSAGES,
  async start() {
    kinds.append(...(await simulator.messages.kinds()).map(kind => el('option', {}, kind)));
  },
  cards: [
    card(
      say('Toutes les sortes de notifications', 'Every kind of notification'),
      field(say('Sorte', 'Kind'), kinds),
      row(action(say('Envoyer', 'Send'), sendExample)),
    ),
    card('Notification', kind.box, field(say('Texte', 'Text'), notice), row(action(say('Envoyer', 'Send'), notify))),
  ],
};
