// The notifications that the phone shows, and the driver's finger on them.
import type { BrowserContext } from '@playwright/test';

/** What the service worker's own types would tell. */
interface WorkerScope {
  registration: ServiceWorkerRegistration;
  NotificationEvent: new (name: string, init: object) => Event;
}

export const worker = async (context: BrowserContext) =>
  context.serviceWorkers()[0] ?? context.waitForEvent('serviceworker');

export const notices = async (context: BrowserContext) =>
  (await worker(context)).evaluate(async () => {
    const shown = await (globalThis as unknown as WorkerScope).registration.getNotifications();
    return shown.map(({ title, body, actions }) => ({ title, body, actions: actions.map(({ title }) => title) }));
  });
export const titles = async (context: BrowserContext) => (await notices(context)).map(({ title }) => title);

/** The driver touches the first one: no test can make the browser do it, so its event is sent. */
export const touchNotice = async (context: BrowserContext, action = '') =>
  (await worker(context)).evaluate(async action => {
    const { registration, NotificationEvent } = globalThis as unknown as WorkerScope;
    const [notification] = await registration.getNotifications();
    dispatchEvent(new NotificationEvent('notificationclick', { notification, action }));
  }, action);
