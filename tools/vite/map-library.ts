// Builds the map library from its sources: as delivered, the page and the map's worker each bring half of it anew.
import { resolve } from 'node:path';
import { transformWithOxc } from 'vite';
import type { Plugin } from 'vite';

const SOURCES = resolve('node_modules/maplibre-gl/src');
const WORKER = 'maplibre-gl/dist/maplibre-gl-worker.mjs?url';

export const mapLibrary = (): Plugin => ({
  name: 'map-library',
  apply: 'build',
  enforce: 'pre',
  resolveId(id) {
    if (id === 'maplibre-gl') return `${SOURCES}/index.ts`;
    if (id === './web_worker.ts') return resolve('src/ui/map/worker.ts');
    return id === WORKER ? `\0${WORKER}` : undefined;
  },
  load(id) {
    // Development checks our styles; phones need not do it again for each layer.
    if (id.endsWith('/validate_style.min.mjs')) {
      return 'export const validateStyleMin = new Proxy(() => [], { get: faultless => faultless });';
    }
    if (id !== `\0${WORKER}`) return undefined;
    const worker = this.emitFile({ type: 'chunk', id: `${SOURCES}/source/worker.ts`, name: 'map-worker' });
    return `export default import.meta.ROLLUP_FILE_URL_${worker};`;
  },
  // Its classes count on fields that are only declared to leave alone what a constructor has set.
  transform: (code, id) =>
    id.startsWith(SOURCES)
      ? transformWithOxc(code, id, { typescript: { removeClassFieldsWithoutInitializer: true } })
      : undefined,
});
