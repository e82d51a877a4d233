// Directions and driving times in the shapes of the Google Maps Platform web services, in French.
import { bearing, encodePolyline, flat, toPoint, simplify, type Point } from './geometry';
import { nearestAddress } from './addresses';
import { waysBetween, type Stretch, type Way } from './routing';

const escape = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

function distanceText(metres: number): string {
  if (metres < 1000) return `${Math.max(1, Math.round(metres / (metres < 100 ? 1 : 50)) * (metres < 100 ? 1 : 50))} m`;
  return `${(metres / 1000).toLocaleString('fr-FR', { maximumFractionDigits: metres < 100_000 ? 1 : 0 })} km`;
}

function durationText(seconds: number): string {
  const minutes = Math.max(1, Math.round(seconds / 60));
  const part = (count: number, name: string) => (count === 0 ? [] : [`${count} ${name}${count > 1 ? 's' : ''}`]);
  return [...part(Math.floor(minutes / 60), 'heure'), ...part(minutes % 60, 'minute')].join(' ');
}

const measure = ({ metres, seconds }: { metres: number; seconds: number }) => ({
  distance: { text: distanceText(metres), value: Math.round(metres) },
  duration: { text: durationText(seconds), value: Math.round(seconds) },
});

const COMPASS = ['nord', 'nord-est', 'est', 'sud-est', 'sud', 'sud-ouest', 'ouest', 'nord-ouest'];

function turn(from: number, to: number): string {
  const degrees = ((to - from + 540) % 360) - 180;
  const side = degrees > 0 ? 'à droite' : 'à gauche';
  if (Math.abs(degrees) < 20) return 'Continuer <b>tout droit</b>';
  if (Math.abs(degrees) < 50) return `Tourner légèrement <b>${side}</b>`;
  if (Math.abs(degrees) < 150) return `Tourner <b>${side}</b>`;
  return 'Faire <b>demi-tour</b>';
}

const points = (stretches: Stretch[]): Point[] =>
  stretches.length === 0 ? [] : [stretches[0]!.from, ...stretches.map(({ to }) => to)].map(toPoint);

function steps(way: Way) {
  const parts: Stretch[][] = [];
  for (const stretch of way.stretches) {
    const part = parts.at(-1);
    if (part?.at(-1)?.street.name === stretch.street.name) part.push(stretch);
    else parts.push([stretch]);
  }
  let heading: number | undefined;
  return parts.map(part => {
    const line = points(part);
    const starts = bearing(line[0]!, line[1]!);
    const name = `<b>${escape(part[0]!.street.name)}</b>`;
    const instruction =
      heading === undefined
        ? `Prendre la direction <b>${COMPASS[Math.round(starts / 45) % 8]}</b> sur ${name}`
        : `${turn(heading, starts)} sur ${name}`;
    heading = bearing(line.at(-2)!, line.at(-1)!);
    return {
      ...measure({
        metres: part.reduce((sum, { metres }) => sum + metres, 0),
        seconds: part.reduce((sum, { seconds }) => sum + seconds, 0),
      }),
      end_location: line.at(-1)!,
      html_instructions: instruction,
      polyline: { points: encodePolyline(line) },
      start_location: line[0]!,
      travel_mode: 'DRIVING',
    };
  });
}

function leg(way: Way, from: Point, to: Point) {
  const line = points(way.stretches);
  return {
    ...measure(way),
    end_address: nearestAddress(to),
    end_location: line.at(-1) ?? to,
    start_address: nearestAddress(from),
    start_location: line[0] ?? from,
    steps: steps(way),
    traffic_speed_entry: [],
    via_waypoint: [],
  };
}

/** "Avenue Steinmetz et Route Inter-États 1": the two names that most of the way goes by. */
function summary(ways: Way[]): string {
  const metres = new Map<string, number>();
  for (const { stretches } of ways)
    for (const { street, metres: length } of stretches)
      metres.set(street.name, (metres.get(street.name) ?? 0) + length);
  const names = [...metres].sort((a, b) => b[1] - a[1]);
  return names
    .filter(([, length], index) => index < 2 && length > names[0]![1] * 0.4)
    .map(([name]) => name)
    .join(' et ');
}

/** One route through all the stops. */
function route(stops: Point[], ways: Way[], order: number[]) {
  const whole = ways.flatMap((way, index) => points(way.stretches).slice(index === 0 ? 0 : 1));
  const line = whole.length > 0 ? simplify(whole.map(flat), 3).map(toPoint) : [stops[0]!, stops.at(-1)!];
  const [lats, lngs] = [line.map(({ lat }) => lat), line.map(({ lng }) => lng)];
  return {
    bounds: {
      northeast: { lat: Math.max(...lats), lng: Math.max(...lngs) },
      southwest: { lat: Math.min(...lats), lng: Math.min(...lngs) },
    },
    copyrights: 'Données cartographiques de démonstration',
    legs: ways.map((way, index) => leg(way, stops[index]!, stops[index + 1]!)),
    overview_polyline: { points: encodePolyline(line) },
    summary: summary(ways),
    warnings: [],
    waypoint_order: order,
  };
}

/** Alternatives exist only between two places without a stop. */
export function directions(stops: Point[], alternatives: boolean) {
  const legs = stops
    .slice(1)
    .map((to, index) => waysBetween(stops[index]!, to, alternatives && stops.length === 2 ? 3 : 1));
  if (legs.some(ways => ways.length === 0)) return { routes: [], status: 'ZERO_RESULTS' };
  const order = stops.slice(2).map((_, index) => index);
  const found = legs.length === 1 ? legs[0]!.map(way => [way]) : [legs.map(([best]) => best!)];
  return { routes: found.map(ways => route(stops, ways, order)), status: 'OK' };
}

export const distanceMatrix = (origins: Point[], destinations: Point[]) => ({
  destination_addresses: destinations.map(nearestAddress),
  origin_addresses: origins.map(nearestAddress),
  rows: origins.map(from => ({
    elements: destinations.map(to => {
      const way = waysBetween(from, to)[0];
      return way ? { ...measure(way), status: 'OK' } : { status: 'ZERO_RESULTS' };
    }),
  })),
  status: 'OK',
});
