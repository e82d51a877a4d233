// The passengers of carpool trips, who book seats and pay for them, and trips that come to their end.
import { HOUR } from '../core';
import { PLACES, TOWNS } from '../places';
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';
import { localText, placeRecord } from './world';

export function tripControls({ core, trips, accounts }: World, whom: Whom) {
  const coming = (driver?: number) =>
    trips.coming(whom.driver(driver)).map(({ id, written, bookings }) => ({
      id,
      from: (written.lieuDepart as { nom: string }).nom,
      to: (written.lieuArrivee as { nom: string }).nom,
      at: String(written.dateHeureDepart),
      bookings: bookings.map(({ id, passenger, seats, state, paid }) => {
        return { id, passenger: whom.nameOf(accounts.get(passenger)), seats, state, paid };
      }),
    }));
  return {
    /** The next one first. */
    coming: ({ driver }: ForDriver = {}) => coming(driver),
    /** Somebody who is not on the trip yet asks for seats: on the next one, unless another is named. */
    book({ driver, trip = coming(driver)[0]?.id, seats = 1 }: ForDriver & { trip?: number; seats?: number } = {}) {
      if (trip === undefined) throw new Error('Ce conducteur n’a pas de trajet à venir.');
      const { bookings } = trips.get(trip);
      const isFree = (id: number) => bookings.every(({ passenger }) => passenger !== id);
      const passenger = [...accounts.all.values()].find(({ id, role }) => role === 'passenger' && isFree(id));
      if (!passenger) throw new Error('Tout le monde est déjà à bord.');
      return { booking: trips.book(trip, passenger.id, seats).id };
    },
    pay: ({ booking }: { booking: number }) => trips.pay(booking),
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
