// What goes to the platform when a driver has changed a published carpool trip.
import type { Travel, TravelUpdateRequest } from '../../../records/trip';
import { between, returnPlaces, terms } from '../questions/complete-trip';

/** The trip as it is published; the questions make it one that is driven once. */
type Published = Pick<Travel, 'id' | 'typeTrajet' | 'natureTrajet'>;

/** The arrivals of a regular trip move with how long it takes now; its days stay as they are. */
function arrivals(published: Published, trip: Partial<Travel>): Partial<Travel> {
  if (published.typeTrajet !== 'REGULIER') return {};
  const duration = between(trip.dateHeureDepart, trip.dateHeureArrive) ?? 0;
  const after = (departures: Travel['regulierDepartAller'] = []) => departures.map(date => date.add(duration));
  return {
    regulierArriveeAller: after(trip.regulierDepartAller),
    ...(published.natureTrajet === 'ALLERRETOUR' && { regulierArriveeRetour: after(trip.regulierDepartRetour) }),
  };
}

export function buildRequest(
  published: Published,
  trip: Partial<Travel>,
  idConducteur: number,
  moyenTransport: string,
): TravelUpdateRequest {
  return {
    ...trip,
    ...arrivals(published, trip),
    ...(published.natureTrajet === 'ALLERRETOUR' && returnPlaces(trip)),
    ...terms(trip, moyenTransport),
    repeatHebdo: trip.repeatHebdo ?? false,
    repeatAnnuel: trip.repeatAnnuel ?? false,
    idTrajet: published.id,
    idConducteur,
    // What it is stays as it was.
    typeTrajet: undefined,
    natureTrajet: undefined,
    isVip: undefined,
  };
}
