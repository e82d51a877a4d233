// The service worker: built as one file, beside the list of this release's files; in development served from its source.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { build } from 'vite';
import type { Plugin, ResolvedConfig, Rolldown } from 'vite';
import type { Release } from '../../src/phone/app-files.ts';
import { chunksWith, isBuilt } from './files.ts';

const SOURCE = 'src/service-worker.ts';

/** What a driver needs on the road without a network, in the order in which phones fetch it ahead. */
const AHEAD = [
  'src/features/offers/ShowCourseAppLaunch.tsx',
  'src/features/rides/DetailsCourses.tsx',
  'src/features/rides/ClickCollect.tsx',
  'src/features/places/SearchScreen.tsx',
  'src/services/invoices/draw.ts',
  'src/features/history/FactureDetails.tsx',
  'src/features/shell/HomePage.tsx',
  'src/features/home/HomeWithoutCourse.tsx',
  'maplibre-gl/src/source/worker.ts',
  'src/features/accounts/LandingPage.tsx',
  'src/features/accounts/LoginPage.tsx',
  'src/features/accounts/PermissionsManagerPage.tsx',
];

/** What these screens can load too, but phones keep only from its first use on. */
const LEFT_OUT = [
  // The second language.
  'src/lib/english/',
  // Development and the simulator.
  'src/app/development/',
  'src/phone/simulated-browser.ts',
  // Services that a setting switches on.
  'node_modules/@sentry/browser/',
  'node_modules/firebase/analytics/',
  // The picture for a word to the support.
  'node_modules/@zumer/snapdom/',
  // Photos, card payments and calls.
  'node_modules/cropperjs/',
  'node_modules/@stripe/stripe-js/',
  'node_modules/agora-rtc-sdk-ng/',
];
/** Loads every screen there is: what a driver opens is kept from then on. */
const TABLE = 'src/app/screens.ts';

const isLeftOut = ({ moduleIds }: Rolldown.OutputChunk) =>
  moduleIds.some(id => LEFT_OUT.some(name => id.includes(name)));

/** The files of these screens, and of what they load later on. */
function filesAhead(bundle: Rolldown.OutputBundle, infoOf: Rolldown.GetModuleInfo): string[] {
  const found = new Set(AHEAD.flatMap(module => chunksWith(module, bundle)));
  // A set also gives what is added to it meanwhile.
  for (const { moduleIds } of found) {
    const later = moduleIds.flatMap(id => (id.endsWith(TABLE) ? [] : (infoOf(id)?.dynamicallyImportedIds ?? [])));
    const chunks = later.filter(id => isBuilt(id, bundle)).map(id => chunksWith(id, bundle));
    for (const chunk of chunks.filter(chunks => !chunks.some(isLeftOut)).flat()) found.add(chunk);
  }
  const names = [...found].flatMap(({ fileName, viteMetadata }) => [
    fileName,
    ...(viteMetadata?.importedCss ?? []),
    ...(viteMetadata?.importedAssets ?? []),
  ]);
  // The background worker is built apart, in one file.
  const workers = Object.keys(bundle).filter(name => bundle[name]!.type === 'asset' && name.endsWith('.js'));
  return [...new Set([...names, ...workers])];
}

/** Fonts for old browsers, maps of the code. */
const OLD = /\.(woff|map)$/;

/** A bundle of its own, in one file: a service worker can load nothing later on. */
async function buildWorker({ root, mode, envDir, envPrefix, build: { target } }: ResolvedConfig): Promise<string> {
  const built = (await build({
    root,
    mode,
    envDir,
    envPrefix,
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

const markOf = (source: string | Uint8Array) => createHash('sha1').update(source).digest('hex').slice(0, 8);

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
        const isKept = (name: string) => name in bundle && name.startsWith('assets/') && !OLD.test(name);
        const ahead = filesAhead(bundle, this.getModuleInfo).filter(isKept);
        const others = Object.keys(bundle).filter(name => isKept(name) && !ahead.includes(name));
        // Browsers ask for these by names that stay.
        const lasting = (folder: string, kind: RegExp) =>
          readdirSync(resolve(config.publicDir, folder))
            .filter(name => kind.test(name))
            .map(name => `${folder}/${name}?${markOf(readFileSync(resolve(config.publicDir, folder, name)))}`);
        // The map's own files are part of every ride.
        const map = lasting('map', /\.(json|pbf|woff2)$/);
        others.push(...lasting('guides', /\.webp$/));

        const page = bundle['index.html'] as Rolldown.OutputAsset;
        const lists = { ahead: [...ahead, ...map].map(name => `/${name}`), others: others.map(name => `/${name}`) };
        const mark = markOf(JSON.stringify(lists) + String(page.source));
        page.source = String(page.source).replace('<html', `<html data-release="${mark}"`);
        // A browser fetches the worker's code again only when that has changed.
        const add = (name: string, source: string) =>
          `import '/${this.getFileName(this.emitFile({ type: 'asset', name, source }))}';\n`;
        const release: Release = { mark, ...lists };
        const list = add('release.js', `self.RELEASE = ${JSON.stringify(release)};`);
        const code = add('service-worker.js', await buildWorker(config));
        this.emitFile({ type: 'asset', fileName: 'service-worker.js', source: list + code });
      },
    },
  };
}
