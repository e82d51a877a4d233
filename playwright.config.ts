// The browser journeys: each worker drives the built app with a simulator of its own (journeys/fixtures.ts).
import { defineConfig } from '@playwright/test';
import type { PlaywrightTestConfig } from '@playwright/test';
import type { Fixtures } from './journeys/fixtures';
import { findChromium } from './scripts/chromium.mjs';

/** Phones with all that journeys do without: for pictures, and for the long day of troubles (tools). */
export const asInLife = {
  pace: 1,
  streets: true,
  serviceWorkers: 'allow',
} satisfies PlaywrightTestConfig<Fixtures>['use'];

const SWITCHED_OFF = [
  // For each phone, the browser would keep two more web pages ready for somebody who types an address: an eighth of all work.
  'WebUIOmniboxAimPopup',
  'WebUIOmniboxPopup',
  // Most phones do without: a module that did not come once is missing until the app starts anew.
  'ModuleMapDoNotCacheFailedFetch',
  // Of two such lists only the last one counts. This is Playwright's own.
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView',
  'ThirdPartyStoragePartitioning',
];
const ARGUMENTS = [
  `--disable-features=${SWITCHED_OFF.join()}`,
  // A microphone that beeps.
  '--use-fake-device-for-media-stream',
];

export default defineConfig({
  testDir: 'journeys',
  workers: '100%',
  fullyParallel: true,
  // Only for what hangs: the app's own time waits for a busy machine (journeys/time.ts).
  timeout: 600_000,
  expect: { timeout: 60_000 },
  reporter: [['list']],
  use: {
    actionTimeout: 60_000,
    // What the journey did, and one picture of its failure: all that the page was like (--trace on) takes time.
    trace: { mode: 'retain-on-failure', screenshots: false, snapshots: false },
    screenshot: 'only-on-failure',
    locale: 'fr-FR',
    timezoneId: 'Africa/Porto-Novo',
    // It fetches the whole app, for each phone anew: journeys that need it say so.
    serviceWorkers: 'block',
    launchOptions: { executablePath: findChromium(), args: ARGUMENTS },
  },
});
