// How far a trip leads by road and how long it takes, and what a seat costs for that.
import { getDirection } from '../../../data/maps';
import { repository } from '../../../data/repository';
import type { DirectionResponse } from '../../../records/map';
import type { Prix, Travel } from '../../../records/trip';

type Ends = Pick<Partial<Travel>, 'lieuDepart' | 'lieuArrivee'>;

/** Tells one way from another. */
export const endsOf = ({ lieuDepart, lieuArrivee }: Ends): string =>
  JSON.stringify([lieuDepart, lieuArrivee].map(place => [place?.latitude, place?.longitude]));

/** None when the service refuses. */
export function askDistance({ lieuDepart, lieuArrivee }: Ends): Promise<DirectionResponse | undefined> {
  const [from, to] = [lieuDepart, lieuArrivee].map(place => [place?.latitude ?? NaN, place?.longitude ?? NaN] as const);
  return getDirection(...from!, ...to!);
}

/** Of the way that the driver asked for; fails when the answer lacks it. */
export function readDistance({ rows }: DirectionResponse): { metres: number; ms: number } {
  const { distance, duration } = rows?.[0]?.elements?.[0] ?? {};
  if (distance?.value === undefined || duration?.value === undefined) throw new Error('No distance or no duration');
  return { metres: distance.value, ms: duration.value * 1000 };
}

export const askPrice = async ({ lieuDepart }: Ends, km: number): Promise<Prix> =>
  repository.getPrice({
    moyensTransport: repository.getTransportWay(await repository.getCurrentUserType()),
    distance: Math.trunc(km),
    departLatitude: lieuDepart?.latitude ?? 0,
    departLongitude: lieuDepart?.longitude ?? 0,
  });
