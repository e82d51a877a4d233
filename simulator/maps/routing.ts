// Finds the way along the streets: the fastest one, others worth a look, and what lies near a place.
import { between, distance, flat, gap, project, toPoint, type Flat, type Point } from './geometry';
import type { Street } from './layout';
import { PLACES, type Place } from './places';
import type { Rank } from './roads';
import { streetGraph, type Edge } from './street-graph';

/** Metres a second that a motorcycle makes good, crossings and traffic included. */
const PACE: Record<Rank, number> = { highway: 17, trunk: 9.5, main: 8, local: 6, side: 4.2 };
/** Beyond this no road serves a place. */
const REACH = 30_000;

export interface Stretch {
  street: Street;
  from: Flat;
  to: Flat;
  metres: number;
  seconds: number;
}

export interface Way {
  stretches: Stretch[];
  metres: number;
  seconds: number;
}

interface OnStreet {
  edge: number;
  share: number;
  at: Flat;
}

export function nearestStreet(
  point: Point,
  reach = REACH,
): (OnStreet & { metres: number; street: Street }) | undefined {
  const { edges, flatNodes, streets } = streetGraph();
  const p = flat(point);
  let best: { edge: number; share: number; metres: number } | undefined;
  edges.forEach((edge, index) => {
    const from = flatNodes[edge.from]!;
    // Too far away even if the street led straight here.
    if (Math.abs(from[0] - p[0]) - edge.metres > (best?.metres ?? reach)) return;
    const { share, metres } = project(p, from, flatNodes[edge.to]!);
    if (metres < (best?.metres ?? reach)) best = { edge: index, share, metres };
  });
  if (!best) return undefined;
  const edge = edges[best.edge]!;
  return {
    ...best,
    at: between(flatNodes[edge.from]!, flatNodes[edge.to]!, best.share),
    street: streets[edge.street]!,
  };
}

/** A queue that always gives the smallest cost first. */
class Queue {
  readonly #items: [cost: number, node: number][] = [];

  get size() {
    return this.#items.length;
  }

  push(cost: number, node: number) {
    const items = this.#items;
    let at = items.push([cost, node]) - 1;
    for (let up = (at - 1) >> 1; at > 0 && items[up]![0] > cost; at = up, up = (at - 1) >> 1) items[at] = items[up]!;
    items[at] = [cost, node];
  }

  pop(): [cost: number, node: number] {
    const items = this.#items;
    const first = items[0]!;
    const last = items.pop()!;
    if (items.length > 0) {
      let at = 0;
      for (let child = 1; child < items.length; child = 2 * at + 1) {
        if (child + 1 < items.length && items[child + 1]![0] < items[child]![0]) child++;
        if (items[child]![0] >= last[0]) break;
        items[at] = items[child]!;
        at = child;
      }
      items[at] = last;
    }
    return first;
  }
}

/** `slower` makes streets already used less attractive, so that another way is found. */
function fastest(
  start: OnStreet,
  end: OnStreet,
  slower?: ReadonlyMap<number, number>,
): (Way & { used: number[] }) | undefined {
  const { edges, at, flatNodes, streets } = streetGraph();
  const pace = (edge: Edge) => PACE[streets[edge.street]!.rank];
  const stretch = (edge: Edge, from: Flat, to: Flat): Stretch => {
    const metres = distance(toPoint(from), toPoint(to));
    return { street: streets[edge.street]!, from, to, metres, seconds: metres / pace(edge) };
  };
  const total = (stretches: Stretch[], used: number[]) => ({
    stretches,
    used,
    metres: stretches.reduce((sum, { metres }) => sum + metres, 0),
    seconds: stretches.reduce((sum, { seconds }) => sum + seconds, 0),
  });

  const [first, last] = [edges[start.edge]!, edges[end.edge]!];
  if (start.edge === end.edge) return total([stretch(first, start.at, end.at)], [start.edge]);

  const cost = new Float64Array(flatNodes.length).fill(Infinity);
  const came = new Int32Array(flatNodes.length).fill(-1);
  const queue = new Queue();
  const reach = (node: number, seconds: number, by: number) => {
    if (seconds >= cost[node]!) return;
    cost[node] = seconds;
    came[node] = by;
    queue.push(seconds, node);
  };
  reach(first.from, (first.metres * start.share) / pace(first), -1);
  reach(first.to, (first.metres * (1 - start.share)) / pace(first), -1);
  const finish = (node: number) =>
    cost[node]! + (last.metres * (node === last.from ? end.share : 1 - end.share)) / pace(last);
  while (queue.size > 0) {
    const [seconds, node] = queue.pop();
    if (seconds > cost[node]!) continue;
    if (seconds >= Math.min(finish(last.from), finish(last.to))) break;
    for (const index of at[node]!) {
      const edge = edges[index]!;
      const other = edge.from === node ? edge.to : edge.from;
      reach(other, seconds + (edge.metres / pace(edge)) * (slower?.get(index) ?? 1), index);
    }
  }

  let node = finish(last.from) <= finish(last.to) ? last.from : last.to;
  if (cost[node] === Infinity) return undefined;
  const stretches = [stretch(last, flatNodes[node]!, end.at)];
  const used = [end.edge];
  for (let index = came[node]!; index >= 0; index = came[node]!) {
    const edge = edges[index]!;
    const before = edge.from === node ? edge.to : edge.from;
    stretches.push(stretch(edge, flatNodes[before]!, flatNodes[node]!));
    used.push(index);
    node = before;
  }
  stretches.push(stretch(first, start.at, flatNodes[node]!));
  return total(
    stretches.toReversed().filter(({ metres }) => metres > 0.5),
    used,
  );
}

/** The fastest way and up to two others that are different enough; none where no road leads. */
export function waysBetween(a: Point, b: Point, count = 1): Way[] {
  const [start, end] = [nearestStreet(a), nearestStreet(b)];
  if (!start || !end) return [];
  const best = fastest(start, end);
  if (!best) return [];
  const ways = [best];
  const slower = new Map<number, number>();
  for (let attempt = 0; attempt < 4 && ways.length < count; attempt++) {
    for (const edge of (ways.at(-1) ?? best).used) slower.set(edge, (slower.get(edge) ?? 1) * 1.5);
    const other = fastest(start, end, slower);
    if (!other || other.seconds > best.seconds * 1.6) continue;
    const { edges } = streetGraph();
    const fresh = ways.every(way => {
      const known = new Set(way.used);
      return (
        other.used.reduce((sum, edge) => sum + (known.has(edge) ? edges[edge]!.metres : 0), 0) < other.metres * 0.7
      );
    });
    if (fresh) ways.push(other);
  }
  return ways;
}

export interface Milestone extends Point {
  /** Metres driven from the start. */
  metres: number;
}

/** The places to pass, one after the other, from `a` to `b`; empty where no road leads. */
export function routeBetween(a: Point, b: Point): Milestone[] {
  const way = waysBetween(a, b)[0];
  if (!way) return [];
  let metres = 0;
  const first = way.stretches[0];
  if (!first) return [{ ...toPoint(nearestStreet(a)!.at), metres }];
  return [
    { ...toPoint(first.from), metres },
    ...way.stretches.map(stretch => ({ ...toPoint(stretch.to), metres: (metres += stretch.metres) })),
  ];
}

/** The nearest known place, seas and lakes left out. */
export function nearestPlace(
  lat: number,
  lng: number,
  accept: (place: Place) => boolean = () => true,
): Place & { metres: number } {
  const here = flat({ lat, lng });
  let best: Place | undefined;
  let metres = Infinity;
  for (const place of PLACES) {
    if (place.kind === 'water' || !accept(place)) continue;
    const away = gap(here, flat(place));
    if (away < metres) [best, metres] = [place, away];
  }
  return { ...best!, metres };
}
