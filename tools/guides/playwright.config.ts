// Takes the pictures of the guides: `npm run guides`, or one guide's with `npm run guides -- -g RegisterHow`.
import { defineConfig } from '@playwright/test';
import type { Fixtures } from '../../journeys/fixtures';
import journeys from '../../playwright.config';

export default defineConfig<Fixtures>(journeys, {
  testDir: '.',
  timeout: 300_000,
  workers: 2,
  use: { pace: 1, streets: true, serviceWorkers: 'allow' },
  outputDir: '../../test-results',
});
