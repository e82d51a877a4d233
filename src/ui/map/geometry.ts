// The map's arithmetic: framing, circles on the ground, turning, and labels that stay in sight.
import type { Place } from '../../lib/distance';

const METRES_ROUND_THE_WORLD = 2 * Math.PI * 6_378_137;
const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(most, value));

/** On the flat map, where the world is 1 wide and 1 high. */
function flat({ latitude, longitude }: Place) {
  const sine = Math.sin((clamp(latitude, -85, 85) * Math.PI) / 180);
  return { x: longitude / 360 + 0.5, y: 0.5 - Math.atanh(sine) / (2 * Math.PI) };
}
const round = ({ x, y }: { x: number; y: number }): Place => ({
  latitude: (Math.asin(Math.tanh((0.5 - y) * 2 * Math.PI)) * 180) / Math.PI,
  longitude: (x - 0.5) * 360,
});

/** Places closer than this look no closer: the street they are in should still be known. */
const NEAREST = 17;

/** The middle and the zoom that show all places inside an area of the screen; the margin gives way in a small one. */
export function viewOfAll(places: Place[], width: number, height: number, margin: { x: number; y: number }) {
  const points = places.map(flat);
  const [xs, ys] = [points.map(point => point.x), points.map(point => point.y)];
  const [west, east, north, south] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  const wide = width - 2 * Math.min(margin.x, width * 0.4);
  const high = height - 2 * Math.min(margin.y, height * 0.43);
  const world = Math.min(wide / (east - west), high / (south - north));
  return {
    centre: round({ x: (west + east) / 2, y: (north + south) / 2 }),
    zoom: Math.min(NEAREST, Math.log2(world / 256)),
  };
}

/** A circle on the ground as a closed ring of 64 corners, in the map's order of degrees. */
export function circleAround(centre: Place, metres: number): [longitude: number, latitude: number][] {
  const { x, y } = flat(centre);
  const radius = metres / METRES_ROUND_THE_WORLD / Math.cos((centre.latitude * Math.PI) / 180);
  return Array.from({ length: 65 }, (_, corner) => {
    const angle = ((corner % 64) / 32) * Math.PI;
    const { latitude, longitude } = round({ x: x + radius * Math.cos(angle), y: y + radius * Math.sin(angle) });
    return [longitude, latitude];
  });
}

/** How many places share a square, at most; its side is a share of the world's width. */
export function mostTogether(places: readonly Place[], side: number): number {
  const squares = new Map<string, number>();
  let most = 0;
  for (const place of places) {
    const { x, y } = flat(place);
    const square = `${Math.floor(x / side)} ${Math.floor(y / side)}`;
    const count = (squares.get(square) ?? 0) + 1;
    squares.set(square, count);
    most = Math.max(most, count);
  }
  return most;
}

/** The angle that looks towards `to` and is reached from `from` by the shorter turn. */
export const turnTowards = (from: number, to: number): number => from + ((((to - from) % 360) + 540) % 360) - 180;

export interface Card {
  /** Where its place is on the screen. */
  x: number;
  y: number;
  width: number;
  height: number;
  /** How far from its left edge it points at the place, as long as that leaves it in sight. */
  pointer: number;
}
const EDGE = 8;
const CORNER = 24;
/** How far a card keeps from its place; its height counts that on both sides. */
const TIP = 14;

/** The part of the map that nothing covers. */
interface Free {
  width: number;
  top: number;
  bottom: number;
}

/** How a card stands at its place. */
export interface Aside {
  /** From the place to its left edge. */
  left: number;
  below: boolean;
  /** It has gone out of sight with its place. */
  isOut: boolean;
  /** The driver's vehicle stands on it. */
  isUnder: boolean;
}

/**
 * Where each card stands at its place: aside, so that it stays on a map of the given width, and below the place when
 * another card is higher up, so that both and the way between them can be seen. A card alone also goes there, if there
 * is room, when above its place it would be covered or stand on the vehicle.
 */
export function arrangeCards(cards: Card[], { width, top, bottom }: Free, vehicle?: { x: number; y: number }): Aside[] {
  // Half a card cannot be read.
  const isOut = ({ x, y }: Card) => x < CORNER - EDGE || x > width - CORNER + EDGE || y < top - TIP || y > bottom + TIP;
  const inSight = cards.filter(card => !isOut(card));
  return cards.map((card, index) => {
    const wanted = clamp(card.x - card.pointer, EDGE, width - card.width - EDGE) - card.x;
    // The pointer never leaves its card.
    const left = clamp(wanted, CORNER - card.width, -CORNER);
    const isHigher = (other: Card) => other.y < card.y || (other.y === card.y && cards.indexOf(other) < index);
    const carries = (below: boolean) => {
      if (!vehicle) return false;
      const right = vehicle.x - card.x - left;
      const away = below ? vehicle.y - card.y : card.y - vehicle.y;
      return right > 0 && right < card.width && away > TIP && away < card.height - TIP;
    };
    const canSwap = inSight.length === 1 && card.y + card.height - TIP < bottom + EDGE;
    const isCovered = card.y - card.height + TIP < top;
    const below = inSight.some(isHigher) || (canSwap && (isCovered || carries(false)));
    return { left, below, isOut: isOut(card), isUnder: carries(below) };
  });
}
