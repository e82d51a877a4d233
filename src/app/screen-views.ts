// Counts which screens drivers open, by their names alone.
import { reaction } from 'mobx';
import { nav } from '../flow/navigator';
import { settings } from '../lib/settings';

export async function countScreens(): Promise<void> {
  const { firebaseMeasurementId: measurementId, firebaseApiKey: apiKey, firebaseAppId: appId } = settings;
  if (!measurementId) return;
  const [{ initializeApp }, { getAnalytics, logEvent }] = await Promise.all([
    import('firebase/app'),
    import('firebase/analytics'),
  ]);
  const app = initializeApp({ apiKey, appId, measurementId, projectId: settings.firebaseProject }, 'screens');
  const analytics = getAnalytics(app);
  reaction(
    () => nav.top?.name ?? '',
    name => logEvent(analytics, 'screen_view', { firebase_screen: name, firebase_screen_class: name }),
    { fireImmediately: true },
  );
}
