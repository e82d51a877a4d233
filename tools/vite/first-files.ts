// Has the page ask for the files of its first screen at once: each that only a script asks for costs a further round trip.
import { minifySync } from 'vite';
import type { Plugin, Rolldown } from 'vite';
import { fetchFile } from '../../src/phone/imports.ts';
import { chunksWith } from './files.ts';

/** The modules of the sign-in at its own address, of a driver's home screen with its map, and of anybody else's start. */
const SCREENS = {
  signIn: ['src/features/accounts/LoginPage.tsx'],
  home: ['src/features/shell/HomePage.tsx', 'src/features/home/HomeWithoutCourse.tsx'],
  map: ['src/ui/map/maps.ts', 'maplibre-gl/src/source/worker.ts'],
  worker: ['maplibre-gl/src/source/worker.ts'],
  landing: ['src/features/accounts/LandingPage.tsx'],
};
type Files = Record<keyof typeof SCREENS, string[]>;

/** The files of these modules, and of all that they import. */
function filesOf(modules: string[], bundle: Rolldown.OutputBundle): string[] {
  const chunks = modules.flatMap(module => chunksWith(module, bundle).toReversed());
  const names = chunks.flatMap(({ fileName, viteMetadata }) => [fileName, ...(viteMetadata?.importedCss ?? [])]);
  return [...new Set(names)].map(name => `/${name}`);
}

/** Runs in the page, before everything else. */
function ask(files: Files, fetchFile: (name: string) => Promise<void>): void {
  const kinds: Record<string, string> = { css: 'style', json: 'fetch' };
  const add = (names: string[]) =>
    names.map(href => {
      const as = kinds[href.split('.').pop()!];
      const given = { rel: as ? 'preload' : 'modulepreload', as: as ?? 'script', crossOrigin: '', href };
      return document.head.appendChild(Object.assign(document.createElement('link'), given));
    });
  // Opened for a look at what is new, it shows nothing (src/app/look.ts).
  if (location.pathname === '/look') return;
  const others = location.pathname === '/login' ? files.signIn : !localStorage.isSignedIn && files.landing;
  // The phone may keep none of them yet, and what does not come must be asked for again (src/phone/imports.ts). The browser
  // compiles what has come beside the page.
  const fetchAhead = (name: string) => fetchFile(name).then(() => add([name]));
  if (others) for (const name of others) fetchAhead(name).catch(() => undefined);
  else {
    // The map is the largest part, and the last to be needed.
    add(files.home)[0]!.onload = () => {
      add(files.map);
      const mapWorker = new Worker(files.worker[0]!, { type: 'module' });
      mapWorker.onerror = () => Object.assign(window, { mapWorker: undefined });
      Object.assign(window, { mapWorker });
    };
  }
}

export function firstFiles(): Plugin {
  let style: string | undefined;
  return {
    name: 'first-files',
    apply: 'build',
    configResolved({ env }) {
      style = env.VITE_MAP_STYLE;
    },
    // The browser compiles them whole, beside the page, and not function by function on the page's time.
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        const chunks = new Set(SCREENS.home.flatMap(module => chunksWith(module, bundle)));
        for (const chunk of chunks) chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`;
      },
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle }) {
        const files = Object.fromEntries(
          Object.entries(SCREENS).map(([screen, modules]) => [
            screen,
            filesOf(modules, bundle!).filter(name => !html.includes(name)),
          ]),
        ) as Files;
        files.map = files.map.filter(name => !files.home.includes(name));
        files.map.unshift(style || '/map/style.json');
        const call = `(${String(ask)})(${JSON.stringify(files)}, ${String(fetchFile)})`;
        const { code } = minifySync('first-files.js', call);
        const script = `<script>${code.trim()}</script>`;
        const styles = html.match(/ *<link rel="stylesheet".*\n/g)!.join('');
        // Behind the logo, which the browser then paints without waiting for them.
        return html.replace(styles, '').replace('    <div id="root">', `    ${script}\n${styles}    <div id="root">`);
      },
    },
  };
}
