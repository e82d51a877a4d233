// The clients of vehicles for rent.
import type { Vehicle } from '../accounts/vehicles';
import { DAY } from '../core';
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';

export function rentalControls({ core, rentals, vehicles, accounts }: World, whom: Whom) {
  /** The newest rental of the driver's vehicles, unless it is named. */
  function rental({ driver, rental }: ForDriver & { rental?: number }): number {
    const own = vehicles.of(whom.driver(driver)).map(({ id }) => id);
    const found = rental ?? rentals.all.findLast(({ vehicle }) => own.includes(vehicle))?.id;
    if (found === undefined) throw new Error('Ce conducteur n’a pas de location.');
    return found;
  }
  function waiting(driver: number | undefined, waits: (vehicle: Vehicle) => unknown): Vehicle {
    const found = vehicles.of(whom.driver(driver)).findLast(waits);
    if (!found) throw new Error('Aucun véhicule de ce conducteur n’attend cela.');
    return found;
  }
  return {
    /** The platform's reviewer accepts a vehicle, whether the driver takes rides with it or not. */
    verify({ driver }: ForDriver = {}) {
      waiting(driver, ({ verified }) => !verified).verified = true;
    },
    /** The platform shows an offer to clients. */
    publish: ({ driver }: ForDriver = {}) =>
      rentals.publish(waiting(driver, ({ offer }) => offer && !offer.published).id),
    /** A client asks for the driver's vehicle, from tomorrow on. */
    request({ driver, days = 2, outOfTown = false }: ForDriver & { days?: number; outOfTown?: boolean } = {}) {
      const owner = whom.driver(driver);
      const vehicle = vehicles.of(owner).find(({ offer }) => offer);
      if (!vehicle) throw new Error('Ce conducteur ne loue aucun véhicule : connectez-vous comme Gisèle.');
      const from = core.now() + DAY;
      const to = from + days * DAY;
      const where = outOfTown ? { outOfTown, town: 'Parakou' } : {};
      return { rental: rentals.request(vehicle.id, whom.other(owner).id, { from, to, ...where }).id };
    },
    /** The client pays what the owner has accepted. */
    pay: (which: ForDriver & { rental?: number } = {}) => rentals.pay(rental(which)),
    end: (which: ForDriver & { rental?: number } = {}) => rentals.end(rental(which)),
    /** The driver brings back what they have rented, from an agency or from another member. */
    bringBack({ driver, agency = false }: ForDriver & { agency?: boolean } = {}) {
      const client = whom.driver(driver);
      const isLender = (owner: number) => owner !== client.id && (accounts.get(owner).role === 'agency') === agency;
      const vehicle = [...vehicles.all.values()].find(({ offer, owner }) => offer && isLender(owner));
      if (!vehicle) throw new Error('Personne d’autre ne loue de véhicule.');
      const days = { from: core.now() - DAY, to: core.now() };
      const rental = rentals.request(vehicle.id, client.id, { ...days, quiet: true, isSettled: true });
      rentals.end(rental.id);
      return { rental: rental.id };
    },
    state(which: ForDriver & { rental?: number } = {}) {
      const id = rental(which);
      const { state, daily, paid } = rentals.all.find(one => one.id === id)!;
      return { state, daily, paid };
    },
  };
}
