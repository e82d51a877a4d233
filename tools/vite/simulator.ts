// Puts the simulator on the web server's own port, in development and for the built app.
import { existsSync, readFileSync } from 'node:fs';
import type { Server } from 'node:http';
import { resolve } from 'node:path';
import { build, createServer } from 'vite';
import type { Connect, Plugin, Rolldown } from 'vite';
import { trial } from './trial.ts';

/** Tells the app that it talks to the simulator, so that the phone may be a simulated one too. */
const marked = (html: string) => html.replace('<html', '<html data-simulator="on"');

/** The simulator is TypeScript: a small Vite of its own loads it, and serves the app's modules to journeys that try one. */
const createLoader = () =>
  createServer({
    ...trial,
    configFile: false,
    base: '/simulator/',
    appType: 'custom',
    cacheDir: '.cache/simulator',
    logLevel: 'warn',
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, ws: false, hmr: false, watch: null, cors: false },
  });

const TYPES: Record<string, string> = { html: 'text/html', js: 'text/javascript', css: 'text/css' };

/** Serves the control page, built anew at each opening: that takes no time worth saving. */
function createControlPage(): Connect.NextHandleFunction {
  let files = new Map<string, string | Uint8Array>();
  async function find(path: string) {
    if (path !== '/') return files.get(path);
    const built = (await build({
      configFile: false,
      root: 'simulator/control',
      base: '/simulator/',
      publicDir: false,
      logLevel: 'warn',
      build: { write: false, minify: false, modulePreload: false },
    })) as Rolldown.RolldownOutput;
    files = new Map(built.output.map(file => [`/${file.fileName}`, file.type === 'chunk' ? file.code : file.source]));
    return files.get('/index.html');
  }
  return (request, response, next) => {
    const path = request.url!.split('?', 1)[0]!;
    find(path).then(file => {
      if (file === undefined) return next();
      response.setHeader('Content-Type', TYPES[path.split('.')[1] ?? 'html'] ?? 'application/octet-stream');
      response.end(file);
    }, next);
  };
}

interface WebServer {
  middlewares: Connect.Server;
  httpServer: unknown;
}

async function mount({ middlewares, httpServer }: WebServer) {
  const loader = await createLoader();
  const module = await loader.ssrLoadModule(resolve('simulator/server.ts'));
  const { createSimulator } = module as typeof import('../../simulator/server');
  const simulator = createSimulator({ life: process.env.SIMULATOR_LIFE !== 'off' });
  middlewares.use(simulator.handle);

  // Where there are no small streets there is no file: in development the app's page would come instead, and the map would
  // ask for it again and again.
  middlewares.use('/map', ({ url = '' }, response, next) => {
    if (/^\/lanes-[-\d]+\.pbf$/.test(url) && !existsSync(`public/map${url}`)) response.writeHead(404).end();
    else next();
  });

  middlewares.use((request, response, next) => {
    if (/^\/simulator\/(src|node_modules|@\w+)\//.test(request.url!)) loader.middlewares(request, response, next);
    else next();
  });
  middlewares.use('/simulator', createControlPage());

  const server = httpServer as Server;
  simulator.attach(server);
  server.on('close', () => {
    simulator.close();
    void loader.close();
  });
}

export const simulator = (): Plugin => ({
  name: 'simulator',
  apply: 'serve',
  configureServer: mount,
  async configurePreviewServer(server) {
    await mount(server);
    server.middlewares.use((request, response, next) => {
      // To pack a file anew for each phone takes longer than to send it.
      delete request.headers['accept-encoding'];
      // As from the app's own server (scripts/files.mjs).
      if (request.url!.startsWith('/assets/'))
        response.setHeader('Cache-Control', 'public, max-age=31536000, immutable');
      const path = request.url!.split('?', 1)[0]!;
      if (/\.\w+$/.test(path) && path !== '/index.html') return next();
      response.setHeader('Content-Type', 'text/html');
      response.setHeader('Cache-Control', 'no-cache');
      response.end(marked(readFileSync(resolve(server.config.build.outDir, 'index.html'), 'utf8')));
    });
  },
  transformIndexHtml: marked,
});
