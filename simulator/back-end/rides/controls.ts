// The passenger of a taxi ride.
import { START } from '../places';
import { rideState } from '../state';
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';
import type { RideOptions } from './ride';

interface Which extends ForDriver {
  /** The ride's id; left out, it is the driver's. */
  ride?: number;
}

export function rideControls(world: World, whom: Whom) {
  const { core, files, vehicles, rides, offers, driving, pickups } = world;

  function ride({ ride, driver }: Which): number {
    const id = ride ?? whom.rideOf(whom.driver(driver))?.id;
    if (id === undefined) throw new Error('Ce conducteur n’a pas de course.');
    return id;
  }

  return {
    /** Every ride that the driver has ever taken, the oldest first. */
    all({ driver }: ForDriver = {}) {
      const { id } = whom.driver(driver);
      return [...rides.all.values()].filter(ride => ride.driver === id).map(ride => rideState(world, whom, ride));
    },
    /** Asks the driver for a ride; places are names, and left out they are chosen near the driver. */
    request(given: ForDriver & { from?: string; to?: string; inMinutes?: number } & Omit<RideOptions, 'drivers'> = {}) {
      const { driver, from, to, inMinutes, ...options } = given;
      const asked = whom.driver(driver);
      const start = from ? whom.place(from) : whom.placeAround(asked.position ?? START, 0.2, 2);
      const end = to ? whom.place(to) : whom.placeAround(start, 2, 8);
      const plannedFor = inMinutes === undefined ? undefined : core.now() + inMinutes * 60_000;
      const made = offers.request(whom.freePassenger().id, start, end, {
        ...options,
        drivers: [asked.id],
        ...(plannedFor && { plannedFor }),
      });
      return { ride: made.id };
    },
    /** The driver takes along somebody met in the street; the destination is a name, or chosen near the driver. */
    startPickup({ driver, to }: ForDriver & { to?: string } = {}) {
      const owner = whom.driver(driver);
      const start = owner.position ?? START;
      const end = to ? whom.place(to) : whom.placeAround(start, 2, 8);
      const made = pickups.start(owner, {
        lieuDepart: { latitude: start.lat, longitude: start.lng },
        lieuArrive: { nom: end.nom, latitude: end.lat, longitude: end.lng },
        indicatifTel: '+229',
        tel: '0161000199',
        type: vehicles.drivenBy(owner)?.type ?? 'ZEM',
      });
      return { ride: made.id };
    },
    /** The passenger gives up, before or after the driver has accepted; a street pickup is cancelled by the platform. */
    cancel(which: Which = {}) {
      const id = ride(which);
      if (rides.get(id).status === 'ATTENTE') offers.withdraw(id);
      else driving.cancelByPassenger(id);
    },
    askPause: (which: Which = {}) => driving.requestPause(ride(which)),
    /** The PDF invoices that the app has sent for a ride, in base64. */
    invoices: (which: Which = {}) =>
      rides.get(ride(which)).invoices.map(code => Buffer.from(files.open(code).bytes).toString('base64')),
    /** The platform reminds the driver of a planned ride at once. */
    remind: (which: Which = {}) => offers.remind(ride(which)),
  };
}
