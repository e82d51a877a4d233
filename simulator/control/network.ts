// The network: the next answer of a path.
import { action, card, choice, el, field, row } from './dom';
import { say } from './language';
import type { Part } from './part';
import { simulator } from './simulator';

const PATH = say('Chemin', 'Path');
const path = el('input', { placeholder: '/me', ariaLabel: PATH });
const status = el('input', { type: 'number', placeholder: '200' });
const body = el('textarea', { placeholder: '{ "message": "…" }', rows: 9 });
const delay = el('input', { type: 'number', placeholder: '0', step: '500' });
const kind = choice(
  {
    answer: say('Une réponse', 'An answer'),
    none: say('Aucune réponse', 'No answer'),
    lost: say('Réponse perdue', 'A lost answer'),
    closed: say('Ligne fermée', 'A line that closes'),
  },
  'answer',
);

async function choose() {
  if (!path.value.startsWith('/')) throw new Error(say('Le chemin commence par « / ».', 'The path begins with “/”.'));
  await simulator.network.nextAnswer({
    path: path.value,
    none: kind.value() === 'none',
    lost: kind.value() === 'lost',
    closed: kind.value() === 'closed',
    ...(status.value && { status: Number(status.value) }),
    ...(body.value.trim() && { body: JSON.parse(body.value) }),
    ...(delay.value && { delay: Number(delay.value) }),
  });
  return say(`La prochaine réponse de ${path.value} est choisie`, `The next answer of ${path.value} is chosen`);
}

export const network: Part = {
  tab: say('Réseau', 'Network'),
  cards: [
    card(
      say('Prochaine réponse', 'The next answer'),
      field(PATH, path),
      kind.box,
      field(say('Statut', 'Status'), status),
      field(say('Attente', 'Delay'), delay, 'ms'),
      row(action(say('Choisir', 'Choose'), choose)),
    ),
    card(
      say('Corps de la réponse', 'Its body'),
      body,
      el(
        'p',
        { className: 'quiet' },
        say(
          'Du JSON, ou rien. Seule une attente laisse la vraie réponse suivre.',
          'JSON, or nothing. A delay alone lets the real answer follow.',
        ),
      ),
    ),
  ],
};
