// The platform's vehicle classes and their names.

const labels = new Map([
  ['ZEM', 'Zem'],
  ['TRICYCLE', 'Tricycle'],
  ['BASIC', 'Basic sans clim'],
  ['CONFORT', 'Confort avec Clim'],
  ['VIP', 'VIP avec Clim'],
  ['FLEX', 'Flex sans clim'],
  // An older name of the same class.
  ['ECO', 'Flex sans clim'],
]);

/** The name of a ride's class; empty for a class that has none, such as "BUS". */
export const getMoyensLaunch = (kind?: string): string => labels.get(kind ?? '') ?? '';
