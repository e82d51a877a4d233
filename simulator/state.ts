// What the control page shows of the simulated platform.
import type { World } from './back-end/back-end';
import type { Account, PhotoKind } from './back-end/accounts/world';
import type { Ride } from './back-end/rides/world';
import type { Conversation } from './back-end/messages/conversation';
import type { People } from './back-end/whom';

const PHOTOS: readonly PhotoKind[] = ['profil', 'cni', 'permis', 'automoto', 'assurance'];

export type State = ReturnType<typeof readState>;

export const rideState = (world: World, people: People, ride: Ride) => {
  const { paid, driver } = world.bill(ride);
  return {
    id: ride.id,
    status: ride.status,
    passenger: ride.passenger === undefined ? undefined : people.nameOf(world.account(ride.passenger)),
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

export function readState(world: World, people: People, conversation: Conversation, driver: Account) {
  const ride = people.rideOf(driver);
  const other = people.other(driver);
  return {
    driver: {
      id: driver.id,
      name: people.nameOf(driver),
      online: driver.online,
      position: driver.position,
      eligible: driver.eligible,
      subscribed: driver.subscribed,
      balance: world.balance(driver),
      minimum: world.minimum(driver),
      photos: PHOTOS.map(kind => ({ kind, state: driver.photos[kind].state })),
    },
    ride: ride && rideState(world, people, ride),
    other: people.nameOf(other),
    messages: conversation.messages(driver, other),
    call: conversation.call(driver),
  };
}
