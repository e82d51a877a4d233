// What can be said of a carpool trip from its record alone: who comes along, whether it is full, and what its driver may do.
import type { Stamp } from '../../../lib/stamp';
import type { Passager, Travel } from '../../../records/trip';

const having =
  (...statuts: string[]) =>
  ({ passagers }: Travel): Passager[] =>
    passagers.filter(({ statut = '' }) => statuts.includes(statut));
export const confirmedOf = having('ACTIF');
/** Those who wait for the driver's answer, and those who have a yes and still have to pay. */
export const requestsOf = having('PASSIF', 'ACCEPTE');

/** Only seats that are paid for are taken. */
export const isFull = (trip: Travel): boolean =>
  confirmedOf(trip)
    .filter(({ estPayer }) => estPayer)
    .reduce((sum, { nbrPlaceReserve = 1 }) => sum + nbrPlaceReserve, 0) >= (trip.nombrePlace ?? 0);

/** Part of a longer trip. Its parents' dates tell nothing: where there are none, now stands in their place. */
export const isSegment = ({ parentDepartLieu, parentArriveLieu }: Travel): boolean =>
  parentDepartLieu !== undefined && parentArriveLieu !== undefined;

type Stage = 'cancelled' | 'over' | 'booked' | 'free';
/** Paid or not, a confirmed passenger counts on the trip. */
export function stageOf(trip: Travel, now: Stamp): Stage {
  if (trip.statutTrajet === 'ANNULE') return 'cancelled';
  if (trip.dateHeureDepart.instant <= now.instant) return 'over';
  return confirmedOf(trip).length > 0 ? 'booked' : 'free';
}

/** Some trips were published with this word in place of a size. */
export const luggageOf = ({ tailleBagage }: Travel): string | undefined =>
  tailleBagage === 'undefined' ? undefined : tailleBagage;

/** What the trip saves in exhaust fumes, in kg. */
export const savedCarbon = ({ distance, nombrePlace }: Travel): string | undefined =>
  distance === undefined || nombrePlace === undefined ? undefined : (distance * nombrePlace * 0.13).toFixed(1);
