// Push messages: the address at which this phone gets them, and those that arrive while the app is open.
import { settings } from '../lib/settings';
import { permissions } from './permissions';
import { serviceWorker } from './service-worker';
import type { PushMessage } from './service-worker';

interface Push {
  /** Nothing when push is switched off in the settings or the driver has not allowed notifications. */
  token(): Promise<string | undefined>;
  /** Nothing that is sent to the last token reaches this phone any more, whatever the network does; the next one is new. */
  end(): void;
  listen(listener: (message: PushMessage) => void): () => void;
}

async function unsubscribe(): Promise<void> {
  const registration = await navigator.serviceWorker?.getRegistration();
  await (await registration?.pushManager.getSubscription())?.unsubscribe();
}
/** Whoever signs in next must not get the subscription that is just ending. */
let ended = Promise.resolve();

export const push: Push = {
  end() {
    ended = unsubscribe().catch(error => console.warn(`This phone may still get push messages. ${String(error)}`));
  },
  async token() {
    await ended;
    if (!settings.pushKey || (await permissions.query('notifications')) !== 'granted') return undefined;
    const [{ initializeApp }, { getMessaging, getToken }] = await Promise.all([
      import('firebase/app'),
      import('firebase/messaging'),
    ]);
    const app = initializeApp(
      {
        apiKey: settings.firebaseApiKey,
        projectId: settings.firebaseProject,
        appId: settings.firebaseAppId,
        messagingSenderId: settings.pushSenderId,
      },
      'push',
    );
    const serviceWorkerRegistration = await serviceWorker.start();
    return getToken(getMessaging(app), { vapidKey: settings.pushKey, serviceWorkerRegistration });
  },
  listen: listener => serviceWorker.listen(told => 'push' in told && listener(told.push)),
};
