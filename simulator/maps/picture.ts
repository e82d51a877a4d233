// Static map pictures: a small piece of the map with pins, drawn as SVG from the same streets.
import { drawnStreets, type DrawnStreet } from './drawing';
import { flat, type Flat, type Point } from './geometry';
import { AREAS, WATERS } from './land';
import { PLACES } from './places';
import { QUARTERS } from './quarters';
import type { Rank } from './roads';
import { AREA_COLOURS, COLOURS } from './style';

/** Metres for one unit of the picture: some ten streets across. */
const METRES = 5;
const ROADS: readonly (readonly [Rank, inner: number, outer: number, colour: string, edge: string])[] = [
  ['side', 2.4, 3.4, COLOURS.street, COLOURS.sideEdge],
  ['local', 3.6, 4.8, COLOURS.street, COLOURS.localEdge],
  ['main', 5.6, 7.2, COLOURS.street, COLOURS.mainEdge],
  ['trunk', 7, 8.8, COLOURS.trunk, COLOURS.trunkEdge],
  ['highway', 7, 8.8, COLOURS.trunk, COLOURS.trunkEdge],
];

interface Pin extends Point {
  label: string;
  colour: string;
}

/** Reads "label:A|color:0x3aaa35|6.37, 2.39|6.36,2.40"; one style, then its places. */
export function readPins(text: string): Pin[] {
  const style = { label: '', colour: '#d33b2c' };
  return text.split('|').flatMap(part => {
    const [, name, value] = /^(\w+):(.*)$/.exec(part) ?? [];
    if (name === 'label') style.label = value!.slice(0, 1).toUpperCase();
    if (name === 'color') style.colour = /^0x[\da-f]{6}$/i.test(value!) ? `#${value!.slice(2)}` : style.colour;
    const [lat, lng] = part.split(',').map(Number);
    const isPlace = !name && part.includes(',') && Math.abs(lat!) <= 90 && Math.abs(lng!) <= 180;
    return isPlace ? [{ lat: lat!, lng: lng!, ...style }] : [];
  });
}

const xml = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

let drawn: { street: DrawnStreet; line: Flat[] }[] | undefined;

export function picture(pins: Pin[], width: number, height: number, scale: number): string {
  const spots = pins.map(flat);
  const edges = (axis: 0 | 1) => [Math.min(...spots.map(p => p[axis])), Math.max(...spots.map(p => p[axis]))] as const;
  const [[west, east], [south, north]] = [edges(0), edges(1)];
  const metres = Math.max(METRES, (east - west) / (width - 50), (north - south) / (height - 60));
  const middle: Flat = [(west + east) / 2, (south + north) / 2];
  const at = (p: Flat): Flat => [
    Math.round((width / 2 + (p[0] - middle[0]) / metres) * 10) / 10,
    Math.round((height / 2 - (p[1] - middle[1]) / metres) * 10) / 10,
  ];
  const seen = (points: Flat[]) => {
    const [xs, ys] = [points.map(p => p[0]), points.map(p => p[1])];
    return (
      Math.max(...xs) > -10 && Math.min(...xs) < width + 10 && Math.max(...ys) > -10 && Math.min(...ys) < height + 10
    );
  };
  const path = (points: Flat[]) => `M${points.map(p => p.join(' ')).join('L')}`;
  const shapes = (rings: Point[][], colour: string) => {
    const visible = rings.map(ring => ring.map(p => at(flat(p)))).filter(seen);
    return visible.length > 0 ? `<path fill="${colour}" d="${visible.map(ring => `${path(ring)}Z`).join('')}"/>` : '';
  };

  drawn ??= drawnStreets().flatMap(street => street.lines.map(line => ({ street, line })));
  const reach = metres * Math.max(width, height);
  const near = drawn
    .filter(
      ({ street, line }) =>
        street.rank === 'highway' ||
        line.some(p => Math.abs(p[0] - middle[0]) < reach && Math.abs(p[1] - middle[1]) < reach),
    )
    .map(({ street, line }) => ({ rank: street.rank, line: line.map(at) }))
    .filter(({ line }) => seen(line));
  const lines = ROADS.map(([rank, inner, outer, colour, edge]) => {
    const d = near
      .filter(street => street.rank === rank)
      .map(({ line }) => path(line))
      .join('');
    const stroke = (colour: string, size: number) =>
      d ? `<path stroke="${colour}" stroke-width="${size}" d="${d}"/>` : '';
    return { edge: stroke(edge, outer), inner: stroke(colour, inner) };
  });

  const names = PLACES.filter(({ kind }) => kind === 'quarter')
    .map(place => ({ name: place.name, spot: at(flat(place)) }))
    .filter(({ spot: [x, y] }) => x > 35 && x < width - 35 && y > 12 && y < height - 8)
    .filter(({ spot }) => spots.every(pin => Math.hypot(at(pin)[0] - spot[0], at(pin)[1] - 14 - spot[1]) > 38))
    .map(({ name, spot: [x, y] }) => `<text x="${x}" y="${y}">${xml(name)}</text>`);
  const markers = pins.map(pin => {
    const [x, y] = at(flat(pin));
    const middle = pin.label
      ? `<text y="-17.5" font-size="10" fill="#fff" stroke="none">${xml(pin.label)}</text>`
      : '<circle cy="-21" r="4" fill="#fff"/>';
    return `<g transform="translate(${x} ${y})"><path fill="${pin.colour}" stroke="#fff" d="M0 0C-3-9-10-13-10-21a10 10 0 0 1 20 0C10-13 3-9 0 0Z"/>${middle}</g>`;
  });

  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width * scale}" height="${height * scale}" viewBox="0 0 ${width} ${height}">`,
    `<rect width="100%" height="100%" fill="${COLOURS.land}"/>`,
    shapes(
      QUARTERS.map(({ points }) => points),
      COLOURS.quarter,
    ),
    ...AREAS.map(({ kind, points }) => shapes([points], AREA_COLOURS[kind])),
    ...WATERS.map(ring => shapes([ring], COLOURS.water)),
    '<g fill="none" stroke-linecap="round" stroke-linejoin="round">',
    ...lines.map(({ edge }) => edge),
    ...lines.map(({ inner }) => inner),
    '</g><g font-family="Poppins,Roboto,sans-serif" font-size="9" font-weight="500" text-anchor="middle" fill="#57534a" stroke="#fff" stroke-width="2.4" paint-order="stroke">',
    ...names,
    ...markers,
    '</g></svg>',
  ].join('');
}
