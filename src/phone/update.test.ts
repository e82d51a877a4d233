import { expect, test, vi } from 'vitest';
import { serviceWorker } from './service-worker';
import { simulatePhone } from './simulated';
import { update } from './update';

test('a new version that is on its way already is told once it lies ready', async () => {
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
  expect(told).toHaveBeenCalledOnce();
});

test('a version that another window has started already is taken all the same', async () => {
  const reload = vi.fn();
  vi.stubGlobal('location', { reload });
  vi.spyOn(serviceWorker, 'start').mockResolvedValue({ waiting: null } as ServiceWorkerRegistration);
  await update.start();
  expect(reload).toHaveBeenCalledOnce();
});
