// `npm test`: every check of the project, in the order in which it tells most for the time it takes. With words, as in
// `npm test -- wallet`, only the unit tests and journeys that have one of them in their names.
import { spawnSync } from 'node:child_process';
import { join } from 'node:path';
import { installPackages } from './packages.mjs';

installPackages();
const { findChromium, installChromium } = await import('./chromium.mjs');
if (!findChromium()) installChromium();

const words = process.argv.slice(2);
const chosen = words.length > 0;
const { fetchAndroidTools } = await import('./android-tools.mjs');
if ((!chosen || words.includes('android')) && !fetchAndroidTools(true)) {
  console.log('The Android package is not tried: its tools come on Debian only, to root, from the network.');
}
const STEPS = [
  ['types', 'tsc', '-p', 'tsconfig.json'],
  ['types of the workers', 'tsc', '-p', 'tsconfig.worker.json'],
  ['lint', 'oxlint', '-c', 'oxlint.config.mjs'],
  ['format', 'oxfmt', '--check'],
  ['unit tests', 'vitest', 'run', ...words, ...(chosen ? ['--passWithNoTests'] : [])],
  ['production build', 'node', 'scripts/build.mjs'],
  ['browser journeys', 'playwright', 'test', ...(chosen ? ['--grep', words.join('|'), '--pass-with-no-tests'] : [])],
];

const failed = [];
const times = [];
for (const [name, command, ...given] of STEPS) {
  console.log(`\n— ${name}`);
  const missing =
    command === 'playwright' &&
    ((failed.includes('production build') && 'There is no built app to try.') ||
      (!findChromium() && 'No Chromium was found: run "npx playwright install chromium", or set CHROMIUM_PATH.'));
  if (missing) {
    console.error(missing);
    failed.push(name);
    continue;
  }
  const start = Date.now();
  // Not by npx: it takes some of the words for its own, and asks the registry for what it does not find.
  const program = command === 'node' ? process.execPath : join('node_modules', '.bin', command);
  const { status } = spawnSync(program, given, { stdio: 'inherit', shell: process.platform === 'win32' });
  times.push(`${name} ${((Date.now() - start) / 1000).toFixed(1)} s`);
  if (status !== 0) failed.push(name);
}

console.log(`\n${times.join(', ')}`);
console.log(failed.length ? `FAILED: ${failed.join(', ')}` : 'All checks passed.');
process.exitCode = failed.length ? 1 : 0;
