// Short paths for somebody who sees all this for the first time: their steps tick themselves.
import { DEMO_ACCOUNTS, PASSWORD } from '../back-end/accounts/demo';
import { choice, el, region } from './dom';
import { language, say } from './language';
import type { Part, Path, Seen } from './part';

/** "Terminer, puis Oui" */
const named = (tap: string, index: number) => [index > 0 && say(', puis ', ', then '), el('b', {}, tap)];

export function createFirstSteps(paths: Path[], asked: Seen['asked']): Part {
  let path = paths[0]!;
  /** How many steps are done; a path that was walked to its end stays so. */
  const done = new Map<Path, number>();

  const steps = region<[name: string, done: number]>('card path', ([, done]) => [
    el('h2', {}, path.name),
    el(
      'ol',
      {},
      ...path.steps.map(({ name, taps, hint = '' }, index) =>
        el(
          'li',
          { data: { state: index < done ? 'done' : index === done ? 'now' : 'later' } },
          el('b', {}, name),
          index === done && el('p', {}, say('Touchez ', 'Tap '), ...taps.flatMap(named), `. ${hint}`),
        ),
      ),
    ),
    done === path.steps.length && el('p', { className: 'done' }, path.end),
  ]);
  const choose = choice(
    Object.fromEntries(paths.map(({ name }) => [name, name])),
    path.name,
    chosen => (path = paths.find(({ name }) => name === chosen)!),
  );

  const about = el(
    'div',
    { className: 'card' },
    el('h2', {}, say('Ce que vous voyez', 'What you see')),
    el(
      'p',
      {},
      say(
        'À gauche, le téléphone d’un conducteur : touchez-le avec la souris. Tout ce qui l’entoure est simulé, et les onglets en décident : les passagers, la plateforme, la route et le réseau.',
        'On the left, a driver’s phone: tap it with the mouse. All that surrounds it is simulated, and the tabs decide on it: passengers, the platform, the road and the network.',
      ),
    ),
    el('h2', {}, say('Qui peut se connecter', 'Who can sign in')),
    el('p', {}, say('Leur mot de passe à tous : ', 'The password of them all: '), el('b', {}, PASSWORD)),
    el('dl', {}, ...DEMO_ACCOUNTS.flatMap(account => [el('dt', {}, account.phone), el('dd', {}, account[language])])),
  );

  return {
    tab: say('Premiers pas', 'First steps'),
    cards: [el('div', { className: 'paths' }, paths.length > 1 && choose.box, steps.box), about],
    show(state) {
      const all = path.steps.length;
      const now = path.steps.findLastIndex(step => step.done({ state, asked })) + 1;
      if (done.get(path) !== all) done.set(path, now);
      steps.show([path.name, done.get(path)!]);
    },
  };
}
