// A picture of each vehicle class, seen from the side; one that is not known gets the finest car.
import type { ReactNode } from 'react';
import { getMoyensLaunch, vehicleClassOf } from '../../lib/vehicles';
import type { VehicleClass } from '../../lib/vehicles';

const tyre = '#30313f';
const glass = '#cfe4f2';

const Wheel = ({ x, r = 8 }: { x: number; r?: number }) => (
  <g transform={`translate(${x} ${76 - r})`}>
    <circle r={r} fill={tyre} />
    <circle r={r * 0.52} fill="#dfe1ea" />
    <circle r={r * 0.18} fill={tyre} />
  </g>
);

const moto = (
  <>
    <g fill="none" strokeLinecap="round" strokeLinejoin="round">
      <path d="M68 34 78 63" stroke="#8b8fa3" strokeWidth="4" />
      <path d="M20 63h24l10-10" stroke="#666a7c" strokeWidth="4.5" />
      <path d="M14 67h26" stroke="#b9bccb" strokeWidth="4.5" />
      <path d="m67 33-7-5" stroke={tyre} strokeWidth="3.6" />
    </g>
    <path d="M36 52h22l3 9q-3 5-9 5H40q-5 0-6-6Z" fill="#8b8fa3" />
    <path d="M41 44q6-9 17-9h9l4 9q-5 8-14 9H40Z" fill="#00983a" />
    <path d="M10 42q1-4 6-3l24 3q4 1 3 5-1 5-6 5H24q-10 0-14-10Z" fill={tyre} />
    <path d="M9 52q10-6 20 3l-3 3q-8-6-16-2Z" fill="#00983a" />
    <path d="M67 34q7-1 9 5l-7 4Z" fill="#fabb00" />
    <Wheel x={19} r={12} />
    <Wheel x={78} r={12} />
    <path d="M66 55q11-9 24 3l-3 2q-9-8-19-2Z" fill="#00983a" />
  </>
);

const tricycle = (
  <>
    <path d="M10 30q0-8 8-8h39q8 0 13 8l9 17q7 3 7 11v8H10Z" fill="#fabb00" />
    <path d="M8 27q1-9 10-9h41q7 0 11 7l1 4H8Z" fill="#00983a" />
    <path d="M16 33h20v17H16Zm25 0h18q4 0 6 4l6 13H41Z" fill={glass} />
    <path d="M38.5 30v36" stroke="#c98f00" strokeWidth="2" />
    <path d="M10 56h76v4H10Z" fill="#00983a" />
    <circle cx="83" cy="54" r="2.6" fill="#fff" />
    <Wheel x={25} r={9} />
    <Wheel x={75} r={9} />
  </>
);

/** The cars share their wheels and lights; outline, windows and colour tell them apart. */
const car = (colour: string, outline: string, windows: string, trim?: ReactNode) => (
  <>
    <path d={outline} fill={colour} />
    <path d={windows} fill={glass} />
    {trim}
    <path d="M86 52h5q1 4 0 6h-5Z" fill="#ffe9a8" />
    <path d="M5 52h4v6H5Z" fill="#be1622" />
    <Wheel x={25} />
    <Wheel x={72} />
  </>
);

const hatchback = 'M5 66V50q0-5 5-7l9-13q3-4 8-4h24q5 0 9 4l12 12 14 4q6 2 6 8v8q0 4-4 4H9q-4 0-4-4Z';
const sedan = 'M4 66V52q0-5 5-6l11-2 11-12q3-4 8-4h19q5 0 9 4l11 12 10 3q5 1 5 7v8q0 4-4 4H8q-4 0-4-4Z';
const offRoad = 'M4 64V45q0-5 4-7l6-12q2-4 7-4h33q5 0 8 4l10 14 14 3q6 2 6 8v13q0 4-4 4H8q-4 0-4-4Z';

const flex = car('#fabb00', hatchback, 'M17 43l7-10q1-2 4-2h11v12Zm26-12h8q3 0 6 3l9 9H43Z');
const basic = car('#11458e', sedan, 'M27 44l8-9q2-2 5-2h7v11Zm24-11h7q3 0 5 2l8 9H51Z');
const confort = car(
  '#00983a',
  sedan,
  'M27 44l8-9q2-2 5-2h7v11Zm24-11h7q3 0 5 2l8 9H51Z',
  <path d="M4 55h87" stroke="#fff" strokeOpacity="0.7" strokeWidth="1.6" />,
);
const vip = car(
  '#30313f',
  offRoad,
  'M14 40l5-11q1-2 3-2h17v13Zm29-13h12q3 0 5 3l7 10H43Z',
  <path d="M4 52h88" stroke="#fabb00" strokeWidth="1.8" />,
);

const pictures: Record<VehicleClass, ReactNode> = {
  ZEM: moto,
  TRICYCLE: tricycle,
  BASIC: basic,
  CONFORT: confort,
  VIP: vip,
  FLEX: flex,
  BUS: vip,
};

export const VehiclePicture = ({ kind = '' }: { kind?: string | undefined }) => (
  <svg viewBox="0 0 96 96" role="img" aria-label={getMoyensLaunch(kind)}>
    <ellipse cx="48" cy="77" rx="44" ry="3" fill="#30313f" opacity="0.12" />
    {pictures[vehicleClassOf(kind) ?? 'VIP']}
  </svg>
);
