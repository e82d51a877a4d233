// Draws the seeded pictures (faces, papers, vehicles) as PNG files: flat shapes, no photo of anybody.
import { crc32, deflateSync } from 'node:zlib';

export type Drawing = 'face' | 'paper' | 'moto' | 'car' | 'prize';
type Colour = readonly [number, number, number];
/** The colour at a point; x and y run from 0 to 1. */
type Paint = (x: number, y: number) => Colour;

const SIZE = { face: [256, 256], paper: [360, 228], moto: [360, 240], car: [360, 240], prize: [240, 240] } as const;
const SOFT: Colour[] = [
  [209, 232, 217],
  [252, 229, 196],
  [214, 226, 245],
  [244, 214, 209],
  [232, 222, 242],
];
const STRONG: Colour[] = [
  [0, 152, 58],
  [214, 106, 36],
  [44, 91, 160],
  [190, 22, 34],
  [92, 64, 140],
  [33, 37, 41],
];
const SKIN: Colour[] = [
  [112, 71, 46],
  [92, 57, 38],
  [134, 88, 60],
  [75, 46, 32],
];
const WHITE: Colour = [255, 255, 255];
const DARK: Colour = [38, 34, 36];
const GREY: Colour = [178, 186, 190];

const disc = (x: number, y: number, cx: number, cy: number, rx: number, ry = rx) =>
  ((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2 < 1;
const box = (x: number, y: number, left: number, top: number, right: number, bottom: number) =>
  x > left && x < right && y > top && y < bottom;
const of = <T>(from: readonly T[], variant: number) => from[variant % from.length]!;

/** Smaller, and with `middle` at half the height: frames of other shapes cut nothing off. */
const smaller =
  (scale: number, middle: number, paint: Paint): Paint =>
  (x, y) =>
    paint((x - 0.5) / scale + 0.5, (y - 0.5) / scale + middle);

const face = (variant: number): Paint => {
  const scarf = variant % 2 === 1;
  return (x, y) => {
    const cloth = of(STRONG, variant);
    if (scarf && disc(x, y, 0.5, 0.225, 0.2, 0.14)) return cloth;
    if (disc(x, y, 0.5, 0.42, 0.17, 0.215)) {
      if (!scarf && y < 0.3) return DARK;
      if (disc(x, y, 0.435, 0.41, 0.017) || disc(x, y, 0.565, 0.41, 0.017)) return DARK;
      if (disc(x, y, 0.5, 0.515, 0.06, 0.028) && y > 0.515) return WHITE;
      return of(SKIN, variant);
    }
    if (!scarf && disc(x, y, 0.5, 0.36, 0.185, 0.185) && y < 0.36) return DARK;
    if (box(x, y, 0.43, 0.55, 0.57, 0.72)) return of(SKIN, variant);
    if (disc(x, y, 0.5, 1.02, 0.4, 0.34)) return cloth;
    return of(SOFT, variant);
  };
};

const paper = (variant: number): Paint => {
  const portrait = face(variant);
  return (x, y) => {
    if (y < 0.17) return STRONG[0]!;
    if (box(x, y, 0.06, 0.27, 0.34, 0.79)) return portrait((x - 0.06) / 0.28, (y - 0.27) / 0.52);
    const line = Math.floor((y - 0.29) / 0.11);
    if (line >= 0 && line < 5 && (y - 0.29) % 0.11 < 0.05 && x > 0.4 && x < 0.92 - ((line * 7 + variant) % 4) * 0.09)
      return GREY;
    return [246, 248, 244];
  };
};

const wheel = (x: number, y: number, cx: number, cy: number, r: number): Colour | undefined => {
  if (!disc(x, y, cx, cy, r, r * 1.5)) return undefined;
  return disc(x, y, cx, cy, r * 0.62, r * 0.93) ? GREY : DARK;
};

const moto =
  (variant: number): Paint =>
  (x, y) =>
    wheel(x, y, 0.25, 0.7, 0.12) ??
    wheel(x, y, 0.76, 0.7, 0.12) ??
    (box(x, y, 0.24, 0.42, 0.52, 0.49) || disc(x, y, 0.6, 0.46, 0.12, 0.1) || box(x, y, 0.36, 0.48, 0.62, 0.68)
      ? box(x, y, 0.24, 0.42, 0.5, 0.46)
        ? DARK
        : of(STRONG, variant)
      : Math.abs(x - 0.68 - (y - 0.3) * 0.2) < 0.014 && y > 0.28 && y < 0.7
        ? DARK
        : y > 0.88
          ? GREY
          : of(SOFT, variant));

const car =
  (variant: number): Paint =>
  (x, y) =>
    wheel(x, y, 0.27, 0.72, 0.08) ??
    wheel(x, y, 0.74, 0.72, 0.08) ??
    (disc(x, y, 0.5, 0.5, 0.25, 0.22) && y < 0.5 && Math.abs(x - 0.5) > 0.012 && disc(x, y, 0.5, 0.5, 0.21, 0.17)
      ? [206, 228, 238]
      : box(x, y, 0.11, 0.49, 0.9, 0.72) || (disc(x, y, 0.5, 0.5, 0.25, 0.22) && y < 0.5)
        ? of(STRONG, variant)
        : y > 0.83
          ? GREY
          : of(SOFT, variant));

const prize =
  (variant: number): Paint =>
  (x, y) => {
    if (!box(x, y, 0.2, 0.32, 0.8, 0.82))
      return disc(x, y, 0.42, 0.27, 0.09, 0.06) || disc(x, y, 0.58, 0.27, 0.09, 0.06)
        ? [214, 166, 36]
        : of(SOFT, variant);
    return Math.abs(x - 0.5) < 0.05 || Math.abs(y - 0.42) < 0.04 ? [240, 196, 60] : of(STRONG, variant);
  };

const PAINTS = {
  face,
  paper,
  moto: (variant: number) => smaller(0.85, 0.58, moto(variant)),
  car: (variant: number) => smaller(0.85, 0.56, car(variant)),
  prize: (variant: number) => smaller(0.8, 0.52, prize(variant)),
};

const chunk = (name: string, data: Uint8Array) => {
  const body = Buffer.concat([Buffer.from(name, 'latin1'), data]);
  const frame = Buffer.alloc(8);
  frame.writeUInt32BE(data.length, 0);
  frame.writeUInt32BE(crc32(body), 4);
  return Buffer.concat([frame.subarray(0, 4), body, frame.subarray(4)]);
};

export function draw(drawing: Drawing, variant: number): Uint8Array<ArrayBuffer> {
  const [width, height] = SIZE[drawing];
  const paint = PAINTS[drawing](variant);
  const rows = Buffer.alloc(height * (1 + width * 3));
  let at = 0;
  for (let row = 0; row < height; row++) {
    at++;
    for (let column = 0; column < width; column++) {
      // Four looks at each dot give smooth edges.
      let red = 0;
      let green = 0;
      let blue = 0;
      for (let look = 0; look < 4; look++) {
        const colour = paint((column + 0.25 + (look & 1) / 2) / width, (row + 0.25 + (look >> 1) / 2) / height);
        red += colour[0];
        green += colour[1];
        blue += colour[2];
      }
      rows[at++] = red / 4;
      rows[at++] = green / 4;
      rows[at++] = blue / 4;
    }
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header.set([8, 2, 0, 0, 0], 8);
  const signature = Buffer.from('\x89PNG\r\n\x1a\n', 'latin1');
  return new Uint8Array(
    Buffer.concat([
      signature,
      chunk('IHDR', header),
      chunk('IDAT', deflateSync(rows)),
      chunk('IEND', new Uint8Array()),
    ]),
  );
}
