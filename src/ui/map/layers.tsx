// What the map itself draws: a route, a circle on the ground, where rides are asked for, and colleagues.
import type { Feature, FeatureCollection, Geometry } from 'geojson';
import type { GeoJSONSource, LayerSpecification, Map as MapView } from 'maplibre-gl';
import { observer } from 'mobx-react-lite';
import { useEffect, useId, useMemo, useRef } from 'react';
import type { Place } from '../../lib/distance';
import { mostTogether, circleAround } from './geometry';
import { useMapContent } from './RideMap';
import { degrees } from './map-content';
import { vehicleAbove, vehicles } from './vehicles';

type Data = Feature | FeatureCollection;
type Look = LayerSpecification extends infer L
  ? L extends { source: string }
    ? Omit<L, 'id' | 'source'>
    : never
  : never;

interface Kind {
  /** One above the other. */
  looks: Look[];
  /** Whether the names on the map stay readable above it, and the heat visible. */
  isGround?: boolean;
  /** Drawn from larger tiles than the map's own: fewer of them cost less in each frame, where no corner shows it. */
  tiles?: {
    maxzoom: number;
    /** How far lines may leave their way, in px of such a tile. */
    tolerance?: number;
  };
  prepare?(map: MapView): void;
}

const aboveGround = new Set(['symbol', 'heatmap']);

/** Keeps something drawn as long as the component is there; new data must be a new object. */
function useDrawing({ looks, isGround, tiles, prepare }: Kind, data: Data): null {
  const content = useMapContent();
  const id = useId();
  const drawn = useRef(data);
  useEffect(
    () =>
      content.addDrawing({
        draw(map) {
          if (map.getSource(id)) return;
          prepare?.(map);
          map.addSource(id, { type: 'geojson', data: drawn.current, ...tiles });
          const above = isGround && map.getLayersOrder().find(layer => aboveGround.has(map.getLayer(layer)!.type));
          looks.forEach((look, at) => map.addLayer({ ...look, id: id + at, source: id }, above || undefined));
        },
        remove(map) {
          looks.forEach((_, at) => map.getLayer(id + at) && map.removeLayer(id + at));
          if (map.getSource(id)) map.removeSource(id);
        },
      }),
    [content, id, looks, isGround, tiles, prepare],
  );
  useEffect(() => {
    if (drawn.current === data) return;
    drawn.current = data;
    content.change(map => void map.getSource<GeoJSONSource>(id)?.setData(data));
  }, [content, id, data]);
  return null;
}

const feature = (geometry: Geometry, properties = {}): Feature => ({ type: 'Feature', properties, geometry });
const points = <T,>(
  all: readonly T[],
  place: (one: T) => Place,
  properties?: (one: T) => object,
): FeatureCollection => ({
  type: 'FeatureCollection',
  features: all.map(one => feature({ type: 'Point', coordinates: degrees(place(one)) }, properties?.(one))),
});

const line = (colour: string, width: number): Kind => ({
  // A way that grows comes back tile by tile, and each one draws the map anew.
  tiles: { maxzoom: 12, tolerance: 0.03 },
  looks: [{ type: 'line', layout: { 'line-join': 'miter' }, paint: { 'line-color': colour, 'line-width': width } }],
});
const lines = { way: line('#00983a', 3), chosen: line('#00983a', 6), other: line('#757575', 5) };
interface RouteProps {
  points: readonly Place[];
  /** One of several roads to choose from. */
  road?: 'chosen' | 'other';
}
/** The way of a ride, which may grow at its end, or a road to choose. */
export const Route = observer(({ points, road }: RouteProps) => {
  const { length } = points;
  const data = useMemo(
    () => feature({ type: 'LineString', coordinates: length > 1 ? points.map(degrees) : [] }),
    [points, length],
  );
  return useDrawing(lines[road ?? 'way'], data);
});

const circle: Kind = {
  isGround: true,
  looks: [
    { type: 'fill', paint: { 'fill-color': '#00983a', 'fill-opacity': 0.2, 'fill-antialias': false } },
    { type: 'line', paint: { 'line-color': '#00983a', 'line-width': 3 } },
  ],
};
export function Circle({ centre: { latitude, longitude }, metres }: { centre: Place; metres: number }) {
  const data = useMemo(
    () => feature({ type: 'Polygon', coordinates: [circleAround({ latitude, longitude }, metres)] }),
    [latitude, longitude, metres],
  );
  return useDrawing(circle, data);
}

/** How often rides are asked for, and its colour. */
const shades = [
  [0, 'rgba(0, 152, 58, 0)'],
  [0.2, 'rgba(0, 152, 58, 0.1)'],
  [0.4, 'rgba(17, 69, 142, 0.2)'],
  [0.6, 'rgba(255, 140, 0, 0.3)'],
  [0.8, 'rgba(250, 187, 0, 0.4)'],
  [1, 'rgba(255, 0, 0, 0.4)'],
];
/** In px: what lies nearer than two thirds of it looks like one place. */
const GLOW = 30;
/** From the whole region to a few streets. */
const zooms = [7, 8, 9, 10, 11, 12, 13, 14, 15];

/** Red only where most rides are asked for at this zoom: with a fixed measure a whole town would be red. */
function heatOf(places: readonly Place[]): Kind {
  const measure = zooms.flatMap(zoom => {
    const most = mostTogether(places, (GLOW * 2) / 3 / (512 * 2 ** zoom));
    // One place alone counts 0.4 in its middle.
    return [zoom, 2.5 / most];
  });
  return {
    isGround: true,
    tiles: { maxzoom: 10 },
    looks: [
      {
        type: 'heatmap',
        paint: {
          'heatmap-radius': GLOW,
          'heatmap-opacity': 0.7,
          'heatmap-intensity': ['interpolate', ['exponential', 2], ['zoom'], ...measure],
          // The root lets quieter places be seen beside the busiest one.
          'heatmap-color': ['interpolate', ['linear'], ['sqrt', ['heatmap-density']], ...shades.flat()],
        },
      },
    ],
  };
}
export const HeatMap = ({ places }: { places: readonly Place[] }) =>
  useDrawing(
    useMemo(() => heatOf(places), [places]),
    useMemo(() => points(places, place => place), [places]),
  );

interface Person {
  at: Place;
  kind: string;
}
const SIZE = 36;
/** The classes that colleagues are told apart by; every other one rides a motorbike. */
const told = Object.keys(vehicles).filter(kind => kind !== 'FLEX' && kind !== 'BUS');

/** Hands the map a picture of each vehicle. */
function prepareVehicles(map: MapView): void {
  for (const kind of told) {
    if (map.hasImage(kind)) continue;
    const pen = new OffscreenCanvas(SIZE * 2, SIZE * 2).getContext('2d')!;
    // The white rim needs room.
    pen.scale((SIZE * 2) / 52, (SIZE * 2) / 52);
    pen.translate(2, 2);
    const shapes = vehicleAbove(kind).map(([path, colour]) => ({ path: new Path2D(path), colour }));
    Object.assign(pen, { strokeStyle: '#fff', lineWidth: 3, lineJoin: 'round' });
    for (const { path } of shapes) pen.stroke(path);
    for (const { path, colour } of shapes) {
      pen.fillStyle = colour;
      pen.fill(path);
    }
    map.addImage(kind, pen.getImageData(0, 0, SIZE * 2, SIZE * 2), { pixelRatio: 2 });
  }
}
const colleagues: Kind = {
  tiles: { maxzoom: 10 },
  prepare: prepareVehicles,
  looks: [
    {
      type: 'symbol',
      layout: {
        'icon-image': ['get', 'kind'],
        'icon-size': ['interpolate', ['linear'], ['zoom'], 10, 0.6, 14, 1],
        'icon-allow-overlap': true,
        'icon-ignore-placement': true,
      },
    },
  ],
};
export const People = ({ people }: { people: readonly Person[] }) =>
  useDrawing(
    colleagues,
    useMemo(
      () =>
        points(
          people,
          ({ at }) => at,
          ({ kind }) => ({ kind: told.includes(kind) ? kind : 'ZEM' }),
        ),
      [people],
    ),
  );
