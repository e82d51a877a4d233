// The map's picture data as GeoJSON: ground, streets and labels, all from the same tables as the routes.
import type { Feature, FeatureCollection, Geometry, Position } from 'geojson';
import { toPoint, simplify, type Flat, type Point } from './geometry';
import { AREAS, BEACHES, BENIN, WATERS } from './land';
import { PLACES } from './places';
import { QUARTERS } from './quarters';
import { ROUNDABOUTS, type Rank } from './roads';
import { streetGraph } from './street-graph';

const position = ({ lat, lng }: Point): Position => [lng, lat];
const polygon = (points: Point[]): Geometry => ({
  type: 'Polygon',
  coordinates: [[...points, points[0]!].map(position)],
});
const feature = (geometry: Geometry, properties: Record<string, unknown>): Feature => ({
  type: 'Feature',
  geometry,
  properties,
});
const collection = (features: Feature[]): FeatureCollection => ({ type: 'FeatureCollection', features });

export interface DrawnStreet {
  name: string;
  rank: Rank;
  bridge: boolean;
  lines: Flat[][];
}

/** Every street as its unbroken lines, without the crossings that a straight line does not need. */
export function drawnStreets(): DrawnStreet[] {
  const { streets, edges, flatNodes } = streetGraph();
  const chains = streets.map((): number[][] => []);
  for (const { street, from, to } of edges) {
    const chain = chains[street]!.at(-1);
    if (chain?.at(-1) === from) chain.push(to);
    else chains[street]!.push([from, to]);
  }
  return streets.flatMap((street, index) =>
    chains[index]!.length === 0
      ? []
      : [
          {
            ...street,
            lines: chains[index]!.map(chain =>
              simplify(
                chain.map(node => flatNodes[node]!),
                street.rank === 'highway' ? 12 : 1.5,
              ),
            ),
          },
        ],
  );
}

export const ground = () =>
  collection([
    ...QUARTERS.map(quarter => feature(polygon(quarter.points), { kind: 'quarter' })),
    ...AREAS.map(area => feature(polygon(area.points), { kind: area.kind })),
    feature(
      {
        type: 'LineString',
        coordinates: [
          [2.3748, 6.3521],
          [2.394, 6.3623],
        ],
      },
      { kind: 'runway' },
    ),
    feature({ type: 'LineString', coordinates: [...BENIN, BENIN[0]!].map(position) }, { kind: 'border' }),
    ...BEACHES.map(points => feature({ type: 'LineString', coordinates: points.map(position) }, { kind: 'beach' })),
    feature({ type: 'MultiPoint', coordinates: ROUNDABOUTS.map(position) }, { kind: 'roundabout' }),
    ...WATERS.map(points => feature(polygon(points), { kind: 'water' })),
  ]);

export const streets = (...ranks: Rank[]) =>
  collection(
    drawnStreets().flatMap(({ name, rank, bridge, lines }) => {
      if (!ranks.includes(rank)) return [];
      const coordinates = lines.map(line => line.map(toPoint).map(position));
      return feature(
        coordinates.length === 1
          ? { type: 'LineString', coordinates: coordinates[0]! }
          : { type: 'MultiLineString', coordinates },
        bridge ? { name, rank, bridge } : { name, rank },
      );
    }),
  );

export const labels = () =>
  collection(
    PLACES.map(({ name, kind, lat, lng }) => feature({ type: 'Point', coordinates: [lng, lat] }, { name, kind })),
  );
