import { expect, test, vi } from 'vitest';
import { serviceWorker } from './service-worker';
import { simulatePhone } from './simulated';
import { update } from './update';

test.each([
  ['old', 1],
  // It was opened before its worker was free to take over.
  ['new', 0],
])('a page of the %s version is told %i times that the new one lies ready', async (release, times) => {
  vi.stubGlobal('document', { documentElement: { dataset: { release } } });
  vi.stubGlobal('caches', { match: async () => new Response('<html data-release="new">') });
  const phone = simulatePhone();
  const installing = new EventTarget();
  const registration = Object.assign(new EventTarget(), { installing, active: {}, waiting: undefined as unknown });
  vi.spyOn(serviceWorker, 'start').mockResolvedValue(registration as unknown as ServiceWorkerRegistration);
  const told = vi.fn();
  update.watch(told);
  await phone.tick(0);
  registration.waiting = installing;
  installing.dispatchEvent(new Event('statechange'));
  await phone.tick(1000);
  expect(told).toHaveBeenCalledTimes(times);
});

test('a version that another window has started already is taken all the same', async () => {
  const reload = vi.fn();
  vi.stubGlobal('location', { reload });
  vi.spyOn(serviceWorker, 'start').mockResolvedValue({ waiting: null } as ServiceWorkerRegistration);
  await update.start();
  expect(reload).toHaveBeenCalledOnce();
});

test('where the browser forgets the new version, and the old one that it was asked for a page, it is asked again', async () => {
  const phone = simulatePhone();
  const reload = vi.fn();
  vi.stubGlobal('location', { reload });
  vi.stubGlobal('navigator', { serviceWorker: new EventTarget() });
  const waiting = { postMessage: () => undefined } as unknown as ServiceWorker;
  vi.spyOn(serviceWorker, 'start').mockResolvedValue({ waiting } as ServiceWorkerRegistration);
  await update.start();
  await phone.tick(7000);
  expect(reload).toHaveBeenCalledTimes(2);
});
