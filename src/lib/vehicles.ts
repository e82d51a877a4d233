// The platform's vehicle classes, each with its name. What else a class has, such as its pictures, stands in a `Record` over them,
// which a new class does not leave incomplete.

const names = {
  ZEM: 'Zem',
  TRICYCLE: 'Tricycle',
  BASIC: 'Basic sans clim',
  CONFORT: 'Confort avec Clim',
  VIP: 'VIP avec Clim',
  FLEX: 'Flex sans clim',
  /** Has none. */
  BUS: '',
};
export type VehicleClass = keyof typeof names;

/** The class that the platform means; "ECO" is an older name of "FLEX". */
export function vehicleClassOf(kind = ''): VehicleClass | undefined {
  if (kind === 'ECO') return 'FLEX';
  return Object.hasOwn(names, kind) ? (kind as VehicleClass) : undefined;
}

/** The name of a ride's class; empty for one that has none. */
export const getMoyensLaunch = (kind?: string): string => names[vehicleClassOf(kind) ?? 'BUS'];
