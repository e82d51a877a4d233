import { defineConfig } from 'vitest/config';
import react from '@vitejs/plugin-react';

// Benin's clock, one hour ahead of UTC: days that shift show up.
process.env.TZ = 'Africa/Porto-Novo';

export default defineConfig({
  plugins: [react()],
  test: { include: ['{src,simulator,tools}/**/*.test.{ts,tsx}'], reporters: ['default'], testTimeout: 20_000 },
});
