// Takes the pictures of the guides: `npm run guides`, or one guide's with `npm run guides -- -g RegisterHow`.
import { defineConfig } from '@playwright/test';
import journeys, { asInLife } from '../../playwright.config';

export default defineConfig(journeys, {
  testDir: '.',
  timeout: 300_000,
  workers: 2,
  use: asInLife,
});
