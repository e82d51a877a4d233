// The simulator has no push service: one of its open pages takes the messages and hands them to the service worker.
import { serviceWorker } from './service-worker';
import { preferences } from './store';

export const pushToken = (): Promise<string> =>
  preferences.update<string>('simulated_push_token', (old = crypto.randomUUID()) => old);

/**
 * Until the signal, or until the page closes: then another page goes on, if one is waiting. Without `isHidden` the service
 * worker looks for itself whether the driver sees the app.
 */
export async function passPushes(isHidden?: () => boolean, signal?: AbortSignal): Promise<void> {
  const token = await pushToken();
  await navigator.locks.request('simulated push', async () => {
    if (signal?.aborted) return;
    const source = new EventSource(`/simulator/push?token=${token}`);
    source.onmessage = async event => {
      const { active } = await serviceWorker.start();
      active?.postMessage({ push: JSON.parse(event.data), hidden: isHidden?.() });
    };
    await new Promise(done => signal?.addEventListener('abort', done));
    source.close();
  });
}
