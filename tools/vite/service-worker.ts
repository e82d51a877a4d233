// The service worker: built as one file with the list of built files before its code, in development served from its source.
import { createHash } from 'node:crypto';
import { resolve } from 'node:path';
import { build } from 'vite';
import type { Plugin, ResolvedConfig, Rolldown } from 'vite';

const SOURCE = 'src/service-worker.ts';

/** Phones never ask for them: maps of the code, fonts for old browsers. */
const isLeftOut = (file: string) => /\.(map|woff)$/.test(file);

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
        const files = Object.keys(bundle)
          .filter(file => !isLeftOut(file))
          .map(file => `/${file}`)
          .sort();
        // Browsers take a new one only when its file has changed: a page that changed alone has to show in it.
        const page = bundle['index.html'];
        const mark = createHash('sha1')
          .update(page?.type === 'asset' ? page.source : '')
          .digest('hex');
        const source = `// ${mark}\nconst FILES = ${JSON.stringify(files)};\n${await buildWorker(config)}`;
        this.emitFile({ type: 'asset', fileName: 'service-worker.js', source });
      },
    },
  };
}
