// `npm run bench`: runs the measurements of tools/bench and prints their ratios. Names choose some: npm run bench records
import { readdirSync } from 'node:fs';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { installPackages } from './packages.mjs';

installPackages();
const { build } = await import('vite');
const chosen = process.argv.slice(2);
const names = readdirSync('tools/bench')
  .map(file => file.replace('.ts', ''))
  .filter(name => !chosen.length || chosen.includes(name));

// Bundled, so that the code runs as fast as it does in the app.
await build({
  configFile: false,
  publicDir: false,
  logLevel: 'warn',
  build: {
    ssr: true,
    outDir: '.cache/bench',
    emptyOutDir: true,
    rolldownOptions: { input: Object.fromEntries(names.map(name => [name, resolve(`tools/bench/${name}.ts`)])) },
  },
});
for (const name of names) {
  const { bench } = await import(pathToFileURL(resolve(`.cache/bench/${name}.js`)).href);
  for (const { name, ratio, goal, detail } of await bench()) {
    console.log(`${ratio <= goal ? 'met   ' : 'MISSED'}  ${ratio.toFixed(2)} (goal ${goal})  ${name}: ${detail}`);
  }
}
