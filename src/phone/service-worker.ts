// The page's side of the service worker, which shows notifications and takes push messages.
import { firstPicture } from '../lib/first-picture';

/** A push as the platform sends it; `data.data` is a JSON text. */
export interface PushMessage {
  notification?: { title?: string; body?: string };
  data?: Record<string, string>;
  /** When it reached the phone, in milliseconds since 1970: an app that the phone had frozen hears of it on waking. */
  at?: number;
}

/** The driver touched a notification, or one of its buttons (`action`, else empty). */
export interface Tap {
  route: string;
  action: string;
  data?: unknown;
}

/** What the service worker tells the open pages. */
export type Told = { push: PushMessage } | { tap: Tap };

let started: Promise<ServiceWorkerRegistration> | undefined;

async function start(): Promise<ServiceWorkerRegistration> {
  if (!('serviceWorker' in navigator)) throw new Error('Notifications need a page of the app served over https.');
  // What the page itself loads comes before.
  await firstPicture.whenComplete();
  const registered = navigator.serviceWorker.register('/service-worker.js', { type: 'module' }).then(registration => {
    // Looks for a newer version of the app at once, so that the next start has it; offline there is none.
    registration.update().catch(() => undefined);
    return navigator.serviceWorker.ready;
  });
  // One that is there already works at once, however long the browser takes to look after it.
  return Promise.race([navigator.serviceWorker.ready, registered]);
}

export const serviceWorker = {
  /** Starts it on the first call, and answers once it can work. */
  start(): Promise<ServiceWorkerRegistration> {
    started ??= start().catch(error => {
      started = undefined;
      throw error;
    });
    return started;
  },
  listen(listener: (told: Told) => void): () => void {
    if (!('serviceWorker' in navigator)) return () => undefined;
    const hear = (event: MessageEvent<Told>) => listener(event.data);
    navigator.serviceWorker.addEventListener('message', hear);
    return () => navigator.serviceWorker.removeEventListener('message', hear);
  },
};
