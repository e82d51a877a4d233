// The app's own files: the phone keeps them for the next start, and fetches a newer version by itself. That one takes over
// once the old one has been closed or told to go.
import { clock } from './clock';
import { serviceWorker } from './service-worker';

interface Update {
  /** Tells when a newer version lies ready. */
  watch(listener: () => void): () => void;
  /** Starts the app anew with it. */
  start(): Promise<void>;
  /** Has the phone fetch the screens that were not opened yet, and clear nothing away when it runs full. */
  keepFiles(): Promise<void>;
  /** "Not now": until the answer is called, the app does not start anew by itself. For a ride, a call, a payment. */
  hold(): () => void;
  /**
   * For a file that does not come: starts the app anew when the server has another version by now, once for each. While
   * something holds it, or `isFree` says no, it waits, and answers "later"; undefined when the server has no other version,
   * or does not answer.
   */
  restartIfNewer(isFree?: () => boolean): Promise<'now' | 'later' | undefined>;
}

/** The build marks every version's page. */
const versionOf = (page: Document) => page.documentElement.dataset.release;

/** Whoever opens the app again at once has the newer version's page before its worker is free to take over. */
async function isNewest(): Promise<boolean> {
  const kept = await caches.match('/', { cacheName: 'app' });
  return kept !== undefined && (await kept.text()).includes(versionOf(document)!);
}

/** The version that the server has now; none without a network, or with one that only seems to be there. */
async function findVersion(): Promise<string | undefined> {
  try {
    const page = await fetch('/', { cache: 'no-cache', signal: AbortSignal.timeout(10_000) });
    return page.ok ? versionOf(new DOMParser().parseFromString(await page.text(), 'text/html')) : undefined;
  } catch {
    return undefined;
  }
}

/** Starts the app anew with the version that lies ready, or that another window has started already. */
function startWith(ready: ServiceWorker | null): void {
  if (!ready) return location.reload();
  navigator.serviceWorker.addEventListener('controllerchange', () => location.reload(), { once: true });
  ready.postMessage('start');
  // Where this page wakes the old one in the moment in which it stops, the browser leaves the new one waiting. The phone keeps
  // the new page by now: it opens all the same. While it stops, the old one may also forget that it was asked for a page.
  clock.every(3000, () => location.reload());
}

/** Fetches the newer version; false when not all of it comes. */
async function startNewest(): Promise<boolean> {
  const registration = await navigator.serviceWorker?.getRegistration();
  // Nothing is kept on this phone.
  if (!registration?.active) return (location.reload(), true);
  await registration.update().catch(() => undefined);
  const { installing } = registration;
  if (installing) await new Promise(done => installing.addEventListener('statechange', done, { once: true }));
  if (registration.waiting) startWith(registration.waiting);
  return registration.waiting !== null;
}

const holds = new Set<object>();
/** One hold may follow another, as the ride follows its offer. */
let lastHold = 0;
const isHeld = () => holds.size > 0 || clock.now() - lastHold < 2000;

export const update: Update = {
  watch(listener) {
    const stop = new AbortController();
    const { signal } = stop;
    serviceWorker.start().then(
      registration => {
        // The very first version waits for a moment too, with none before it.
        const tell = async () => {
          if (registration.waiting && registration.active && !(await isNewest()) && !signal.aborted) listener();
        };
        void tell();
        const follow = () =>
          registration.installing?.addEventListener('statechange', () => clock.after(1000, () => void tell()), {
            once: true,
          });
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
    // Another window may have started it already.
    startWith((await serviceWorker.start()).waiting);
  },
  async keepFiles() {
    // A full phone would clear away the driver's session with the files. The browser decides without asking anybody.
    void navigator.storage.persist();
    const { active } = await serviceWorker.start();
    active?.postMessage('keep files');
  },
  hold() {
    const hold = {};
    holds.add(hold);
    return () => {
      if (holds.delete(hold)) lastHold = clock.now();
    };
  },
  async restartIfNewer(isFree = () => true) {
    const version = await findVersion();
    if (!version || version === versionOf(document) || version === sessionStorage.getItem('renewed')) return undefined;
    if (!isHeld() && isFree()) {
      if (!(await startNewest())) return undefined;
      sessionStorage.setItem('renewed', version);
      return 'now';
    }
    const stop = clock.every(1000, () => {
      if (isHeld() || !isFree()) return;
      stop();
      void update.restartIfNewer(isFree);
    });
    return 'later';
  },
};
