// The look of the map: calm ground, blue water, white streets, in the app's own type.
import type { LayerSpecification, StyleSpecification } from 'maplibre-gl';
import { ground, streets } from './drawing';
import type { AreaKind } from './land';

const FONT = ['Poppins'];

export const COLOURS = {
  land: '#e6eedd',
  quarter: '#f3efe7',
  water: '#a9d5ea',
  beach: '#f6e8c3',
  street: '#ffffff',
  sideEdge: '#ddd7ca',
  localEdge: '#d3ccbd',
  mainEdge: '#c9c1b0',
  trunk: '#fde6a4',
  trunkEdge: '#dfb962',
};

export const AREA_COLOURS: Record<AreaKind, string> = {
  airport: '#dfe3e8',
  port: '#e2dfdc',
  market: '#fbe5c6',
  green: '#cbe4be',
  public: '#e9e4ec',
};

const width = (...stops: number[]) => ['interpolate', ['exponential', 1.6], ['zoom'], ...stops] as never;
/** A size on the ground: it doubles with each zoom level. */
const onGround = (...stops: number[]) => ['interpolate', ['exponential', 2], ['zoom'], ...stops] as never;
const kind = (...kinds: string[]) => ['in', ['get', 'kind'], ['literal', kinds]] as never;
const rank = (...ranks: string[]) => ['in', ['get', 'rank'], ['literal', ranks]] as never;

/** Smoother edges are hardly seen on a phone, and cost it each area's outline in every frame. */
const plain = (color: string) => ({ 'fill-color': color, 'fill-antialias': false });

/** The small streets come in squares of this zoom level, and are drawn from it on. */
export const LANES_ZOOM = 12;
const lanes = { source: 'lanes', 'source-layer': 'lanes' };

const road = (
  id: string,
  ranks: string[],
  minzoom: number,
  line: { color: string; edge: string; inner: number[]; outer: number[] },
  source: { source: string } = { source: 'streets' },
): [LayerSpecification, LayerSpecification] => {
  const base = { type: 'line', ...source, minzoom, filter: rank(...ranks) } as const;
  const layout = { 'line-cap': 'round', 'line-join': 'round' } as const;
  return [
    { ...base, id: `${id}-edge`, layout, paint: { 'line-color': line.edge, 'line-width': width(...line.outer) } },
    { ...base, id, layout, paint: { 'line-color': line.color, 'line-width': width(...line.inner) } },
  ];
};

const side = road(
  'side',
  ['side'],
  13,
  {
    color: COLOURS.street,
    edge: COLOURS.sideEdge,
    inner: [13, 0.6, 15, 2.6, 17, 9, 20, 40],
    outer: [13, 0.7, 15, 4, 17, 11, 20, 43],
  },
  lanes,
);
const local = road(
  'local',
  ['local'],
  LANES_ZOOM,
  {
    color: COLOURS.street,
    edge: COLOURS.localEdge,
    inner: [12, 0.7, 14, 2.2, 15, 4.2, 17, 13, 20, 54],
    outer: [12, 0.9, 14, 3.4, 15, 5.8, 17, 15, 20, 58],
  },
  lanes,
);
const main = road('main', ['main'], 9.5, {
  color: COLOURS.street,
  edge: COLOURS.mainEdge,
  inner: [9.5, 0.5, 12, 2, 14, 5, 15, 7.5, 17, 19, 20, 74],
  outer: [9.5, 0.8, 12, 3.2, 14, 6.8, 15, 9.6, 17, 22, 20, 79],
});
const trunk = road('trunk', ['trunk', 'highway'], 4, {
  color: COLOURS.trunk,
  edge: COLOURS.trunkEdge,
  inner: [4, 0.5, 9, 1.6, 12, 3.2, 14, 7, 15, 10, 17, 25, 20, 92],
  outer: [4, 0.8, 9, 2.4, 12, 4.8, 14, 9, 15, 12.4, 17, 28, 20, 97],
});

const streetName = (
  id: string,
  ranks: string[],
  minzoom: number,
  size: number[],
  source: { source: string } = { source: 'streets' },
): LayerSpecification => ({
  id,
  type: 'symbol',
  ...source,
  minzoom,
  filter: rank(...ranks),
  layout: {
    'symbol-placement': 'line',
    'symbol-spacing': 320,
    'text-field': ['get', 'name'],
    'text-font': FONT,
    'text-size': width(...size),
    'text-max-angle': 35,
  },
  paint: { 'text-color': '#6b675e', 'text-halo-color': '#ffffff', 'text-halo-width': 1.4 },
});

const placeName = (
  id: string,
  kinds: string[],
  minzoom: number,
  layout: Record<string, unknown>,
  paint: Record<string, unknown>,
  maxzoom = 24,
): LayerSpecification => ({
  id,
  type: 'symbol',
  source: 'labels',
  minzoom,
  maxzoom,
  filter: kind(...kinds),
  layout: {
    'text-field': ['get', 'name'],
    'text-font': FONT,
    'text-max-width': 8,
    'text-line-height': 1.15,
    ...layout,
  },
  paint: { 'text-halo-color': '#ffffff', 'text-halo-width': 1.4, ...paint },
});

const POINT_COLOURS = [
  'match',
  ['get', 'kind'],
  'health',
  '#c8453b',
  ['market', 'shop'],
  '#c07a1e',
  ['transport', 'fuel'],
  '#3f73b5',
  ['beach', 'park'],
  '#2d8a58',
  '#7c7568',
] as never;

const points = (id: string, kinds: string[], minzoom: number): LayerSpecification[] => [
  {
    id: `${id}-dots`,
    type: 'circle',
    source: 'labels',
    minzoom,
    filter: kind(...kinds),
    paint: {
      'circle-radius': 3.2,
      'circle-color': POINT_COLOURS,
      'circle-stroke-color': '#ffffff',
      'circle-stroke-width': 1.2,
    },
  },
  placeName(
    id,
    kinds,
    minzoom,
    { 'text-size': 11, 'text-anchor': 'top', 'text-offset': [0, 0.5], 'text-optional': true },
    { 'text-color': POINT_COLOURS },
  ),
];

/** `base` is the folder that holds the data and the type. */
export const mapStyle = (base: string): StyleSpecification => ({
  version: 8,
  name: 'Ville',
  center: [2.4183, 6.3703],
  zoom: 12.5,
  // Without a "glyphs" address the map draws its letters itself, from this file.
  'font-faces': { Poppins: `${base}/poppins-500.woff2` },
  sources: {
    // In the style itself: a file of its own would keep the first map waiting for one more answer.
    ground: { type: 'geojson', data: ground(), maxzoom: 13 },
    streets: { type: 'geojson', data: streets('highway', 'trunk', 'main'), maxzoom: 15, tolerance: 0.3 },
    lanes: { type: 'vector', tiles: [`${base}/lanes-{x}-{y}.pbf`], minzoom: LANES_ZOOM, maxzoom: LANES_ZOOM },
    // The map can be seen before its names.
    labels: { type: 'geojson', data: `${base}/names.json`, maxzoom: 12 },
  },
  layers: [
    { id: 'land', type: 'background', paint: { 'background-color': COLOURS.land } },
    // In one layer, since each costs the phone a part of its first picture; the data names the quarters first.
    {
      id: 'areas',
      type: 'fill',
      source: 'ground',
      filter: kind('quarter', ...Object.keys(AREA_COLOURS)),
      paint: plain(['match', ['get', 'kind'], ...Object.entries(AREA_COLOURS).flat(), COLOURS.quarter] as never),
    },
    {
      id: 'runway',
      type: 'line',
      source: 'ground',
      minzoom: 11,
      filter: kind('runway'),
      paint: { 'line-color': '#c3c9d1', 'line-width': onGround(11, 0.75, 20, 384) },
    },
    {
      id: 'border',
      type: 'line',
      source: 'ground',
      maxzoom: 11,
      filter: kind('border'),
      paint: { 'line-color': '#a7a396', 'line-dasharray': [4, 2], 'line-width': 1 },
    },
    {
      id: 'beach',
      type: 'line',
      source: 'ground',
      minzoom: 11,
      filter: kind('beach'),
      paint: { 'line-color': COLOURS.beach, 'line-width': onGround(11, 1.6, 20, 820) },
    },
    { id: 'water', type: 'fill', source: 'ground', filter: kind('water'), paint: plain(COLOURS.water) },
    side[0],
    local[0],
    main[0],
    side[1],
    local[1],
    trunk[0],
    main[1],
    trunk[1],
    {
      id: 'roundabouts',
      type: 'circle',
      source: 'ground',
      minzoom: 13,
      filter: kind('roundabout'),
      paint: {
        'circle-color': AREA_COLOURS.green,
        'circle-radius': onGround(13, 1.8, 20, 230),
        'circle-stroke-color': COLOURS.trunk,
        'circle-stroke-width': onGround(13, 1.1, 20, 140),
      },
    },
    streetName('side-names', ['side'], 16, [16, 9.5, 18, 12], lanes),
    streetName('local-names', ['local'], 15, [15, 10, 18, 13], lanes),
    streetName('main-names', ['main', 'trunk'], 13.5, [13.5, 10.5, 18, 15]),
    ...points('points', ['school', 'worship', 'hotel', 'shop', 'fuel', 'office'], 15.2),
    ...points(
      'landmarks',
      ['market', 'health', 'transport', 'junction', 'beach', 'park', 'sport', 'sight', 'bridge'],
      14,
    ),
    placeName(
      'water-names',
      ['water'],
      8.5,
      { 'text-size': 13, 'text-letter-spacing': 0.06 },
      { 'text-color': '#4b8fb0', 'text-halo-width': 0 },
    ),
    placeName(
      'quarter-names',
      ['quarter'],
      12,
      { 'text-size': width(12, 11, 16, 16), 'text-padding': 6 },
      { 'text-color': '#57534a' },
      16.5,
    ),
    placeName(
      'town-names',
      ['town'],
      5,
      {
        'text-size': width(5, 10.5, 12, 17),
        // Above or below whoever stands in the middle of the town.
        'text-variable-anchor': ['center', 'bottom', 'top'],
        'text-radial-offset': 1.7,
      },
      { 'text-color': '#2e2b26', 'text-halo-width': 1.8 },
      13.5,
    ),
  ],
});
