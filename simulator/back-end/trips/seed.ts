// Shared trips: one for tomorrow, one that the driver takes part in, one that is over with its review, and an alert.
import type { Account } from '../accounts/world';
import { DAY, HOUR, MINUTE, startOfDay } from '../core';
import { PLACES, TOWNS, kmByRoad } from '../places';
import type { Place } from '../places';
import type { Cast } from '../accounts/seed';
import type { World } from '../world';
import { localText, placeRecord } from './world';

/** The development page opens the trip to come by this id. */
const SAMPLE = 201;

export function seedTrips({ core, trips, opinions }: World, { koffi, gisele, passengers }: Cast) {
  const today = startOfDay(core.now());
  const passenger = (index: number) => passengers[index]!.id;

  const publish = (driver: Account, from: Place, to: Place, at: number, more = {}) => {
    const distance = kmByRoad(from, to);
    const { prix } = trips.price(2, distance);
    return trips.publish(driver, {
      typeTrajet: 'PONCTUEL',
      natureTrajet: 'ALLERSIMPLE',
      lieuDepart: placeRecord(from),
      pointDeRencontre: placeRecord(PLACES[0]!),
      lieuArrivee: placeRecord(to),
      pointDeDescentePrevu: placeRecord(to),
      moyenTransport: 'VOITURE',
      dateHeureDepart: localText(at),
      dateHeureArrive: localText(at + distance * MINUTE),
      nombrePlace: 3,
      modeReservation: 'MANUEL',
      tailleBagageAutorise: 'Moyen',
      flexibilite: 10,
      infosSup: 'Départ à l’heure, un petit sac par personne.',
      prix: 0,
      prixPublie: prix!,
      distance,
      coord: [from, to].map(({ lat, lng }) => ({ lat, lng })),
      ...more,
    });
  };
  const next = publish(koffi, TOWNS.cotonou, TOWNS.portoNovo, today + DAY + 15 * HOUR, {
    nombrePlace: 1,
    moyenTransport: 'MOTO',
  });
  trips.all.delete(next.id);
  trips.all.set(SAMPLE, Object.assign(next, { id: SAMPLE }));
  trips.book(next.id, passenger(0));
  const weekend = publish(gisele, TOWNS.cotonou, TOWNS.bohicon, today + 3 * DAY + 8 * HOUR);
  trips.book(weekend.id, passenger(1));
  Object.assign(trips.book(weekend.id, koffi.id), { state: 'ACTIF', paid: true });
  const past = publish(koffi, TOWNS.ouidah, TOWNS.cotonou, today - 4 * DAY + 17 * HOUR, {
    nombrePlace: 2,
    modeReservation: 'AUTO',
  });
  trips.book(past.id, passenger(2));
  trips.book(past.id, passenger(3));
  const asked = { quiet: true, seen: true };
  trips.end(past.id, { ...asked, at: today - 4 * DAY + 18 * HOUR });
  opinions.review({
    sender: koffi.id,
    receiver: passenger(2),
    trip: past.id,
    text: 'Passagère ponctuelle.',
    stars: 5,
    at: core.now() - 4 * DAY,
  });
  const shared = publish(gisele, TOWNS.cotonou, TOWNS.ouidah, today - 9 * DAY + 9 * HOUR, { modeReservation: 'AUTO' });
  trips.book(shared.id, koffi.id);
  trips.end(shared.id, { ...asked, at: today - 9 * DAY + 10 * HOUR });
  trips.addAlert(koffi, {
    lieuDepart: placeRecord(TOWNS.cotonou),
    lieuArrivee: placeRecord(TOWNS.parakou),
    dateHeureDepart: localText(today + 5 * DAY + 7 * HOUR),
  });
}
