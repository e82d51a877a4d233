// The app's own files: the phone keeps them for the next start, and fetches a newer version by itself. That one takes over
// once the old one has been closed or told to go.
import { clock } from './clock';
import { serviceWorker } from './service-worker';

export interface Update {
  /** Tells when a newer version lies ready. */
  watch(listener: () => void): () => void;
  /** Starts the app anew with it. */
  start(): Promise<void>;
  /** Has the phone fetch the screens that were not opened yet, and clear nothing away when it runs full. */
  keep(): Promise<void>;
  /**
   * For a file that does not come: starts the app anew when the server has another version by now, once for each version.
   * False when it has not, or does not answer.
   */
  renew(mayNow?: () => Promise<boolean>): Promise<boolean>;
}

/** Every version's page names a script of its own. */
const scriptOf = (page: Document) => page.querySelector('script[src]')?.getAttribute('src');

/** The page as the server has it now; none without a network, or with one that only seems to be there. */
async function fetchPage() {
  try {
    const page = await fetch('/', { cache: 'no-cache', signal: AbortSignal.timeout(10_000) });
    const script = scriptOf(new DOMParser().parseFromString(await page.clone().text(), 'text/html'));
    return script ? { page, script } : undefined;
  } catch {
    return undefined;
  }
}
let isLeaving = false;

export const update: Update = {
  watch(listener) {
    const stop = new AbortController();
    const { signal } = stop;
    serviceWorker.start().then(
      registration => {
        // The very first version waits for a moment too, with none before it.
        const tell = () => registration.waiting && registration.active && !signal.aborted && listener();
        tell();
        const follow = () =>
          registration.installing?.addEventListener('statechange', () => clock.after(1000, tell), { once: true });
        // One may be on its way already.
        follow();
        registration.addEventListener('updatefound', follow, { signal });
      },
      // Without a service worker, every start has the newest version.
      () => undefined,
    );
    return () => stop.abort();
  },
  async start() {
    const { waiting } = await serviceWorker.start();
    // Another window may have started it already.
    if (!waiting) return location.reload();
    navigator.serviceWorker.addEventListener('controllerchange', () => location.reload(), { once: true });
    waiting.postMessage('start');
  },
  async keep() {
    // A full phone would clear away the driver's session with the files. The browser decides without asking anybody.
    void navigator.storage.persist();
    const { active } = await serviceWorker.start();
    active?.postMessage('keep files');
  },
  async renew(mayNow = async () => true) {
    const found = await fetchPage();
    if (!found || found.script === scriptOf(document)) return false;
    if (sessionStorage.getItem('renewed') === found.script || !(await mayNow())) return isLeaving;
    sessionStorage.setItem('renewed', found.script);
    isLeaving = true;
    // The page kept on the phone may still name the files that are gone.
    await (await caches.open('app')).put('/', found.page);
    location.reload();
    return true;
  },
};
