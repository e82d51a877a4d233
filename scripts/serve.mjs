// `npm run serve`: serves the built app for real use, from dist/ or the folder that is named.
import { existsSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { giveUp, checkPort } from './checks.mjs';
import { missingSettings, settingFaults } from './services.mjs';

const port = checkPort(process.env.PORT ?? 8080);
/** Whoever reached it past the web server could speak without https, and say that they are somebody else. */
const host = process.env.LISTEN_ADDRESS || '127.0.0.1';
const [folder = fileURLToPath(new URL('../dist', import.meta.url))] = process.argv.slice(2);
const faults = settingFaults();
if (faults.length > 0) giveUp(faults.join('\n'));
if (!existsSync(join(folder, 'index.html'))) giveUp('There is no built app yet: npm run build');

const { createServer } = await import('./server.mjs').catch(error => {
  if (error.code !== 'ERR_MODULE_NOT_FOUND') throw error;
  giveUp('The packages are not installed yet: npm ci --omit=dev');
});
const { server, stop } = createServer(resolve(folder));

server.on('error', error => {
  giveUp(error.code === 'EADDRINUSE' ? `Port ${port} is taken: choose another one with PORT=…` : error.message);
});
server.listen(port, host, () => {
  const address = `http://localhost:${server.address().port}/`;
  console.log(address);
  // A test that started this process learns the port here, and takes the process with it when it ends.
  process.send?.(address);
  process.on('disconnect', () => process.exit());
  process.channel?.unref();
  // What nobody foresaw costs one request, and not everybody's server.
  process.on('uncaughtException', error => console.error(new Date().toISOString(), error.stack));
  for (const sentence of missingSettings()) console.warn(sentence);
});

/** The back end may have done already what a request asks for: its reply still reaches the phone. */
function end() {
  stop();
  setTimeout(() => process.exit(), 10_000).unref();
}
for (const signal of ['SIGTERM', 'SIGINT']) process.once(signal, end);

// npm ends at the signal, and leaves us behind.
const { ppid } = process;
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === ppid || end(), 1000).unref();
