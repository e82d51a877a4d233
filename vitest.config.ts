// How the unit tests run: by Benin's clock, an hour ahead of UTC, so that days that shift show up.
import { defineConfig } from 'vitest/config';
import { trial } from './tools/vite/trial.ts';

process.env.TZ = 'Africa/Porto-Novo';

export default defineConfig({
  ...trial,
  test: {
    include: ['{src,simulator,tools}/**/*.test.{ts,tsx}', 'scripts/*.test.mjs'],
    setupFiles: 'tools/patience.ts',
    testTimeout: 20_000,
  },
});
