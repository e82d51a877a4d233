// The other party of chats and voice calls.
import { action, el, region, row, tell } from './dom';
import { simulator } from './simulator';

type State = Awaited<ReturnType<typeof simulator.messages.state>>;

const messages = region<State['messages']>('messages', all =>
  all.length
    ? all.map(({ text, fromDriver, at }) =>
        el(
          'p',
          { data: { from: fromDriver ? 'driver' : 'other' }, title: new Date(at).toLocaleTimeString('fr-FR') },
          text,
        ),
      )
    : [el('p', { className: 'quiet' }, 'Rien n’a encore été écrit.')],
);

const text = el('input', { placeholder: 'Votre message', ariaLabel: 'Votre message' });
const form = el('form', { className: 'row' }, text, el('button', {}, 'Envoyer'));
form.onsubmit = async event => {
  event.preventDefault();
  if (!text.value.trim()) return;
  await simulator.messages.write({ text: text.value }).catch((error: Error) => tell(error.message, true));
  text.value = '';
};

const name = el('h2');

const voice = region<State['call']>('card', now => {
  const hangUp = (said: string) =>
    action(said, () => simulator.messages.hangUp().then(() => 'Appel terminé'), 'second');
  if (!now) {
    return [
      el('h2', {}, 'Appel'),
      el('p', { className: 'quiet' }, 'Personne n’est en ligne.'),
      row(
        action('Appeler le conducteur', () => simulator.messages.ring().then(() => 'Le téléphone du conducteur sonne')),
      ),
    ];
  }
  if (now.accepted) return [el('h2', {}, 'Appel en cours'), row(hangUp('Raccrocher'))];
  if (!now.fromDriver) return [el('h2', {}, 'Le téléphone du conducteur sonne'), row(hangUp('Abandonner'))];
  return [
    el('h2', {}, 'Le conducteur vous appelle'),
    row(
      action('Répondre', () => simulator.messages.answer().then(() => 'Appel en cours')),
      hangUp('Refuser'),
    ),
  ];
});

export const otherPartyPanel = {
  name: 'Messages et appels',
  box: el('div', { className: 'columns' }, el('div', { className: 'card chat' }, name, messages.box, form), voice.box),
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
