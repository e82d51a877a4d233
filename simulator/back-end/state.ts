// What the control page and the journeys read of a driver and his ride.
import type { Account, PhotoKind } from './accounts/world';
import type { Ride } from './rides/ride';
import type { Whom } from './whom';
import type { World } from './world';

const PHOTOS: readonly PhotoKind[] = ['profil', 'cni', 'permis', 'automoto', 'assurance'];

export const rideState = (world: World, whom: Whom, ride: Ride) => {
  const { paid, driver } = world.rides.bill(ride);
  return {
    id: ride.id,
    status: ride.status,
    passenger: ride.passenger === undefined ? undefined : whom.nameOf(world.accounts.get(ride.passenger)),
    from: ride.from,
    to: ride.to,
    km: ride.km,
    cash: ride.cash,
    hourly: ride.hourly,
    plannedFor: ride.plannedFor,
    setOff: ride.setOff,
    arrived: ride.waitingSince !== undefined,
    pauseRequested: ride.pauseRequested,
    pauses: ride.pauses.length,
    paid,
    earned: driver,
    cancelledBy: ride.cancelledBy,
    invoices: ride.invoices.length,
  };
};

export function readState(world: World, whom: Whom, driver: Account) {
  const ride = whom.rideOf(driver);
  return {
    signedIn: whom.signedIn() !== undefined,
    driver: {
      id: driver.id,
      name: whom.nameOf(driver),
      online: driver.online,
      position: driver.position,
      eligible: driver.eligible,
      subscribed: driver.subscribed,
      balance: world.wallet.balance(driver),
      minimum: world.wallet.minimum(driver),
      points: world.rewards.points(driver),
      photos: PHOTOS.map(kind => ({ kind, ...driver.photos[kind] })),
    },
    ride: ride && rideState(world, whom, ride),
  };
}
