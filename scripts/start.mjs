// `npm start`: the app and its simulator in one process on one port.
// Options: --port N, --preview (the built app), --no-life (no passengers of their own accord).
import { parseArgs } from 'node:util';
import { checkPort } from './checks.mjs';
import { installPackages } from './packages.mjs';

const { values: options } = parseArgs({
  options: { port: { type: 'string' }, preview: { type: 'boolean' }, 'no-life': { type: 'boolean' } },
});
const port = checkPort(options.port ?? process.env.PORT ?? 5173);
if (options['no-life']) process.env.SIMULATOR_LIFE = 'off';

// The platform works by the clock of Benin.
process.env.TZ = 'Africa/Porto-Novo';

installPackages();
const vite = await import('vite');

try {
  const place = { port, strictPort: true };
  const server = options.preview
    ? await vite.preview({ preview: place, logLevel: 'warn' })
    : await (await vite.createServer({ server: place, logLevel: 'warn' })).listen();
  const address = server.resolvedUrls.local[0];
  console.log(`
  ${address}simulator

  Demo driver: 0161000001, password demo1234
`);
  // A test that started this process learns the port here, and takes the process with it when it ends.
  process.send?.(address);
  process.on('disconnect', () => process.exit());
} catch (error) {
  const isTaken = /already in use|EADDRINUSE/.test(error.message);
  console.error(isTaken ? `Port ${port} is taken: choose another one with PORT=… npm start` : error);
  process.exit(1);
}
