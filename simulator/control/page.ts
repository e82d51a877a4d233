// The control page: the app in a phone's frame, and beside it everything that can happen to its driver.
import '@fontsource/poppins/latin-400.css';
import '@fontsource/poppins/latin-600.css';
import './page.css';
import { passPushes } from '../../src/phone/simulated-push';
import type { Calls } from '../calls';
import { action, el, messageBar, region } from './dom';
import { simulator } from './simulator';
import { log, networkPanel } from './network';
import { otherPartyPanel } from './messages';
import { passengerPanel } from './rides';
import { phonePanel } from './phone';
import { platformPanel } from './accounts';

export type PageState = ReturnType<Calls['state']>;
interface Panel {
  name: string;
  box: HTMLElement;
  start?(): Promise<void>;
  /** Once a second, while the simulator answers. */
  show?(state: PageState): void | Promise<void>;
}

// On a phone, the app stands alone.
if (matchMedia('(max-width: 760px)').matches) location.replace('/');
else draw();

function draw() {
  const panels: Panel[] = [passengerPanel, otherPartyPanel, platformPanel, phonePanel, networkPanel];
  const abilities = [
    'geolocation',
    'microphone',
    'camera',
    'autoplay',
    'screen-wake-lock',
    'publickey-credentials-get',
    'publickey-credentials-create',
    'picture-in-picture',
    'clipboard-write',
  ];
  const app = el('iframe', { src: '/', title: 'L’application', allow: abilities.join('; ') });
  /** In its place while the app is closed. */
  const dark = el('div', { className: 'dark' });

  // On a low screen the frame shrinks as a whole: the app inside keeps its 412 × 820.
  const fit = () => {
    const scale = Math.min(1, (innerHeight - 80) / 820);
    const [high, wide] = [820, 412].map(size => (size * (scale - 1)) / 2);
    for (const { style } of [app, dark]) {
      Object.assign(style, { transform: `scale(${scale})`, margin: `${high}px ${wide}px` });
    }
  };
  fit();
  addEventListener('resize', fit);

  let closed: AbortController | undefined;
  async function close() {
    app.replaceWith(dark);
    closed?.abort();
    closed = new AbortController();
    // A phone gets push messages for a closed app too.
    void passPushes(undefined, closed.signal);
    return 'L’application est fermée, ⟳ la rouvre';
  }
  async function reopen() {
    closed?.abort();
    if (app.isConnected) app.contentWindow!.location.reload();
    else dark.replaceWith(app);
  }

  const tabs = panels.map(({ name, box }, index) => {
    const tab = el('button', { type: 'button', role: 'tab', textContent: name });
    const select = () => {
      for (const [other, panel] of panels.entries()) {
        tabs[other]!.ariaSelected = String(other === index);
        panel.box.hidden = other !== index;
      }
    };
    tab.onclick = select;
    box.hidden = index > 0;
    tab.ariaSelected = String(index === 0);
    return tab;
  });

  const driver = region<{ name: string; online: boolean }>('driver', ({ name, online }) => [
    el('i', { data: { state: online ? 'on' : 'off' } }),
    el('b', {}, name),
    online ? 'en ligne' : 'hors ligne',
  ]);
  /** What a newcomer does first. */
  const way = region<string | undefined>('way', signIn =>
    signIn
      ? [el('p', {}, 'Connectez-vous (', el('b', {}, signIn), '), puis passez en ligne : un passager vous appelle.')]
      : [],
  );
  const demo = simulator.accounts.demo().then(({ accounts, password }) => `${accounts[0].phone} et ${password}`);
  const code = region<string | undefined>('code', sent => (sent ? ['Code envoyé : ', el('b', {}, sent)] : []));

  document.body.append(
    el(
      'main',
      {},
      el(
        'section',
        { className: 'phone' },
        app,
        el(
          'nav',
          {},
          action('◁', async () => app.contentWindow?.history.back(), 'key'),
          action('⟳', reopen, 'key'),
          action('✕', close, 'key'),
        ),
      ),
      el(
        'section',
        { className: 'controls' },
        el(
          'header',
          {},
          driver.box,
          code.box,
          action('Tout remettre à zéro', () => simulator.reset().then(() => 'L’état de départ est rétabli'), 'quiet'),
        ),
        way.box,
        el('div', { className: 'tabs', role: 'tablist' }, ...tabs),
        ...panels.map(({ box }) => box),
        log.box,
        messageBar,
      ),
    ),
  );

  const update = async () => {
    const state = await simulator.state();
    driver.show(state.driver);
    way.show(state.driver.online ? undefined : await demo);
    code.show(state.codes.at(-1)?.code);
    await Promise.all(panels.map(panel => panel.show?.(state)));
    await log.update();
  };
  for (const panel of panels) void panel.start?.();
  const follow = () =>
    update()
      .then(() => delete document.body.dataset.lost)
      .catch(() => (document.body.dataset.lost = 'Le simulateur ne répond plus.'))
      .finally(() => setTimeout(follow, 1000));
  void follow();
}
