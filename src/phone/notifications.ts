// Notifications of the phone, shown by a page or by the service worker itself.
import { serviceWorker } from './service-worker';
import type { Tap } from './service-worker';

export interface Notice {
  title: string;
  body: string;
  /** A newer notice with the same tag takes the place of the older one. */
  tag?: string;
  /** The route that a tap opens; the first screen when left out. */
  route?: string;
  /** Comes back with the tap. */
  data?: unknown;
  /** Two at most are shown. */
  actions?: { action: string; title: string }[];
  vibrate?: number[];
  /** Stays until the driver answers it, where the phone allows that. */
  stays?: boolean;
  /** Without a sound, and without calling the driver again when it takes the place of another. */
  quiet?: boolean;
}

export interface Notifications {
  /** Fails when the driver has not allowed notifications. */
  show(notice: Notice): Promise<void>;
  /** Whether the driver has left the notification with this tag where it is. */
  shows(tag: string): Promise<boolean>;
  clear(tag: string): Promise<void>;
  clearAll(): Promise<void>;
  /** Tells each touched notification, the one that opened the app included. */
  onTap(listener: (tap: Tap) => void): () => void;
}

const registration = async () =>
  (globalThis as { registration?: ServiceWorkerRegistration }).registration ?? (await serviceWorker.start());

const shown = async (filter?: { tag: string }) => (await registration()).getNotifications(filter);
/** Those of this moment: where the service worker takes long to start, newer ones may have come by then. */
async function close(filter?: { tag: string }) {
  const now = Date.now();
  for (const notification of (await shown(filter)) as (Notification & { timestamp: number })[]) {
    if (notification.timestamp <= now) notification.close();
  }
}

const listeners = new Set<(tap: Tap) => void>();
// The tap that opened the app is told while the app still starts.
let early: Tap | undefined;

/** For whoever takes the driver's touch. */
export function tellTap(tap: Tap): void {
  if (listeners.size === 0) early = tap;
  for (const listener of listeners) listener(tap);
}

if ('document' in globalThis) {
  serviceWorker.listen(told => 'tap' in told && tellTap(told.tap));
  // What tells of the app's work must not outlive it.
  addEventListener('pagehide', () => navigator.serviceWorker?.controller?.postMessage('page closed'));
}

export const notifications: Notifications = {
  async show({ title, body, tag, route, data, actions, vibrate, stays, quiet = false }) {
    const options = {
      body,
      tag,
      actions,
      vibrate,
      silent: quiet,
      renotify: tag !== undefined && !quiet,
      requireInteraction: stays,
      icon: '/icons/icon-192.png',
      badge: '/icons/notice-96.png',
      data: { route, data },
      // By the clock that `close` asks.
      timestamp: Date.now(),
    };
    await (await registration()).showNotification(title, options);
  },
  shows: async tag => (await shown({ tag })).length > 0,
  clear: tag => close({ tag }),
  clearAll: () => close(),
  onTap(listener) {
    listeners.add(listener);
    if (early) listener(early);
    early = undefined;
    return () => listeners.delete(listener);
  },
};
