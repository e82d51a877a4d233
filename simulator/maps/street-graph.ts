// Joins all streets at their crossings and gives the network to drive on.
import { between, gap, project, type Flat } from './geometry';
import { Grid } from './grid';
import { layOut, quarterAt, type Piece, type Street } from './layout';
import type { Quarter } from './quarters';

export interface Edge {
  street: number;
  from: number;
  to: number;
  metres: number;
}

interface StreetGraph {
  flatNodes: Flat[];
  streets: Street[];
  edges: Edge[];
  /** The edges at each node. */
  at: number[][];
}

/** Where two pieces cross, as shares of their lengths. */
function crossing(one: Piece, other: Piece): [number, number] | undefined {
  const [rx, ry] = [one.b[0] - one.a[0], one.b[1] - one.a[1]];
  const [sx, sy] = [other.b[0] - other.a[0], other.b[1] - other.a[1]];
  const turn = rx * sy - ry * sx;
  if (Math.abs(turn) < 1e-9) return undefined;
  const [dx, dy] = [other.a[0] - one.a[0], other.a[1] - one.a[1]];
  const [t, u] = [(dx * sy - dy * sx) / turn, (dx * ry - dy * rx) / turn];
  return t >= 0 && t <= 1 && u >= 0 && u <= 1 ? [t, u] : undefined;
}

/** Joins pieces wherever they meet; ends within a few metres of a road or of each other become one place. */
function join(pieces: Piece[], streets: Street[]) {
  const TOUCH = 4;
  const grid = new Grid<number>(120);
  pieces.forEach((piece, index) => grid.add(index, piece.a, piece.b));
  const cuts: number[][] = pieces.map(() => [0, 1]);
  pieces.forEach((piece, index) => {
    for (const other of grid.near(piece.a, piece.b, TOUCH)) {
      if (other <= index) continue;
      const second = pieces[other]!;
      // A road under a bridge, or the water, is no crossing.
      if (streets[piece.street]!.bridge || streets[second.street]!.bridge) continue;
      const met = crossing(piece, second);
      if (met) {
        cuts[index]!.push(met[0]);
        cuts[other]!.push(met[1]);
      }
      for (const [end, target, from] of [
        [piece.a, other, second],
        [piece.b, other, second],
        [second.a, index, piece],
        [second.b, index, piece],
      ] as const) {
        const { share, metres } = project(end, from.a, from.b);
        if (metres < TOUCH) cuts[target]!.push(share);
      }
    }
  });

  const nodes: Flat[] = [];
  const known = new Grid<number>(TOUCH * 2);
  const node = (p: Flat) => {
    for (const index of known.near(p, p, TOUCH)) if (gap(nodes[index]!, p) < TOUCH) return index;
    const index = nodes.push(p) - 1;
    known.add(index, p, p);
    return index;
  };
  const edges = new Map<string, { street: number; from: number; to: number; quarter: Quarter | undefined }>();
  pieces.forEach((piece, index) => {
    const along = cuts[index]!.sort((a, b) => a - b).map(share => node(between(piece.a, piece.b, share)));
    along.slice(1).forEach((to, n) => {
      const from = along[n]!;
      const key = from < to ? `${from}-${to}` : `${to}-${from}`;
      if (from !== to && !edges.has(key)) edges.set(key, { street: piece.street, from, to, quarter: piece.quarter });
    });
  });
  return { nodes, edges: [...edges.values()] };
}

function build(): StreetGraph {
  const { streets, pieces } = layOut();
  const joined = join(pieces, streets);

  // What sticks out of its quarter, or leads nowhere after a few steps, was never built.
  let edges = joined.edges.filter(
    ({ quarter, from, to }) => !quarter || quarterAt(between(joined.nodes[from]!, joined.nodes[to]!, 0.5)) === quarter,
  );
  for (let before = -1; before !== edges.length;) {
    before = edges.length;
    const ends = new Map<number, number>();
    for (const { from, to } of edges) for (const end of [from, to]) ends.set(end, (ends.get(end) ?? 0) + 1);
    edges = edges.filter(({ quarter, from, to }) => {
      const loose = quarter && [from, to].find(end => ends.get(end) === 1);
      if (loose === undefined) return true;
      return quarterAt(joined.nodes[loose]!) === quarter && gap(joined.nodes[from]!, joined.nodes[to]!) > 55;
    });
  }
  edges = connected(edges, joined.nodes.length);

  // Number the places and the streets that are left.
  const numbers = new Map<number, number>();
  const flatNodes: Flat[] = [];
  const number = (old: number) => {
    let found = numbers.get(old);
    if (found === undefined) numbers.set(old, (found = flatNodes.push(joined.nodes[old]!) - 1));
    return found;
  };
  const counts = new Map<string, number>();
  const at: number[][] = [];
  const finished = edges.map(({ street, from, to, quarter }, index): Edge => {
    const built = streets[street]!;
    if (!built.name && quarter) {
      const place = quarter.arrondissement ?? quarter.town;
      const count = (counts.get(`${place}`) ?? 0) + 1;
      counts.set(`${place}`, count);
      built.name = quarter.arrondissement
        ? `Rue ${quarter.arrondissement}.${String(count).padStart(3, '0')}`
        : `Rue ${count}`;
    }
    const edge = { street, from: number(from), to: number(to), metres: gap(joined.nodes[from]!, joined.nodes[to]!) };
    for (const end of [edge.from, edge.to]) (at[end] ??= []).push(index);
    return edge;
  });
  return { flatNodes, streets, edges: finished, at };
}

/** Only what can be reached from the first road. */
function connected<T extends { from: number; to: number }>(edges: T[], count: number): T[] {
  const group = Array.from({ length: count }, (_, index) => index);
  const root = (node: number): number => {
    while (group[node] !== node) node = group[node] = group[group[node]!]!;
    return node;
  };
  for (const { from, to } of edges) group[root(from)] = root(to);
  const home = root(edges[0]!.from);
  return edges.filter(({ from }) => root(from) === home);
}

let built: StreetGraph | undefined;
/** Built at the first call, in a moment; then kept. */
export const streetGraph = () => (built ??= build());
