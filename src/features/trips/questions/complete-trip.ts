// Completes an answered trip for the platform: the way back, when each departure arrives, and what is always the same.
import type { Stamp } from '../../../lib/stamp';
import type { Travel } from '../../../records/trip';

type Trip = Partial<Travel>;

/** The way back is the way there, backwards. */
export const returnPlaces = (trip: Trip): Trip => ({
  lieuDepartRetour: trip.lieuArrivee,
  lieuArriveeRetour: trip.lieuDepart,
  pointDeRencontreRetour: trip.lieuDeRencontreArrivee,
  pointDeDescentePrevuRetour: trip.lieuDeRencontreDepart,
});
const noReturn: Trip = {
  dateHeureDepartRetour: undefined,
  dateHeureArriveRetour: undefined,
  lieuDepartRetour: undefined,
  lieuArriveeRetour: undefined,
  pointDeRencontreRetour: undefined,
  pointDeDescentePrevuRetour: undefined,
};

/** In ms. */
export const between = (from: Stamp | undefined, to: Stamp | undefined) => (from && to ? to.ms - from.ms : undefined);

/** Only the dates that belong to its kind and nature go along: others were given before the driver changed them. */
function dates(trip: Trip): Trip {
  const isRegular = trip.typeTrajet === 'REGULIER';
  const returns = isRegular && trip.natureTrajet === 'ALLERRETOUR';
  const there = between(trip.dateHeureDepart, trip.dateHeureArrive) ?? 0;
  const back = between(trip.dateHeureDepartRetour, trip.dateHeureArriveRetour) ?? there;
  const departures = isRegular ? trip.regulierDepartAller : undefined;
  const departuresBack = (returns && trip.regulierDepartRetour) || [];
  return {
    regulierDepartAller: departures,
    regulierArriveeAller: (departures ?? []).map(date => date.add(there)),
    regulierDepartRetour: departuresBack,
    regulierArriveeRetour: departuresBack.map(date => date.add(back)),
    repeatHebdo: isRegular && (trip.repeatHebdo ?? false),
    repeatAnnuel: isRegular && (trip.repeatAnnuel ?? false),
  };
}

/**
 * What goes with every trip, a new one and a changed one. `moyenTransport` is how the driver's kind of account travels. The
 * price that the driver has chosen stays.
 */
export const terms = (trip: Trip, moyenTransport: string): Trip => ({
  prix: 0,
  nombrePlace: trip.nombrePlace ?? 0,
  moyenTransport,
  passagerReserveDirectement: trip.modeReservation === 'AUTO',
  statutTrajet: '',
  arrondi: 0,
  commission: 0,
  tva: 0,
  coord: trip.coord ?? [],
  womenOnly: trip.womenOnly ?? false,
});

export const completeTrip = (trip: Trip, moyenTransport: string): Trip => ({
  ...trip,
  ...dates(trip),
  ...(trip.natureTrajet === 'ALLERRETOUR' ? returnPlaces(trip) : noReturn),
  ...terms(trip, moyenTransport),
});
