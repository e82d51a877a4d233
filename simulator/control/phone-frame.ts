// The app in the frame of a phone, with the three keys below it.
import { passPushes } from '../../src/phone/simulated-push';
import { action, el } from './dom';
import { say } from './language';

const ABILITIES = [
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

export function createPhoneFrame(): { phone: HTMLElement; findWayHome: () => () => void } {
  const app = el('iframe', { src: '/', title: say('L’application', 'The app'), allow: ABILITIES.join('; ') });
  // Phones show no scroll bars.
  app.onload = () => app.contentDocument!.styleSheets[0]!.insertRule('* { scrollbar-width: none }');
  /** In its place while the app is closed. */
  const dark = el('div', { className: 'dark' });

  // On a low screen the frame shrinks as a whole: the app inside keeps its 412 × 820.
  const fit = () => {
    const scale = Math.min(1, (innerHeight - 84) / 820);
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
    return say('L’application est fermée ; « Relancer » la rouvre', 'The app is closed; “Restart” opens it again');
  }
  async function reopen() {
    closed?.abort();
    if (app.isConnected) app.contentWindow!.location.reload();
    else dark.replaceWith(app);
  }

  const phone = el(
    'section',
    { className: 'phone' },
    app,
    el(
      'nav',
      {},
      action(say('◁ Retour', '◁ Back'), async () => app.contentWindow?.history.back(), 'key'),
      action(say('⟳ Relancer', '⟳ Restart'), reopen, 'key'),
      action(say('✕ Fermer', '✕ Close'), close, 'key'),
    ),
  );
  const pagesOverHome = () =>
    [...(app.contentDocument?.querySelectorAll('[data-screen]:not([data-leaving])') ?? [])].slice(1);
  /** Leaves the pages that are open now: what is opened before the answer is called stays. */
  const findWayHome = () => {
    const before = pagesOverHome();
    return () => {
      if (pagesOverHome().some(page => before.includes(page))) void reopen();
    };
  };
  return { phone, findWayHome };
}
