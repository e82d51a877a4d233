// The service worker: built as one file with the list of built files before its code, in development served as a module.
import { build } from 'vite';
import type { Plugin, ResolvedConfig } from 'vite';
import { existsSync } from 'node:fs';
import { resolve } from 'node:path';

const SOURCE = 'src/service-worker.ts';

/** Files that no page asks for by itself: listing them would make the browser fetch them ahead for nothing. */
const isLeftOut = (file: string) => /\.map$|^service-worker\.js$/.test(file);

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
    async generateBundle(_, bundle) {
      if (config.build.ssr || !existsSync(resolve(config.root, SOURCE))) return;
      const files = Object.keys(bundle)
        .filter(file => !isLeftOut(file))
        .map(file => `/${file}`)
        .sort();
      // A bundle of its own, in one file: a service worker can load nothing later on.
      const built = await build({
        root: config.root,
        configFile: false,
        publicDir: false,
        logLevel: 'warn',
        mode: config.mode,
        define: config.define,
        build: {
          write: false,
          target: config.build.target,
          rolldownOptions: {
            input: resolve(config.root, SOURCE),
            output: { format: 'iife', entryFileNames: 'service-worker.js', codeSplitting: false },
          },
        },
      });
      const [result] = [built].flat();
      const chunk = result && 'output' in result ? result.output[0] : undefined;
      if (!chunk) throw new Error('The service worker gave no file.');
      this.emitFile({
        type: 'asset',
        fileName: 'service-worker.js',
        source: `const FILES = ${JSON.stringify(files)};\n${chunk.code}`,
      });
    },
  };
}
