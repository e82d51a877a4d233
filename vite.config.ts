// How the app is served in development and built.
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { designUnits } from './tools/vite/design-units.ts';
import { groups, nameOf } from './tools/vite/files.ts';
import { firstFiles } from './tools/vite/first-files.ts';
import { icons } from './tools/vite/icons.ts';
import { imports } from './tools/vite/imports.ts';
import { mapLibrary } from './tools/vite/map-library.ts';
import { release } from './tools/vite/release.ts';
import { securityHeaders } from './tools/vite/security-headers.ts';
import { serviceWorker } from './tools/vite/service-worker.ts';
import { simulator } from './tools/vite/simulator.ts';
import { trial } from './tools/vite/trial.ts';
import { unused } from './tools/vite/unused.ts';

export default defineConfig({
  ...trial,
  plugins: [
    react(),
    designUnits(),
    icons(),
    unused(),
    imports(),
    mapLibrary(),
    firstFiles(),
    securityHeaders(),
    serviceWorker(),
    release(),
    simulator(),
  ],
  // Found only when a worker or a map starts: preparing them then would reload the page in the middle of a ride.
  optimizeDeps: { include: ['firebase/firestore/lite', 'maplibre-gl'] },
  // The simulator answers the browser's questions about other origins itself.
  server: { cors: false },
  // A worker awaits the clock before it begins; the licences of its packages would be a third of it.
  worker: { format: 'es', rolldownOptions: { output: { comments: { legal: false } } } },
  build: {
    // A real release goes to dist/ (scripts/build.mjs).
    outDir: '.cache/app',
    target: 'chrome114',
    // The map library.
    chunkSizeWarningLimit: 600,
    modulePreload: { polyfill: false },
    // Files name each other by what stays: one that changes gets a new name in the page, and leaves all others as they are.
    chunkImportMap: true,
    rolldownOptions: {
      // The map's worker knows no such list.
      experimental: { chunkImportMap: { include: [/^(?!map-(tiles|worker)|rolldown-runtime)/] } },
      // The PDF library fetches them to draw web pages and SVG files, which the invoices do without.
      external: ['html2canvas', 'dompurify', 'canvg'],
      output: {
        // Short names would all change with each new one.
        minifyInternalExports: false,
        codeSplitting: { groups },
        chunkFileNames: nameOf,
      },
    },
  },
});
