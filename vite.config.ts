// How the app is served in development and built.
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { designUnits } from './tools/vite/design-units.ts';
import { firstFiles } from './tools/vite/first-files.ts';
import { mapLibrary } from './tools/vite/map-library.ts';
import { release } from './tools/vite/release.ts';
import { securityHeaders } from './tools/vite/security-headers.ts';
import { serviceWorker } from './tools/vite/service-worker.ts';
import { simulator } from './tools/vite/simulator.ts';

/** The app's own code, with the icons in it. */
const OWN = /^(?!.*node_modules)|lucide-react|simple-icons/;

export default defineConfig({
  plugins: [
    react(),
    designUnits(),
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
  preview: { cors: false },
  // A worker too loads what it needs when it needs it; the licences of its packages would be half of that.
  worker: { format: 'es', rolldownOptions: { output: { comments: { legal: false } } } },
  build: {
    target: 'chrome111',
    modulePreload: { polyfill: false },
    rolldownOptions: {
      // The PDF library fetches them to draw web pages and SVG files, which the invoices do without.
      external: ['html2canvas', 'dompurify', 'canvg'],
      output: {
        codeSplitting: {
          // What every screen needs, in one file that a new version of the app seldom changes.
          groups: [
            { name: 'base', test: /node_modules\/(react|react-dom|scheduler|mobx|mobx-react-lite)\// },
            // What else the first screen needs, in one file too: each further one costs time on a mobile network.
            { name: 'start', test: OWN, tags: ['$initial'] },
            // What the sign-in and the home screen share.
            {
              name: 'driver',
              test: /src\/(holders\/(App|User)Provider|flow\/(act|entry))\.ts$|icons\/circle-question-mark/,
            },
            { name: 'sign-in', test: /src\/features\/accounts\/LoginPage\.tsx$/ },
            { name: 'home', test: /src\/(features\/(shell\/HomePage|home\/HomeWithoutCourse)|app\/behind)\.tsx?$/ },
            { name: 'shared', test: OWN, minShareCount: 2 },
          ],
        },
      },
    },
  },
});
