// Runs the soak: `npm run soak`, or one of the past again with SEED=… npm run soak.
import { defineConfig } from '@playwright/test';
import journeys, { asInLife } from '../../playwright.config';

export default defineConfig(journeys, {
  testDir: '.',
  timeout: 30 * 60_000,
  workers: 1,
  use: { ...asInLife, trace: 'off' },
});
