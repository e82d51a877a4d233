// Carpool trips that come to their end.
import { HOUR } from '../core';
import { PLACES, TOWNS } from '../places';
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';
import { localText, placeRecord } from './world';

export function tripControls({ core, trips, accounts }: World, whom: Whom) {
  return {
    /** The driver arrives with two passengers, or as a passenger of somebody else. */
    arrive({ driver, asPassenger = false }: ForDriver & { asPassenger?: boolean } = {}) {
      const member = whom.driver(driver);
      const others = [...accounts.all.values()].filter(({ id }) => id !== member.id);
      const passengers = others.filter(({ role }) => role === 'passenger').slice(0, 2);
      const colleague = others.find(({ role, photos }) => role === 'driver' && photos.profil.state === 'valide')!;
      const { id } = trips.publish(asPassenger ? colleague : member, {
        lieuDepart: placeRecord(PLACES[0]!),
        lieuArrivee: placeRecord(TOWNS.portoNovo),
        dateHeureDepart: localText(core.now() - HOUR),
        dateHeureArrive: localText(core.now()),
        modeReservation: 'AUTO',
        nombrePlace: 2,
        prixPublie: 800,
      });
      for (const passenger of asPassenger ? [member] : passengers) trips.book(id, passenger.id);
      trips.end(id);
      return { trip: id };
    },
  };
}
