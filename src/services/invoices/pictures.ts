// The pictures of an invoice, drawn as lines so that they stay sharp on paper.
import type { jsPDF } from 'jspdf';

interface Shape {
  /** As in SVG, with the commands M, L, C and Z only. */
  path: string;
  fill?: string;
  stroke?: string;
  width?: number;
  dashes?: number[];
}
interface Picture {
  /** Of the square or oblong that the paths are drawn in. */
  size: [width: number, height: number];
  shapes: Shape[];
}

const GREEN = '#00983a';
const RED = '#be1622';

const circle = (x: number, y: number, r: number) => {
  const k = r * 0.5523;
  return (
    `M${x - r} ${y} C${x - r} ${y - k} ${x - k} ${y - r} ${x} ${y - r} C${x + k} ${y - r} ${x + r} ${y - k} ${x + r} ${y} ` +
    `C${x + r} ${y + k} ${x + k} ${y + r} ${x} ${y + r} C${x - k} ${y + r} ${x - r} ${y + k} ${x - r} ${y} Z`
  );
};
const pin = (x: number, y: number, size: number) => {
  const at = (right: number, up: number) => `${x + right * size} ${y - up * size}`;
  return (
    `M${at(0, 0)} C${at(-0.14, 0.24)} ${at(-0.36, 0.4)} ${at(-0.36, 0.64)} C${at(-0.36, 0.84)} ${at(-0.2, 1)} ${at(0, 1)} ` +
    `C${at(0.2, 1)} ${at(0.36, 0.84)} ${at(0.36, 0.64)} C${at(0.36, 0.4)} ${at(0.14, 0.24)} ${at(0, 0)} Z`
  );
};

export const logo: Picture = {
  size: [64, 64],
  shapes: [
    {
      path: 'M32 62 C20 49 8 40 8 26 C8 12.7 18.7 2 32 2 C45.3 2 56 12.7 56 26 C56 40 44 49 32 62 Z',
      fill: GREEN,
    },
    { path: 'M23 13 L23 39 M42 13 L26 27 L43 40', stroke: '#ffffff', width: 7 },
    { path: 'M28.5 29 L41.5 39', stroke: '#fabb00', width: 1.8, dashes: [3, 2.6] },
  ],
};
export const flag: Picture = {
  size: [20, 20],
  shapes: [
    { path: pin(10, 19, 18), fill: GREEN },
    { path: circle(10, 7.5, 2.6), fill: '#ffffff' },
  ],
};
export const user: Picture = {
  size: [20, 20],
  shapes: [
    { path: circle(10, 6, 4.2), fill: GREEN },
    { path: 'M1.8 19 C1.8 14.4 5.4 12 10 12 C14.6 12 18.2 14.4 18.2 19 Z', fill: GREEN },
  ],
};
/** The way from one place to the other. */
export const route: Picture = {
  size: [72, 40],
  shapes: [
    { path: 'M15 30 C27 30 24 14 36 14 C46 14 46 30 56 30', stroke: '#30313f', width: 1.6, dashes: [3.4, 3.2] },
    { path: circle(12, 30, 3.4), stroke: GREEN, width: 2.2 },
    { path: pin(60, 31, 17), fill: RED },
    { path: circle(60, 20.2, 2.3), fill: '#ffffff' },
  ],
};

const letters = { M: 'm', L: 'l', C: 'c', Z: 'h' } as const;
/** A path in the PDF library's form, moved and scaled. */
const stepsOf = (path: string, x: number, y: number, scale: number) =>
  [...path.matchAll(/([MLCZ])([^MLCZ]*)/g)].map(([, letter, given]) => ({
    op: letters[letter as keyof typeof letters],
    c: (given!.match(/-?[\d.]+/g) ?? []).map((value, index) => Number(value) * scale + (index % 2 ? y : x)),
  }));

export function drawPicture(
  doc: jsPDF,
  { size, shapes }: Picture,
  x: number,
  y: number,
  width: number,
  height: number,
) {
  const scale = Math.min(width / size[0], height / size[1]);
  const left = x + (width - size[0] * scale) / 2;
  const top = y + (height - size[1] * scale) / 2;
  doc.setLineCap('round').setLineJoin('round');
  for (const { path, fill, stroke, width: thick = 1, dashes = [] } of shapes) {
    doc.path(stepsOf(path, left, top, scale));
    if (fill) doc.setFillColor(fill).fill();
    if (!stroke) continue;
    doc.setDrawColor(stroke).setLineWidth(thick * scale);
    doc.setLineDashPattern(
      dashes.map(dash => dash * scale),
      0,
    );
    doc.stroke();
  }
  doc.setLineDashPattern([], 0).setLineCap('butt').setLineJoin('miter');
}
