// The ground the map is drawn on: sea, lake, lagoons, built-up quarters and the large grounds that no street crosses.
import { curve, flat, inside, readLine, ring, toPoint, type Flat, type Point } from './geometry';

/** The beach from the Togolese border to beyond the Nigerian one, seen from west to east. */
const COAST = `6.160,1.300 6.2330,1.6200 6.2760,1.8200 6.3000,1.9500 6.3225,2.0880 6.3330,2.2000 6.3400,2.2900
  6.3445,2.3400 6.3464,2.3700 6.3484,2.3950 6.3498,2.4100 6.3503,2.4185`;
const HARBOUR = `6.3436,2.4190 6.3412,2.4240 6.3402,2.4320 6.3410,2.4323 6.3420,2.4245 6.3442,2.4202
  6.3498,2.4200 6.3500,2.4262 6.3485,2.4266 6.3486,2.4290 6.3503,2.4292 6.3508,2.4345 6.3470,2.4392 6.3474,2.4399
  6.3512,2.4362 6.3516,2.4406`;
const COAST_EAST = `6.3518,2.4424 6.3496,2.4430 6.3497,2.4436 6.3524,2.4440 6.3538,2.4520 6.3555,2.4600 6.3580,2.4800
  6.3600,2.5000 6.3625,2.5400 6.3650,2.5800 6.3665,2.6200 6.3690,2.6800 6.3710,2.7200 6.3850,2.8600 6.4100,3.2000
  6.4200,3.6000`;

/** The lagoon of Cotonou between the sea and the lake, its two banks from south to north. */
const WEST_BANK =
  '6.3516,2.4406 6.3545,2.4402 6.3577,2.4396 6.3620,2.4384 6.3680,2.4366 6.3730,2.4354 6.3780,2.4352 6.3830,2.4338';
const EAST_BANK =
  '6.3518,2.4424 6.3545,2.4424 6.3577,2.4420 6.3620,2.4414 6.3680,2.4400 6.3730,2.4395 6.3780,2.4405 6.3830,2.4425';

const NOKOUE = `6.3868,2.4300 6.3900,2.4215 6.3928,2.4120 6.3955,2.4020 6.3992,2.3935 6.4040,2.3850 6.4105,2.3785
  6.4190,2.3760 6.4300,2.3742 6.4420,2.3715 6.4490,2.3698 6.4580,2.3738 6.4750,2.3790 6.4900,2.3880 6.5020,2.4010
  6.5080,2.4200 6.5120,2.4450 6.5060,2.4700 6.4930,2.4950 6.4800,2.5180 6.4680,2.5330 6.4605,2.5520 6.4612,2.5750
  6.4650,2.5980 6.4684,2.6150 6.4680,2.6300 6.4690,2.6450 6.4740,2.6650 6.4850,2.6800 6.5060,2.6860 6.5050,2.6895
  6.4800,2.6850 6.4660,2.6700 6.4600,2.6500 6.4585,2.6300 6.4580,2.6100 6.4562,2.5950 6.4545,2.5750 6.4522,2.5520
  6.4440,2.5390 6.4330,2.5385 6.4180,2.5340 6.4060,2.5200 6.3980,2.5000 6.3930,2.4800 6.3890,2.4620 6.3868,2.4490`;

/** The long lagoon behind the beach, from Togbin to Grand-Popo. */
const COASTAL_LAGOON = `6.3500,2.2990 6.3490,2.2800 6.3470,2.2500 6.3440,2.2000 6.3395,2.1400 6.3352,2.0880 6.3290,2.0300 6.3170,1.9600
  6.2980,1.8850 6.2960,1.8850 6.3140,1.9600 6.3262,2.0300 6.3325,2.0880 6.3370,2.1400 6.3412,2.2000 6.3440,2.2500
  6.3470,2.2800`;

/** The beaches, for their sand. */
export const BEACHES = [readLine(COAST), readLine(COAST_EAST)];

const backwards = (text: string) => readLine(text).toReversed();

/** Banks that water has shaped: rounded, with small bays. */
const natural = (points: Point[]): Point[] =>
  curve(points.map(flat), 8).map(([x, y], index) =>
    toPoint([
      x + 14 * Math.sin(index * 1.7) + 9 * Math.sin(index * 0.6),
      y + 14 * Math.cos(index * 1.3) + 9 * Math.sin(index * 0.8),
    ]),
  );

/** Sea first; then everything inland that a road needs a bridge for. */
export const WATERS: Point[][] = [
  [...readLine(COAST), ...readLine(HARBOUR), ...readLine(COAST_EAST), ...readLine('4.8,3.6 4.8,1.3')],
  [...readLine(WEST_BANK), ...natural(readLine(NOKOUE)), ...backwards(EAST_BANK)],
  natural(readLine(COASTAL_LAGOON)),
];

/** The country's outline, coarse: enough to tell whether a point lies in it. */
export const BENIN =
  readLine(`6.2330,1.6250 6.1500,2.0000 6.2500,2.7200 6.3710,2.7200 6.5000,2.7050 6.6500,2.7300 6.9800,2.7500 7.4000,2.7700
  7.9000,2.6900 8.4000,2.7300 9.0500,2.7900 9.1000,3.1000 9.8000,3.3500 10.1500,3.6000 10.4000,3.5900 10.7500,3.8200
  11.1500,3.7200 11.7000,3.5200 11.9000,3.6200 12.0500,3.2600 12.4000,2.8300 12.2500,2.4800 11.9000,2.3900
  11.4500,1.9800 11.4300,1.4500 11.0300,1.1000 10.9900,0.8000 10.4700,0.7800 10.1500,0.9500 9.9900,1.3600 9.3000,1.4200
  9.0500,1.6200 7.8000,1.6300 6.9900,1.6300 6.6000,1.6800 6.3500,1.7800`);

export type AreaKind = 'airport' | 'port' | 'market' | 'green' | 'public';

/** Grounds that side streets go round. */
export const AREAS: { kind: AreaKind; points: Point[] }[] = [
  {
    kind: 'airport',
    points: readLine(
      '6.3502,2.3735 6.3532,2.3715 6.3600,2.3835 6.3642,2.3925 6.3612,2.3958 6.3568,2.3932 6.3522,2.3930 6.3518,2.3850',
    ),
  },
  {
    kind: 'port',
    points: readLine(
      '6.3524,2.4180 6.3526,2.4290 6.3540,2.4365 6.3530,2.4404 6.3440,2.4404 6.3390,2.4330 6.3390,2.4180',
    ),
  },
  { kind: 'market', points: readLine('6.3706,2.4312 6.3706,2.4350 6.3752,2.4347 6.3752,2.4310') },
  { kind: 'public', points: readLine('6.3868,2.3822 6.3868,2.3878 6.3902,2.3876 6.3902,2.3820') }, // stadium
  { kind: 'public', points: readLine('6.3536,2.4190 6.3537,2.4250 6.3556,2.4250 6.3558,2.4190') }, // presidency
  { kind: 'public', points: readLine('6.3537,2.4120 6.3537,2.4172 6.3562,2.4170 6.3566,2.4122') }, // university hospital
  { kind: 'public', points: readLine('6.3618,2.4138 6.3612,2.4200 6.3638,2.4186 6.3662,2.4150') }, // barracks
  { kind: 'green', points: readLine('6.4095,2.3412 6.4215,2.3430 6.4215,2.3490 6.4170,2.3500 6.4095,2.3480') }, // campus
  { kind: 'green', points: readLine('6.4232,2.3270 6.4232,2.3405 6.4335,2.3425 6.4335,2.3285') }, // research farm
  { kind: 'green', points: readLine('6.3690,2.3900 6.3690,2.3935 6.3722,2.3935 6.3722,2.3900') },
  { kind: 'market', points: readLine('6.5062,2.6262 6.5062,2.6288 6.5088,2.6288 6.5088,2.6262') },
  { kind: 'green', points: readLine('6.4765,2.6275 6.4765,2.6310 6.4795,2.6310 6.4795,2.6275') },
];

const waters = WATERS.map(ring);
const grounds = AREAS.map(area => ring(area.points));
const country = ring(BENIN);

export const inWater = (p: Flat) => waters.some(water => inside(p, water));
export const inGround = (p: Flat) => grounds.some(ground => inside(p, ground));
export const inBenin = (p: Point) => inside(flat(p), country);
