// Lays out the city: the named roads as smooth lines, and side streets that fill the quarters between them.
import { between, curve, flat, gap, inside, project, ring, type Flat } from './geometry';
import { Grid } from './grid';
import { inGround, inWater, WATERS } from './land';
import { QUARTERS, type Quarter } from './quarters';
import { ROADS, type Rank } from './roads';

export interface Street {
  name: string;
  rank: Rank;
  bridge: boolean;
}

/** A straight bit of a street; only side streets belong to a quarter. */
export interface Piece {
  street: number;
  a: Flat;
  b: Flat;
  quarter?: Quarter | undefined;
}

/** Always the same "chance" from 0 to 1 for the same numbers, so that the city never changes. */
function chance(...numbers: number[]): number {
  let hash = 0x811c9dc5;
  for (const number of numbers) {
    hash = Math.imul(hash ^ (number | 0), 0x01000193);
    hash ^= hash >>> 15;
    hash = Math.imul(hash, 0x2c1b3c6d);
    hash ^= hash >>> 12;
  }
  return (hash >>> 0) / 2 ** 32;
}

/** The named roads as smooth lines; from town to town they wind a little. */
function namedRoads(streets: Street[]): Piece[] {
  return ROADS.flatMap(({ name, rank, points, bridge = false }, index) => {
    const street = streets.push({ name, rank, bridge }) - 1;
    let spots = points.map(flat);
    if (rank === 'highway') {
      spots = spots.flatMap((b, i) => {
        const a = spots[i - 1];
        if (!a) return [b];
        const parts = Math.max(1, Math.round(gap(a, b) / 2500));
        const [dx, dy] = [(b[0] - a[0]) / gap(a, b), (b[1] - a[1]) / gap(a, b)];
        return Array.from({ length: parts }, (_, n) => {
          if (n === parts - 1) return b;
          const [x, y] = between(a, b, (n + 1) / parts);
          const aside = (chance(index, i, n) - 0.5) * 600;
          return [x - dy * aside, y + dx * aside] as const;
        });
      });
    }
    const smooth = bridge ? spots : curve(spots, rank === 'highway' ? 2 : 5);
    return smooth.slice(1).map((b, i) => ({ street, a: smooth[i]!, b }));
  });
}

const rings = new Map(QUARTERS.map(quarter => [quarter, ring(quarter.points)]));
/** The quarter whose streets a place belongs to. */
export const quarterAt = (p: Flat) => QUARTERS.find(quarter => inside(p, rings.get(quarter)!));

/** Whether one can build here: on land, a few steps from the water. */
function isDry(): (p: Flat) => boolean {
  const shores = new Grid<readonly [Flat, Flat]>(120);
  for (const points of WATERS) {
    const corners = points.map(flat);
    corners.forEach((b, index) => {
      const a = corners.at(index - 1)!;
      shores.add([a, b], a, b);
    });
  }
  return p => [...shores.near(p, p, 22)].every(([a, b]) => project(p, a, b).metres > 22) && !inWater(p);
}

/** A grid that has grown: uneven blocks, soft bends, streets that end at a crossing. */
function sideStreets(
  quarter: Quarter,
  seed: number,
  streets: Street[],
  roads: Grid<Piece>,
  dry: (p: Flat) => boolean,
): Piece[] {
  const { points, west, east, south, north } = rings.get(quarter)!;
  const middle: Flat = [(west + east) / 2, (south + north) / 2];
  const reach = Math.max(...points.map(p => gap(p, middle))) + 100;
  const [cos, sin] = [Math.cos((quarter.turn * Math.PI) / 180), Math.sin((quarter.turn * Math.PI) / 180)];

  const offsets = (axis: number) => {
    const found: number[] = [];
    for (let at = -reach; at < reach; at += quarter.block[axis]! * (0.78 + 0.44 * chance(seed, axis, found.length)))
      found.push(at);
    return found;
  };
  const rows = offsets(0);
  const columns = offsets(1);
  const spot = (column: number, row: number): Flat => {
    const [u, v] = [columns[column]!, rows[row]!];
    const x = u + 16 * Math.sin(v / 310 + seed) + 5 * Math.sin(v / 90 + seed * 2);
    const y = v + 18 * Math.sin(u / 380 + seed * 3) + 5 * Math.sin(u / 110 + seed);
    return [middle[0] + x * cos - y * sin, middle[1] + x * sin + y * cos];
  };

  const pieces: Piece[] = [];
  const lay = (count: number, length: number, axis: number, end: (line: number, at: number) => Flat) => {
    for (let line = 0; line < count; line++) {
      // Every few blocks one street runs through and carries the quarter's traffic.
      const through = (line + seed) % (axis === 0 ? 5 : 4) === 0;
      let street = -1;
      for (let at = 0; at + 1 < length; at++) {
        const [a, b] = [end(line, at), end(line, at + 1)];
        const half = between(a, b, 0.5);
        const belongs = [a, b].some(p => quarterAt(p) === quarter);
        const open = belongs && [a, half, b].every(p => dry(p) && !inGround(p)) && !besideRoad(a, b, roads);
        if (!open || (!through && chance(seed, axis, line, at) < (axis === 0 ? 0.1 : 0.2))) {
          if (!belongs) street = -1;
          continue;
        }
        if (street < 0) street = streets.push({ name: '', rank: through ? 'local' : 'side', bridge: false }) - 1;
        pieces.push({ street, a, b, quarter });
      }
    }
  };
  lay(rows.length, columns.length, 0, (row, column) => spot(column, row));
  lay(columns.length, rows.length, 1, (column, row) => spot(column, row));
  return pieces;
}

/** A side street that runs along a named road a few steps away is that road. */
function besideRoad(a: Flat, b: Flat, roads: Grid<Piece>): boolean {
  const half = between(a, b, 0.5);
  const length = gap(a, b);
  return [...roads.near(a, b, 40)].some(road => {
    if (project(half, road.a, road.b).metres > 38) return false;
    const along =
      ((b[0] - a[0]) * (road.b[0] - road.a[0]) + (b[1] - a[1]) * (road.b[1] - road.a[1])) /
      (length * gap(road.a, road.b));
    return Math.abs(along) > 0.8;
  });
}

/** All streets, in pieces that do not know of each other yet. */
export function layOut(): { streets: Street[]; pieces: Piece[] } {
  const streets: Street[] = [];
  const named = namedRoads(streets);
  const roads = new Grid<Piece>(250);
  for (const piece of named) roads.add(piece, piece.a, piece.b);
  const dry = isDry();
  const sides = QUARTERS.flatMap((quarter, index) => sideStreets(quarter, index + 1, streets, roads, dry));
  return { streets, pieces: [...named, ...sides] };
}
