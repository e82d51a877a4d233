// The simulator has no push service: one of its open pages takes the messages and hands them to the service worker.
import { serviceWorker } from './service-worker';
import { preferences } from './store';

const KEY = 'simulated_push_token';
export const pushToken = (): Promise<string> => preferences.update<string>(KEY, (old = crypto.randomUUID()) => old);
export const newPushToken = (): Promise<void> => preferences.set(KEY, crypto.randomUUID());

/**
 * Until the signal, or until the page closes: then another page goes on, if one is waiting. Without `isHidden` the service
 * worker looks for itself whether the driver sees the app.
 */
export async function passPushes(isHidden?: () => boolean, signal?: AbortSignal): Promise<void> {
  await navigator.locks.request('simulated push', async () => {
    let token = await pushToken();
    if (signal?.aborted) return;
    const listen = () => {
      const source = new EventSource(`/simulator/push?token=${token}`);
      source.onmessage = async event => {
        const { active } = await serviceWorker.start();
        active?.postMessage({ push: JSON.parse(event.data), hidden: isHidden?.() });
      };
      return source;
    };
    let source = listen();
    const stop = preferences.watch(async key => {
      const now = key === KEY ? await preferences.get<string>(KEY) : token;
      if (!now || now === token) return;
      token = now;
      source.close();
      source = listen();
    });
    await new Promise(done => signal?.addEventListener('abort', done));
    stop();
    source.close();
  });
}
