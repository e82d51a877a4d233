// Takes a picture of every screen: `npm run tour`, or one kind with `npm run tour -- -g "en 360"`.
import { defineConfig } from '@playwright/test';
import type { Fixtures } from '../../journeys/fixtures';
import journeys from '../../playwright.config';

export default defineConfig<Fixtures>(journeys, {
  testDir: '.',
  timeout: 900_000,
  use: { pace: 1, streets: true, serviceWorkers: 'allow' },
  outputDir: '../../test-results/tour',
});
