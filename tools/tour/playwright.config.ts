// Takes a picture of every screen: `npm run tour`, or one kind with `npm run tour -- -g "en 360"`.
import { defineConfig } from '@playwright/test';
import journeys from '../../playwright.config';

export default defineConfig(journeys, { testDir: '.', timeout: 900_000, outputDir: '../../test-results/tour' });
