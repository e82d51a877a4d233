// The map's files as they lie in public/map, from where any server hands them out.
import { GeoJSONVT } from '@maplibre/geojson-vt';
import { fromGeojsonVt } from '@maplibre/vt-pbf';
import type { Position } from 'geojson';
import { labels, streets } from './drawing';
import { LANES_ZOOM, mapStyle } from './style';

/** The square of the map that a place lies in. */
function squareOf([lng, lat]: Position): string {
  const across = 2 ** LANES_ZOOM;
  const north = Math.asinh(Math.tan((lat! * Math.PI) / 180)) / Math.PI;
  return [((lng! + 180) / 360) * across, ((1 - north) / 2) * across].map(Math.floor).join('-');
}

/** The small streets, most of all the data, in squares: a phone fetches only those that the driver looks at closely. */
function lanes(): [name: string, data: Uint8Array][] {
  const all = streets('local', 'side');
  const extent = 8192;
  const index = new GeoJSONVT(all, { maxZoom: LANES_ZOOM, extent, buffer: 128 });
  const places = all.features.flatMap(({ geometry }) =>
    geometry.type === 'LineString'
      ? geometry.coordinates
      : (geometry as { coordinates: Position[][] }).coordinates.flat(),
  );
  return [...new Set(places.map(squareOf))].sort().map(square => {
    const [x, y] = square.split('-').map(Number) as [number, number];
    const tile = index.getTile(LANES_ZOOM, x, y)!;
    return [`lanes-${square}.pbf`, fromGeojsonVt({ lanes: tile }, { version: 2, extent })];
  });
}

export const mapFiles = (): Record<string, string | Uint8Array> => ({
  'style.json': JSON.stringify(mapStyle('/map')),
  'names.json': JSON.stringify(labels()),
  ...Object.fromEntries(lanes()),
});
