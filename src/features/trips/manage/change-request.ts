// What goes to the platform when a driver has changed a published carpool trip.
import type { Travel, TravelUpdateRequest } from '../../../records/trip';
import { between, returnPlaces, terms } from '../questions/complete-trip';

/**
 * The trip as its driver has changed it, and again of the kind that it is: the questions make it one that is driven once. The
 * other days of a regular trip keep their hour, since passengers may have paid for it. Every arrival follows its departure.
 */
export function withDays(published: Travel, changed: Partial<Travel>): Partial<Travel> {
  const { typeTrajet, natureTrajet, dateHeureDepart: before } = published;
  const trip = { ...changed, typeTrajet, natureTrajet };
  if (typeTrajet !== 'REGULIER') return trip;
  const { dateHeureDepart: start = before, regulierDepartAller = [], regulierDepartRetour = [] } = trip;
  const days = regulierDepartAller.map(day => (day.sameDay(before) ? start : day));
  const duration = between(trip.dateHeureDepart, trip.dateHeureArrive) ?? 0;
  return {
    ...trip,
    regulierDepartAller: days,
    regulierArriveeAller: days.map(date => date.add(duration)),
    ...(natureTrajet === 'ALLERRETOUR' && {
      regulierArriveeRetour: regulierDepartRetour.map(date => date.add(duration)),
    }),
  };
}

export const buildRequest = (
  trip: Partial<Travel>,
  idConducteur: number,
  moyenTransport: string,
): TravelUpdateRequest => ({
  ...trip,
  ...(trip.natureTrajet === 'ALLERRETOUR' && returnPlaces(trip)),
  ...terms(trip, moyenTransport),
  repeatHebdo: trip.repeatHebdo ?? false,
  repeatAnnuel: trip.repeatAnnuel ?? false,
  idTrajet: trip.id,
  idConducteur,
  // What it is stays as it was.
  typeTrajet: undefined,
  natureTrajet: undefined,
  isVip: undefined,
});
