// Vehicles seen from above, heading north, on a square of 48: as shapes that both the page and the map can draw.
import { vehicleClassOf } from '../../lib/vehicles';
import type { VehicleClass } from '../../lib/vehicles';

type Shape = [path: string, colour: string];

const disc = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`;
const box = (x: number, y: number, width: number, height: number, r: number) =>
  `M${x + r} ${y}h${width - 2 * r}q${r} 0 ${r} ${r}v${height - 2 * r}q0 ${r} ${-r} ${r}h${2 * r - width}q${-r} 0 ${-r} ${-r}v${2 * r - height}q0 ${-r} ${r} ${-r}Z`;

const dark = '#30313f';
const glass = '#22384a';

const moto: Shape[] = [
  [box(20.5, 1, 7, 14, 3.5), dark],
  [box(20, 33, 8, 14, 4), dark],
  [box(18.5, 11, 11, 29, 5), '#be1622'],
  // Handlebar
  ['M9 14q15-6 30 0l-1 3.2q-14-5.2-28 0Z', dark],
  // The rider's arms, back and helmet
  ['M9.5 14.5l5-1.2 2.5 7-6 5.5q-4-3-1.5-11.3Zm29 0l-5-1.2-2.5 7 6 5.5q4-3 1.5-11.3Z', '#7a4a2c'],
  [box(10, 20, 28, 14, 7), '#fabb00'],
  [disc(24, 25, 8), '#00983a'],
  ['M18.2 20.5q5.800-5 11.600 0l-1.700 2q-4.100-3-8.2 0Z', glass],
];

const tricycle: Shape[] = [
  [box(21, 1.5, 6, 11, 3), dark],
  [box(7, 32, 5, 11, 2.5), dark],
  [box(36, 32, 5, 11, 2.5), dark],
  ['M15 11.5q9-4 18 0l-.8 2.6q-8.2-3.2-16.4 0Z', dark],
  ['M14 14q10-6 20 0l4 7v21q0 4-4 4H14q-4 0-4-4V21Z', '#fabb00'],
  ['M15.5 15.5q8.5-4.5 17 0l2.5 5H13Z', glass],
  [box(13, 23, 22, 20, 3), '#00983a'],
  [box(16, 26, 16, 3, 1.5), '#fff'],
];

const car = (colour: string, roof: string): Shape[] => [
  [box(10, 10, 4, 8, 2), dark],
  [box(34, 10, 4, 8, 2), dark],
  [box(10, 31, 4, 8, 2), dark],
  [box(34, 31, 4, 8, 2), dark],
  ['M17 2.5q7-2.5 14 0 5 2 5 8v28q0 6-5 7.5-7 1.5-14 0-5-1.5-5-7.5v-28q0-6 5-8Z', colour],
  // Windscreen, rear window and side windows
  ['M15 15q9-4.5 18 0l-2.2 6q-6.8-2-13.6 0Z', glass],
  ['M16.5 37.5l1.5-4.5q6 1.5 12 0l1.5 4.5q-7.5 2.5-15 0Z', glass],
  ['M14 18l2 4.5v9l-2 4.5Zm20 0l-2 4.5v9l2 4.5Z', glass],
  [box(17, 21.5, 14, 11, 2.5), roof],
  // Headlights and tail lights
  ['M14 6.5l4-2.5-1 3-2.5 2Zm20 0l-4-2.5 1 3 2.5 2Z', '#fff3c4'],
  ['M13.5 41.5l4 2.2-3.2-.2Zm21 0l-4 2.2 3.2-.2Z', '#be1622'],
];

const bus: Shape[] = [
  ['M14 1.5h20q3 0 3 3.5v38q0 3.5-3 3.5H14q-3 0-3-3.5V5q0-3.5 3-3.5Z', '#11458e'],
  ['M13 4q11-2.5 22 0v4.5H13Z', glass],
  [box(14, 11, 20, 33, 2), '#2f6fc0'],
  [box(19, 15, 10, 7, 1.5), '#cfe0f5'],
  [box(19, 31, 10, 7, 1.5), '#cfe0f5'],
];

export const vehicles: Record<VehicleClass, Shape[]> = {
  ZEM: moto,
  TRICYCLE: tricycle,
  BASIC: car('#7d8596', '#9aa2b1'),
  CONFORT: car('#00983a', '#2cb863'),
  VIP: car('#1f202b', '#43455a'),
  FLEX: car('#fabb00', '#ffd24a'),
  BUS: bus,
};

/** The vehicle of a class; a motorbike for one that is not known. */
export const vehicleAbove = (kind?: string): Shape[] => vehicles[vehicleClassOf(kind) ?? 'ZEM'];
