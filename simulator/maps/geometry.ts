// Plane and earth geometry for the map: distances, bearings, polygons, simpler lines and encoded polylines.

export interface Point {
  lat: number;
  lng: number;
}

/** A place on the plane in metres, east and north of latitude 0, longitude 0. */
export type Flat = readonly [x: number, y: number];

const METRES_NORTH = 110_574;
/** Right for the coast, where the streets are; the far north of the country is 2 % narrower. */
const METRES_EAST = 111_320 * Math.cos((6.4 * Math.PI) / 180);

export const flat = (p: Point): Flat => [p.lng * METRES_EAST, p.lat * METRES_NORTH];
export const toPoint = (point: Flat): Point => ({
  lat: Math.round((point[1] / METRES_NORTH) * 1e5) / 1e5,
  lng: Math.round((point[0] / METRES_EAST) * 1e5) / 1e5,
});

/** Reads "lat,lng lat,lng …". */
export const readLine = (text: string): Point[] =>
  text
    .trim()
    .split(/\s+/)
    .map(pair => {
      const [lat, lng] = pair.split(',').map(Number);
      if (!Number.isFinite(lat) || !Number.isFinite(lng)) throw new Error(`"${pair}" is no coordinate`);
      return { lat: lat!, lng: lng! };
    });

export const gap = (a: Flat, b: Flat) => Math.hypot(a[0] - b[0], a[1] - b[1]);

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Metres over ground. */
export function distance(a: Point, b: Point): number {
  const half = (from: number, to: number) => Math.sin(radians(to - from) / 2) ** 2;
  const chord = half(a.lat, b.lat) + Math.cos(radians(a.lat)) * Math.cos(radians(b.lat)) * half(a.lng, b.lng);
  return 2 * 6_371_009 * Math.asin(Math.sqrt(Math.min(1, chord)));
}

/** Degrees from north, clockwise, 0 to 360. */
export function bearing(a: Point, b: Point): number {
  const [ax, ay] = flat(a);
  const [bx, by] = flat(b);
  return ((Math.atan2(bx - ax, by - ay) * 180) / Math.PI + 360) % 360;
}

/** A closed line on the plane that knows how far it reaches. */
interface Ring {
  points: Flat[];
  west: number;
  east: number;
  south: number;
  north: number;
}

export function ring(corners: readonly Point[]): Ring {
  const points = corners.map(flat);
  const [xs, ys] = [points.map(p => p[0]), points.map(p => p[1])];
  return { points, west: Math.min(...xs), east: Math.max(...xs), south: Math.min(...ys), north: Math.max(...ys) };
}

export function inside(p: Flat, { points, west, east, south, north }: Ring): boolean {
  if (p[0] < west || p[0] > east || p[1] < south || p[1] > north) return false;
  let odd = false;
  for (let i = 0, j = points.length - 1; i < points.length; j = i++) {
    const a = points[i]!;
    const b = points[j]!;
    if (a[1] > p[1] !== b[1] > p[1] && p[0] < ((b[0] - a[0]) * (p[1] - a[1])) / (b[1] - a[1]) + a[0]) odd = !odd;
  }
  return odd;
}

/** The nearest place on a stretch, as the share of its length (0 to 1) and the metres away from it. */
export function project(p: Flat, a: Flat, b: Flat): { share: number; metres: number } {
  const dx = b[0] - a[0];
  const dy = b[1] - a[1];
  const length = dx * dx + dy * dy;
  const share = length === 0 ? 0 : Math.min(1, Math.max(0, ((p[0] - a[0]) * dx + (p[1] - a[1]) * dy) / length));
  return { share, metres: gap(p, [a[0] + share * dx, a[1] + share * dy]) };
}

export const between = (a: Flat, b: Flat, share: number): Flat => [
  a[0] + (b[0] - a[0]) * share,
  a[1] + (b[1] - a[1]) * share,
];

/** A curve through all the given places, with no corner at any of them. */
export function curve(points: readonly Flat[], pieces: number): Flat[] {
  const out: Flat[] = [points[0]!];
  for (let i = 0; i + 1 < points.length; i++) {
    const [b, c] = [points[i]!, points[i + 1]!];
    const [a, d] = [points[i - 1] ?? b, points[i + 2] ?? c];
    // Short neighbours beside long ones would make the curve swing out.
    const length = gap(b, c);
    const pull = (from: Flat, to: Flat, axis: 0 | 1) => {
      const span = gap(from, to);
      return span === 0 ? 0 : ((to[axis] - from[axis]) / span) * length * 0.9;
    };
    for (let n = 1; n <= pieces; n++) {
      const t = n / pieces;
      const at = (axis: 0 | 1) =>
        (2 * t ** 3 - 3 * t ** 2 + 1) * b[axis] +
        (t ** 3 - 2 * t ** 2 + t) * pull(a, c, axis) +
        (3 * t ** 2 - 2 * t ** 3) * c[axis] +
        (t ** 3 - t ** 2) * pull(b, d, axis);
      out.push(n === pieces ? c : [at(0), at(1)]);
    }
  }
  return out;
}

/** Leaves out what lies closer than `tolerance` metres to the simpler line. */
export function simplify(points: readonly Flat[], tolerance: number): Flat[] {
  const [first, last] = [points[0]!, points.at(-1)!];
  let worst = 0;
  let at = 0;
  for (let i = 1; i + 1 < points.length; i++) {
    const { metres } = project(points[i]!, first, last);
    if (metres > worst) [worst, at] = [metres, i];
  }
  if (worst <= tolerance) return [first, last];
  return [...simplify(points.slice(0, at + 1), tolerance), ...simplify(points.slice(at), tolerance).slice(1)];
}

/** Google's Encoded Polyline Algorithm Format, five decimal places. */
export function encodePolyline(points: readonly Point[]): string {
  let text = '';
  let [lat, lng] = [0, 0];
  const write = (change: number) => {
    let bits = change < 0 ? ~(change << 1) : change << 1;
    for (; bits >= 0x20; bits >>= 5) text += String.fromCharCode((0x20 | (bits & 0x1f)) + 63);
    text += String.fromCharCode(bits + 63);
  };
  for (const point of points) {
    const [nextLat, nextLng] = [Math.round(point.lat * 1e5), Math.round(point.lng * 1e5)];
    write(nextLat - lat);
    write(nextLng - lng);
    [lat, lng] = [nextLat, nextLng];
  }
  return text;
}
