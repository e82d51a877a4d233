// A newer version of the app: the phone fetches it by itself, and keeps the old one until that is closed or told to go.
import { clock } from './clock';
import { serviceWorker } from './service-worker';

export interface Update {
  /** Tells when a newer version lies ready. */
  watch(listener: () => void): () => void;
  /** Starts the app anew with it. */
  start(): Promise<void>;
}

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
        registration.addEventListener('updatefound', follow, { signal });
      },
      // Without a service worker, every start has the newest version.
      () => undefined,
    );
    return () => stop.abort();
  },
  async start() {
    const { waiting } = await serviceWorker.start();
    navigator.serviceWorker.addEventListener('controllerchange', () => location.reload(), { once: true });
    waiting?.postMessage('start');
  },
};
