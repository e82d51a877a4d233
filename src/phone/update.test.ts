import { expect, test, vi } from 'vitest';
import { serviceWorker } from './service-worker';
import { update } from './update';

test('a version that another window has started already is taken all the same', async () => {
  const reload = vi.fn();
  vi.stubGlobal('location', { reload });
  vi.spyOn(serviceWorker, 'start').mockResolvedValue({ waiting: null } as ServiceWorkerRegistration);
  await update.start();
  expect(reload).toHaveBeenCalledOnce();
});
