// What must be ready before the first screen, in its order; the logo of the page itself stands meanwhile.
import { reaction } from 'mobx';
import { nav } from '../flow/navigator';
import { setLanguage } from '../lib/language';
import { translation } from '../lib/translation';
import { backKey } from '../phone/back-key';
import { preferences } from '../phone/store';
import { startCrashReports } from '../services/crash-reports';
import { permissionsService } from '../services/PermissionsService';
import { session } from '../services/session';
import { fetchScreen, setScreens } from '../ui/frame';
import { openRoute } from './routes';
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
  if ((await preferences.get('language')) === 'en') await setLanguage('en');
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
  setScreens(loadScreen);
  permissionsService.openGate = () => nav.push('PermissionsManagerPage', {}, 'slide');
  session.endedElsewhere = () => void nav.clearTo('LoginPage');
  await Promise.all([
    step('the stored session', session.restore),
    step('the chosen language', restoreLanguage),
    fetchScreen('DividerRoute'),
  ]);
  openScreens();
  backKey.start(nav.back);
}
