// Whom the controls are about: the driver at work, the passengers, and the places they ride between.
import type { Account } from './accounts/world';
import { PLACES, kmStraight } from './places';
import type { Place } from './places';
import type { Ride } from './rides/ride';
import { DEMO_ACCOUNTS } from './accounts/demo';
import { findPlaces } from '../maps/addresses';
import type { World } from './world';

export type Whom = ReturnType<typeof createWhom>;
/** Begins what a control is given: the driver's id; left out, it is whoever uses the app. */
export interface ForDriver {
  driver?: number;
}

export function createWhom(world: World, lastToken: () => string) {
  const nameOf = (account: Account) => `${account.identity.firstname} ${account.identity.lastname}`;

  /** The one named by id, else whoever uses the app at the moment, else the demo driver. */
  const driver = (id?: number): Account =>
    id === undefined
      ? (signedIn() ?? world.accounts.findByPhone('+229', DEMO_ACCOUNTS[0].phone)!)
      : world.accounts.get(id);
  function signedIn(): Account | undefined {
    try {
      return world.sessions.owner(lastToken());
    } catch {
      return undefined;
    }
  }

  const rides = () => [...world.rides.all.values()];
  /** The ride that the driver has, else the last one that he had or was asked for. */
  const rideOf = ({ id }: Account): Ride | undefined =>
    world.rides.current(id) ??
    rides().findLast(
      ride => ride.passenger !== undefined && (ride.driver === id || ride.offers.some(({ driver }) => driver === id)),
    );
  /** Does an offer wait for his answer? */
  const isAsked = ({ id }: Account) =>
    rides().some(ride => ride.offers.some(offer => offer.driver === id && offer.answer === 'open'));

  const isRiding = ({ id }: Account) =>
    rides().some(ride => ride.passenger === id && !['TERMINEE', 'ANNULEE', 'EXPIREE'].includes(ride.status));
  const passengers = () => [...world.accounts.all.values()].filter(account => account.role === 'passenger');
  function freePassenger(): Account {
    const free = passengers().filter(account => !isRiding(account));
    return world.core.random.pick(free.length ? free : passengers());
  }

  /** The other party: the passenger of the driver's last ride, else always the same one. Who only asks changes nothing. */
  const other = ({ id }: Account): Account => {
    const ride = world.rides.current(id) ?? rides().findLast(ride => ride.driver === id && ride.passenger);
    return world.accounts.all.get(ride?.passenger ?? 0) ?? passengers()[0]!;
  };

  const place = (name: string): Place => {
    const known = PLACES.find(place => place.nom === name);
    if (known) return known;
    const [found] = findPlaces(name, 1);
    if (!found) throw new Error(`Lieu introuvable / No such place: ${name}`);
    return { nom: `${found.name}, ${found.town}`, lat: found.lat, lng: found.lng };
  };
  /** A known place whose distance from here lies between two limits, in kilometres. */
  function placeAround(here: { lat: number; lng: number }, from: number, to: number): Place {
    const near = PLACES.filter(place => kmStraight(here, place) >= from && kmStraight(here, place) <= to);
    return near.length
      ? world.core.random.pick(near)
      : PLACES.toSorted((a, b) => kmStraight(here, a) - kmStraight(here, b))[1]!;
  }

  return { nameOf, driver, signedIn, rideOf, isAsked, freePassenger, other, place, placeAround };
}
