// `npm run build`: writes the app for real use to dist/, with the company's settings. Without --release it is one to be tried
// with the simulator, in a folder of its own (vite.config.ts).
import { readFileSync } from 'node:fs';
import { installPackages } from './packages.mjs';

installPackages();
const { build, loadEnv } = await import('vite');
const isRelease = process.argv.includes('--release');
const company = { envDir: '.', envPrefix: 'VITE_' };

/** The settings in whose default there is this, and that the company has not set. */
function unset(sign) {
  const set = loadEnv('production', company.envDir, company.envPrefix);
  const all = readFileSync('src/lib/settings.ts', 'utf8').matchAll(/env\.(VITE_\w+) \?\? (.*),$/gm);
  return [...all].filter(([, name, usual]) => usual.startsWith(sign) && !set[name]).map(([, name]) => name);
}

try {
  await build(isRelease ? { ...company, build: { outDir: 'dist' } } : { logLevel: 'warn' });
  if (isRelease) {
    for (const [sign, what] of [
      ['sample(', 'These settings still have the value of an example, or lead to the simulator'],
      ["''", 'These have none, and what they are for is switched off'],
    ]) {
      const names = unset(sign);
      if (names.length > 0) console.warn(`\n${what}:\n  ${names.join('\n  ')}`);
    }
  }
} catch (error) {
  console.error(error.message);
  process.exitCode = 1;
}
