// Takes a picture of every screen: `npm run tour`, or one kind with `npm run tour -- -g "en 360"`.
import { defineConfig } from '@playwright/test';
import journeys, { asInLife } from '../../playwright.config';

export default defineConfig(journeys, {
  testDir: '.',
  timeout: 900_000,
  use: asInLife,
  outputDir: '../../test-results/tour',
});
