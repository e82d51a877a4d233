// The control page: the app in a phone's frame, and beside it everything that can happen to its driver.
import '@fontsource/poppins/latin-400.css';
import '@fontsource/poppins/latin-600.css';
import './page.css';
import { accounts } from './accounts';
import { action, el, messageBar, region } from './dom';
import { createFirstSteps } from './first-steps';
import { changeLanguage, say } from './language';
import { log } from './log';
import { notification, otherParty } from './messages';
import { network } from './network';
import { reviews, support } from './opinions';
import type { Part } from './part';
import { phone as abilities } from './phone';
import { createPhoneFrame } from './phone-frame';
import { rewards } from './rewards';
import { rentals } from './rentals';
import { rides } from './rides';
import { simulator } from './simulator';
import { transport } from './transport';
import { trips } from './trips';
import { wallet } from './wallet';

/** In the order of their tabs and paths; a new subject is one more. */
const subjects: Part[] = [
  rides,
  otherParty,
  trips,
  rentals,
  transport,
  reviews,
  wallet,
  rewards,
  accounts,
  support,
  notification,
  abilities,
  network,
];

// On a phone, the app stands alone.
if (matchMedia('(max-width: 760px)').matches) location.replace('/');
else {
  // Not every browser finds names below "localhost", where each line of the document database has one.
  if (location.hostname === 'localhost') {
    await fetch(`http://line.${location.host}/`, { mode: 'no-cors' }).catch(
      () => (document.cookie = 'one-host; path=/'),
    );
  }
  draw();
}

/** The tabs' buttons, and the cards that each one shows. */
function createTabs(parts: Part[]): HTMLElement[] {
  const names = [...new Set(parts.map(({ tab }) => tab))];
  const boxes = names.map(name => {
    const cards = parts.filter(({ tab }) => tab === name).flatMap(({ cards }) => cards);
    return el('div', { role: 'tabpanel', ariaLabel: name }, el('div', { className: 'columns' }, ...cards));
  });
  const buttons = names.map((name, index) => {
    const button = el('button', { type: 'button', role: 'tab', textContent: name });
    button.onclick = () => select(index);
    return button;
  });
  function select(chosen: number) {
    for (const [index, button] of buttons.entries()) {
      button.ariaSelected = String(index === chosen);
      boxes[index]!.hidden = index !== chosen;
    }
  }
  select(0);
  return [el('div', { className: 'tabs', role: 'tablist' }, ...buttons), ...boxes];
}

function draw() {
  const paths = subjects.flatMap(({ paths = [] }) => paths);
  const { phone, findWayHome } = createPhoneFrame();
  const firstSteps = createFirstSteps(paths, log.hasAsked, findWayHome);
  const parts = [firstSteps, ...subjects];

  const driver = region<{ name: string; online: boolean }>('driver', ({ name, online }) => [
    el('i', { data: { state: online ? 'on' : 'off' } }),
    el('b', {}, name),
    online ? say('en ligne', 'online') : say('hors ligne', 'offline'),
  ]);
  const code = region<string | undefined>('code', sent =>
    sent ? [say('Code envoyé : ', 'Code sent: '), el('b', {}, sent)] : [],
  );
  async function reset() {
    await simulator.reset();
    location.reload();
  }

  document.title = say('Simulateur', 'Simulator');
  document.body.append(
    el(
      'main',
      {},
      phone,
      el(
        'section',
        { className: 'controls' },
        el(
          'header',
          {},
          driver.box,
          code.box,
          action(say('English', 'Français'), changeLanguage, 'quiet'),
          action(say('Tout remettre à zéro', 'Start all over'), reset, 'quiet'),
        ),
        ...createTabs(parts),
        log.box,
        messageBar,
      ),
    ),
  );

  const update = async () => {
    const state = await simulator.state();
    await log.update();
    driver.show(state.driver);
    code.show(state.codes.at(-1)?.code);
    await Promise.all(subjects.map(part => part.show?.(state)));
    // By now each subject knows what has happened.
    await firstSteps.show?.(state);
  };
  for (const part of parts) void part.start?.();
  const follow = () =>
    update()
      .then(() => delete document.body.dataset.lost)
      .catch(
        () => (document.body.dataset.lost = say('Le simulateur ne répond plus.', 'The simulator does not answer.')),
      )
      .finally(() => setTimeout(follow, 1000));
  void follow();
}
