// The browser journeys: each worker drives the built app with a simulator of its own (journeys/fixtures.ts).
import { availableParallelism } from 'node:os';
import { defineConfig } from '@playwright/test';
import { findChromium } from './scripts/chromium.mjs';

export default defineConfig({
  testDir: 'journeys',
  workers: availableParallelism(),
  fullyParallel: true,
  // A hiccup of the machine that checks a release does not hold it back. What needs a second try is named as flaky, and to be mended.
  retries: process.env.CI ? 1 : 0,
  // A busy machine is no fault of the app.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  reporter: [['list']],
  use: {
    // Pictures all along take a quarter of the machine: one of the failure does.
    trace: { mode: 'retain-on-failure', screenshots: false },
    screenshot: 'only-on-failure',
    locale: 'fr-FR',
    timezoneId: 'Africa/Porto-Novo',
    launchOptions: { executablePath: findChromium() },
  },
});
