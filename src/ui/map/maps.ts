// One map for the whole app: it goes from screen to screen with all that it has loaded, since making one is slow.
import { Map, setWorkerUrl } from 'maplibre-gl';
import type { GeoJSONSource, VectorTileSource } from 'maplibre-gl';
import workerUrl from 'maplibre-gl/dist/maplibre-gl-worker.mjs?url';
import { settings } from '../../lib/settings';
import { t } from '../../lib/translation';
import { clock } from '../../phone/clock';
import css from './RideMap.module.css';
import { Names, START_ZOOM } from './names';
import { degrees } from './map-content';
import { takeStyle } from './style';

setWorkerUrl(workerUrl);

/** Maps whose style has come: only then can something be drawn on them. */
const styled = new WeakSet<Map>();
export const hasStyle = (map: Map) => styled.has(map);

/** What a map still lacks, though its ground can be seen. */
const held = new WeakMap<Map, Names>();
export const isWhole = (map: Map) => hasStyle(map) && !held.has(map);
export function complete(map: Map): void {
  held.get(map)?.addTo(map);
  held.delete(map);
}

interface Tile {
  x: number;
  y: number;
  z: number;
}

/** Asks again for what did not come: all of it, or what one source of the map's data lacks. */
function askAgain(map: Map, tiles: Tile[], sourceId?: string): void {
  const source = sourceId && map.getSource(sourceId);
  if (!source) {
    // This time the names come with the rest, and must not be added to it again.
    held.delete(map);
    map.setStyle(takeStyle(), { diff: false, validate: false, transformStyle: undefined });
  } else if (source.type === 'geojson') void (source as GeoJSONSource).setData(source.serialize().data);
  // Each by its name: the library takes a missing tile for one on its way when all are asked for.
  else if (tiles.length) map.refreshTiles(source.id, tiles);
  // What tells where its tiles are did not come.
  else void (source as VectorTileSource).load();
}

function create(container: HTMLElement): Map {
  const names = new Names();
  const map = new Map({
    container,
    style: takeStyle(),
    transformStyle: names.holdBack,
    // Where the home screen's map begins: what one made ahead has loaded by then is the right part.
    center: degrees(settings.startPlace),
    zoom: START_ZOOM,
    validateStyle: false,
    attributionControl: false,
    trackResize: false,
    locale: { 'Map.Title': t('Carte') },
    // More is hardly seen, and costs the phone twice the work.
    pixelRatio: Math.min(devicePixelRatio, 2),
    // Each name that comes or goes keeps the phone drawing for so long.
    fadeDuration: 100,
  });
  held.set(map, names);
  map.on('style.load', () => {
    styled.add(map);
    // None is seen from above, but each frame would be covered with a transparent one.
    map.style.sky!.getEvaluated = () => undefined!;
  });
  // A phone may take a hidden app's graphics away. The library alone would bring back neither names nor side streets, and all
  // that was drawn as it was then.
  map.on('webglcontextlost', () => styled.delete(map));
  map.on('webglcontextrestored', () => askAgain(map, []));
  // On the road answers are often missed.
  const missing = new globalThis.Map<string | undefined, Tile[]>();
  map.on('error', event => {
    const { sourceId, tile } = event as { sourceId?: string; tile?: { tileID: { canonical: Tile } } };
    console.warn(`The map lacks something. ${event.error.message}`);
    const tiles = tile ? [tile.tileID.canonical] : [];
    const others = missing.get(sourceId);
    if (others) return void others.push(...tiles);
    missing.set(sourceId, tiles);
    clock.after(5000, () => {
      missing.delete(sourceId);
      if (hasStyle(map) || container.isConnected) askAgain(map, tiles, sourceId);
    });
  });
  return map;
}

function end(map: Map): void {
  styled.delete(map);
  // One that was made ahead and never shown still lies in the page.
  map.getContainer().remove();
  map.remove();
}

let free: Map | undefined;
let forget = () => {};

/** The map, lying in the given box. */
export function borrowMap(box: HTMLElement): Map {
  const container = free?.getContainer() ?? document.createElement('div');
  container.classList.remove(css.ahead!);
  box.prepend(container);
  try {
    return free ?? create(container);
  } catch (error) {
    container.remove();
    throw error;
  } finally {
    forget();
    free = undefined;
  }
}

function keep(map: Map): void {
  free = map;
  forget = clock.after(30_000, () => {
    free = undefined;
    end(map);
  });
}

/** Kept for the next screen for a while; after that its memory is worth more. */
export function returnMap(map: Map): void {
  map.stop();
  map.getContainer().remove();
  if (free || !hasStyle(map)) {
    end(map);
    return;
  }
  keep(map);
}

/** Makes a map for the screen that is about to want one: it loads while that is being drawn. */
export function prepareMap(): void {
  if (free) return;
  const container = Object.assign(document.createElement('div'), { className: css.ahead });
  document.body.append(container);
  keep(create(container));
}
