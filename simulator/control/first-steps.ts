// Short paths for somebody who sees all this for the first time: their steps tick themselves.
import { DEMO_ACCOUNTS, PASSWORD } from '../back-end/accounts/demo';
import { action, card, el, region } from './dom';
import { language, say } from './language';
import type { PageState, Part, Path, Seen, Step } from './part';
import { isBusy } from './rides';
import { signInSteps } from './sign-in-steps';
import { simulator } from './simulator';

/** "Terminer, puis Oui" */
const named = (tap: string, index: number) => [index > 0 && say(', puis ', ', then '), el('b', {}, tap)];

export function createFirstSteps(paths: Path[], asked: Seen['asked'], findWayHome: () => () => void): Part {
  let path = paths[0]!;
  let state: PageState | undefined;
  /** The steps of each path that was begun; one that was walked to its end stays so. */
  const walks = new Map<Path, { steps: Step[]; done: number }>();
  const played = new Set<Step>();
  const isOver = (path: Path) => {
    const walk = walks.get(path);
    return walk !== undefined && walk.done === walk.steps.length;
  };

  function describe(step: Step) {
    if ('taps' in step)
      return el(
        'p',
        {},
        step.first && `${step.first} `,
        say('Touchez ', 'Tap '),
        ...step.taps.flatMap(named),
        `. ${step.hint ?? ''}`,
      );
    const play = async () => {
      await step.play();
      played.add(step);
      draw();
    };
    return action(step.button, play);
  }
  const steps = region<[name: string, done: number]>('card path', ([, done]) => {
    const next = paths.find(path => !isOver(path));
    return [
      el('h2', {}, path.name),
      el(
        'ol',
        {},
        ...walks
          .get(path)!
          .steps.map((step, index) =>
            el(
              'li',
              { data: { state: index < done ? 'done' : index === done ? 'now' : 'later' } },
              el('b', {}, step.name),
              index === done && describe(step),
            ),
          ),
      ),
      isOver(path) && el('p', { className: 'done' }, path.end),
      isOver(path) && next && action(say(`Ensuite : ${next.name}`, `Next: ${next.name}`), () => choose(next)),
    ];
  });
  const list = region<[chosen: string, over: boolean[]]>('subjects', ([, over]) =>
    paths.map((one, index) => {
      const button = el('button', { type: 'button', ariaPressed: String(one === path) }, one.name);
      if (over[index]) button.dataset.state = 'done';
      button.onclick = () => void choose(one);
      return button;
    }),
  );

  async function choose(chosen: Path) {
    path = chosen;
    draw();
    // Whoever is quick has opened the next page before the simulator answers.
    const goHome = findWayHome();
    const { isOnline = false } = chosen;
    // Passengers would come in between: none calls by themselves any more, and who is calling gives up.
    await simulator.life({ on: isOnline });
    const now = await simulator.state();
    const caller = !isOnline && now.ride?.status === 'ATTENTE' && now.ride;
    if (caller) await simulator.rides.cancel({ ride: caller.id });
    // Each path begins there.
    if (now.signedIn && (caller || !isBusy(now))) goHome();
  }
  function draw() {
    if (!state) return;
    const seen = { state, asked };
    // Who is signed in already begins with the subject itself.
    const walk = walks.get(path) ?? { steps: [...(state.signedIn ? [] : signInSteps), ...path.steps], done: 0 };
    walks.set(path, walk);
    const isDone = (step: Step) => ('taps' in step ? step.done(seen) : played.has(step));
    if (!isOver(path)) walk.done = walk.steps.findLastIndex(isDone) + 1;
    steps.show([path.name, walk.done]);
    list.show([path.name, paths.map(isOver)]);
  }

  const subjects = card(say('Que voulez-vous essayer ?', 'What would you like to try?'), list.box);
  const accounts = card(
    say('Qui peut se connecter', 'Who can sign in'),
    el('p', {}, say('Leur mot de passe à tous : ', 'The password of them all: '), el('b', {}, PASSWORD)),
    el('dl', {}, ...DEMO_ACCOUNTS.flatMap(account => [el('dt', {}, account.phone), el('dd', {}, account[language])])),
  );

  return {
    tab: say('Premiers pas', 'First steps'),
    cards: [el('div', { className: 'stack' }, steps.box), el('div', { className: 'stack' }, subjects, accounts)],
    // Another path may have sent the passengers away before the page was loaded anew, as for another language.
    start: () => simulator.life(),
    show(now) {
      state = now;
      draw();
    },
  };
}
