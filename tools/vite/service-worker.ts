// The service worker: built as one file with the list of built files before its code, in development served from its source.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { build } from 'vite';
import type { Plugin, ResolvedConfig, Rolldown } from 'vite';

const SOURCE = 'src/service-worker.ts';

/** What phones never or seldom ask for: it would only cost the driver's data. */
const isLeftOut = (file: Rolldown.OutputAsset | Rolldown.OutputChunk) =>
  file.type === 'asset'
    ? // Maps of the code, fonts for old browsers.
      /\.(map|woff)$/.test(file.fileName)
    : // Packages of services that a setting switches on, the development page.
      /node_modules\/(?!maplibre|firebase\/app\/)|app\/development/.test(file.facadeModuleId ?? '');

/** A bundle of its own, in one file: a service worker can load nothing later on. */
async function buildWorker({ root, mode, build: { target } }: ResolvedConfig): Promise<string> {
  const built = (await build({
    root,
    mode,
    configFile: false,
    publicDir: false,
    logLevel: 'warn',
    build: {
      write: false,
      target,
      rolldownOptions: { input: resolve(root, SOURCE), output: { format: 'iife', codeSplitting: false } },
    },
  })) as Rolldown.RolldownOutput;
  return built.output[0].code;
}

export function serviceWorker(): Plugin {
  let config: ResolvedConfig;
  return {
    name: 'service-worker',
    configResolved(resolved) {
      config = resolved;
    },
    configureServer({ middlewares }) {
      // The same address as in the built app, and so the same right to look after every page.
      middlewares.use((request, _, next) => {
        if (request.url === '/service-worker.js') request.url = `/${SOURCE}`;
        next();
      });
    },
    generateBundle: {
      // Once the page is there too.
      order: 'post',
      async handler(_, bundle) {
        const built = Object.values(bundle);
        const files = built.filter(file => file.fileName.startsWith('assets/') && !isLeftOut(file));
        // The map's own files are part of every ride.
        const map = readdirSync(resolve(config.publicDir, 'map')).filter(name => /\.(json|pbf|woff2)$/.test(name));
        const listed = [...files.map(file => file.fileName), ...map.map(name => `map/${name}`)].sort();
        // Browsers take a new one only when its file has changed: what changed under its old name has to show in it.
        const mark = createHash('sha1');
        for (const file of built) {
          if (file.type === 'asset' && !file.fileName.startsWith('assets/')) mark.update(file.source);
        }
        for (const name of map) mark.update(readFileSync(resolve(config.publicDir, 'map', name)));
        const list = JSON.stringify(listed.map(name => `/${name}`));
        const source = `// ${mark.digest('hex')}\nconst FILES = ${list};\n${await buildWorker(config)}`;
        this.emitFile({ type: 'asset', fileName: 'service-worker.js', source });
      },
    },
  };
}
