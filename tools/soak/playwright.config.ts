// Runs the soak: `npm run soak`, or one of the past again with SEED=… npm run soak.
import { defineConfig } from '@playwright/test';
import type { Fixtures } from '../../journeys/fixtures';
import journeys from '../../playwright.config';

export default defineConfig<Fixtures>(journeys, {
  testDir: '.',
  timeout: 30 * 60_000,
  workers: 1,
  outputDir: '../../test-results',
  use: { trace: 'off', pace: 1, streets: true, serviceWorkers: 'allow' },
});
