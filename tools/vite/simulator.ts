// Puts the simulator on the web server's own port, in development and for the built app.
import { readFileSync } from 'node:fs';
import type { Server } from 'node:http';
import { resolve } from 'node:path';
import { createServer } from 'vite';
import type { Connect, Plugin } from 'vite';

/** Tells the app that it talks to the simulator, so that the phone may be a simulated one too. */
const marked = (html: string) => html.replace('<html', '<html data-simulator="on"');

/** The simulator is TypeScript: a small Vite of its own loads it and serves its control page. */
const createLoader = () =>
  createServer({
    configFile: false,
    base: '/simulator/',
    appType: 'custom',
    cacheDir: '.cache/simulator',
    logLevel: 'warn',
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, ws: false, hmr: false, watch: null, cors: false },
  });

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
  middlewares.use('/simulator', (request, response, next) => {
    if (request.url !== '/') return loader.middlewares(request, response, next);
    const page = readFileSync('simulator/control/index.html', 'utf8');
    response.setHeader('Content-Type', 'text/html');
    loader.transformIndexHtml('/simulator/control/index.html', page).then(html => response.end(html), next);
  });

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
      const isPage = request.method === 'GET' && !/\.\w+$/.test(request.url!.split('?', 1)[0]!);
      if (!isPage && !request.url!.startsWith('/index.html')) return next();
      response.setHeader('Content-Type', 'text/html');
      response.setHeader('Cache-Control', 'no-cache');
      response.end(marked(readFileSync(resolve(server.config.build.outDir, 'index.html'), 'utf8')));
    });
  },
  transformIndexHtml: marked,
});
