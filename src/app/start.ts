// What must be ready before the first screen, in its order; the logo of the page itself stands meanwhile.
import { reaction } from 'mobx';
import { goToSignIn } from '../flow/home';
import { nav } from '../flow/navigator';
import type { ScreenName } from '../flow/navigator';
import { firstPicture } from '../lib/first-picture';
import { setLanguage } from '../lib/language';
import { settings } from '../lib/settings';
import { translation } from '../lib/translation';
import type { Language } from '../lib/translation';
import { backKey } from '../phone/back-key';
import { clock } from '../phone/clock';
// Hears the tap on a notification that has opened the app.
import '../phone/notifications';
import { preferences } from '../phone/store';
import { update } from '../phone/update';
import { startCrashReports } from '../services/crash-reports';
import { permissionsService } from '../services/PermissionsService';
import { session } from '../services/session';
import { fetchScreen, setScreens } from '../ui/pages/Pages';
import { fetchMaps } from '../ui/map/library';
import { openRoute, screenOf } from './routes';
import { loadScreen } from './screens';
import { step } from './step';

const isSimulated = document.documentElement.dataset.simulator === 'on';

async function restoreLanguage(): Promise<void> {
  reaction(
    () => translation.language,
    language => {
      document.documentElement.lang = language;
      void preferences.set('language', language);
    },
  );
  await setLanguage((await preferences.get<Language>('language')) ?? 'fr');
}

/** The page itself reads this at the next start, and asks for the right files at once (tools/vite/first-files.ts). */
function rememberFirstScreen(): void {
  reaction(
    () => session.signedIn,
    signedIn => (signedIn ? localStorage.setItem('isSignedIn', 'true') : localStorage.removeItem('isSignedIn')),
    { fireImmediately: true },
  );
}

/** The first screen below, and above it the one that a touched notification names. */
function openScreens(): void {
  const address = location.pathname;
  if (address === '/development' && (isSimulated || import.meta.env.DEV)) {
    void nav.clearTo('DevelopmentPage', {}, 'instant');
    return;
  }
  // The logo has been standing since the browser's first paint.
  const [painted] = performance.getEntriesByName('first-contentful-paint');
  void nav.clearTo('DividerRoute', { stood: painted && performance.now() - painted.startTime }, 'instant');
  openRoute(address);
  // The next start, or a reload, begins at the first screen again.
  history.replaceState(history.state, '', '/');
}

export async function start(): Promise<void> {
  startCrashReports();
  if (isSimulated) {
    await step('its simulated phone', async () => (await import('../phone/simulated-browser')).connectSimulatedPhone());
  }
  if ('androidPackage' in globalThis) {
    await step('its Android package', async () => (await import('../phone/android')).connectAndroid());
  }
  setScreens(loadScreen);
  permissionsService.openGate = () => nav.push('PermissionsManagerPage', {}, 'slide');
  session.endedElsewhere = () => goToSignIn();
  await Promise.all([
    step('the stored session', session.restore),
    step('the chosen language', restoreLanguage),
    fetchScreen('DividerRoute'),
  ]);
  let rideAsked: Promise<unknown> | undefined;
  if (session.signedIn) {
    rideAsked = import('../services/current-ride').then(({ currentRide }) => currentRide.prefetch());
    // The home screen's largest part; where it does not come, the map itself asks again. Everything else has time to follow
    // while the logo stands.
    void fetchMaps()
      .then(maps => {
        if (settings.logoTime > 0) firstPicture.complete();
        maps.prepareMap();
      })
      .catch(() => undefined);
  }
  // The first picture shows it at once; one that does not come is asked for again in its place.
  const first = screenOf(location.pathname) ?? (session.signedIn ? 'HomePage' : 'LandingPage');
  const parts: ScreenName[] = first === 'HomePage' ? [first, 'HomeWithoutCourse'] : [first];
  await Promise.all([rideAsked, ...parts.map(fetchScreen)]).catch(() => undefined);
  void step('its first files', rememberFirstScreen);
  openScreens();
  backKey.start(nav.back);
}

/** Ride offers, push messages and whatever else follows the first screen; on the road a file may need a second try. */
const fetchRest = (): void =>
  void import('./after-first-screen').then(
    rest => rest.startAfterFirstScreen(),
    async () => (await update.restartIfNewer()) === 'now' || clock.after(2000, fetchRest),
  );

export function startRest(): void {
  // A driver's home screen shows what this brings, and has a map that tells when it stands.
  if (session.signedIn) return fetchRest();
  const rest = () => (firstPicture.complete(), fetchRest());
  // Safari has no such call.
  if ('requestIdleCallback' in globalThis) requestIdleCallback(rest, { timeout: 2000 });
  else clock.after(500, rest);
}
