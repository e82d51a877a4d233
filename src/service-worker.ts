// The service worker: starts the app without a network, and takes push messages and taps while no page is open.
import { markUserAsInternet } from './data/background';
import { AppFiles } from './phone/app-files';
import type { Release } from './phone/app-files';
import type { PushMessage, Tap, Told } from './phone/service-worker';
import { simulateClock } from './phone/simulated-clock';
import { hideWaiting, isWaitingShown } from './services/offers/announce';
import { contentOf } from './services/offers/messages';
import { showPush } from './services/push-notices';

declare const self: ServiceWorkerGlobalScope;
/** Loaded before this code by the built app; missing in development, where nothing is kept. */
declare const RELEASE: Release | undefined;

const files = typeof RELEASE === 'undefined' ? undefined : new AppFiles(RELEASE);

void simulateClock();

async function install() {
  // A newer version waits until all of it is here.
  if (files && self.registration.active) return files.fetchAll();
  // The very first one must show notifications soon. It keeps what the page has just loaded, and gets the other screens when
  // the page asks for them.
  const patience = new Promise(done => setTimeout(done, 5000));
  if (files) await Promise.race([files.fetchPage().catch(() => undefined), patience]);
  return self.skipWaiting();
}

self.addEventListener('install', event => event.waitUntil(install()));

self.addEventListener('activate', event => {
  event.waitUntil((files ? files.tidy() : caches.delete('app')).then(() => self.clients.claim()));
});

self.addEventListener('message', event => {
  // Without a network for it, the next start goes on.
  if (files && event.data === 'keep files') event.waitUntil(files.complete().catch(() => undefined));
});

self.addEventListener('fetch', event => {
  const { origin, pathname } = new URL(event.request.url);
  if (!files || event.request.method !== 'GET' || origin !== location.origin) return;
  const isPage = event.request.mode === 'navigate' && !/^\/(api|simulator)\b|\.\w+$/.test(pathname);
  if (isPage) {
    const kept = caches.match('/', { cacheName: 'app', ignoreVary: true });
    // Read whole: where this worker gives way to a newer one meanwhile, the rest would never come.
    const whole = async (found: Response) => new Response(await found.text(), found);
    event.respondWith(kept.then(found => (found ? whole(found) : fetch(event.request))));
  } else if (/^\/(assets|map|guides)\//.test(pathname)) event.respondWith(files.answer(pathname));
});

/** The app's open pages, the one used last first; the simulator's control page is none. */
async function openPages() {
  const pages = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  return pages.filter(page => !new URL(page.url).pathname.startsWith('/simulator'));
}

const tell = (page: Client | null, told: Told) => page?.postMessage(told);

async function handlePush(push: PushMessage, hidden: boolean) {
  // On a bad line the answer may take longer than the browser waits for a notification.
  const marked = contentOf(push).type === 'access_network' && markUserAsInternet();
  const pages = await openPages();
  for (const page of pages) tell(page, { push: { ...push, at: Date.now() } });
  await showPush(push, !hidden && pages.some(page => page.visibilityState === 'visible'));
  await marked;
}

const pushed = (push: PushMessage, hidden = false) =>
  handlePush(push, hidden).catch(error => console.warn(`A push message has no notification. ${String(error)}`));

function read(data: PushMessageData | null): PushMessage {
  // One that cannot be read is still shown, without its text.
  const unreadable = { notification: {} };
  try {
    return data?.json() ?? unreadable;
  } catch {
    return unreadable;
  }
}

self.addEventListener('push', event => event.waitUntil(pushed(read(event.data))));

self.addEventListener('message', event => {
  // The driver wants this version now, and not when the older one has been closed.
  if (event.data === 'start') event.waitUntil(self.skipWaiting());
  // The simulator's push messages come through an open page.
  if (event.data?.push) event.waitUntil(pushed(event.data.push, event.data.hidden));
});

/** The app awaits no offers once its last page has closed; a reload has the next one soon. */
async function closed() {
  // Whatever works here keeps a newer version waiting.
  if (!(await isWaitingShown())) return;
  await new Promise(done => setTimeout(done, 1000));
  if ((await openPages()).length === 0) await hideWaiting();
}
self.addEventListener('message', event => {
  if (event.data === 'page closed') event.waitUntil(closed());
});

/** A last word of a page that goes away. */
self.addEventListener('message', event => {
  const { address, body } = event.data?.send ?? {};
  if (address) event.waitUntil(fetch(address, { method: 'POST', body }).catch(() => undefined));
});

async function tapped(tap: Tap) {
  const [page] = await openPages();
  if (!page) return tell(await self.clients.openWindow(tap.route), { tap });
  // Where the browser refuses this, the app still goes to the route.
  await page.focus().catch(() => undefined);
  tell(page, { tap });
}

self.addEventListener('notificationclick', event => {
  event.notification.close();
  const { route = '/', data } = event.notification.data ?? {};
  event.waitUntil(tapped({ route, data, action: event.action }));
});
