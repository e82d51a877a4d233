// Where the kinds of errands stand, by subject: a start of the app looks up those that the last one has left.
import * as home from './home';
import type { Kind } from './kind';

const tables: Record<string, () => Promise<object>> = {
  account: () => import('./account'),
  // It is there with the first screen.
  home: async () => home,
  people: () => import('./people'),
  rental: () => import('./rental'),
  rewards: () => import('./rewards'),
  rides: () => import('./rides'),
  signIn: () => import('./sign-in'),
  transport: () => import('./transport'),
  trips: () => import('./trips'),
  wallet: () => import('./wallet'),
};

export async function findKind(name: string): Promise<Kind | undefined> {
  const [subject = '', own = ''] = name.split('.');
  const table = (await tables[subject]?.()) as Record<string, Kind> | undefined;
  return table?.[own];
}
