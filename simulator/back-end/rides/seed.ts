// A year of rides for the demo driver, with the money of the last weeks.
import type { Cast } from '../accounts/seed';
import { DAY, HOUR, MINUTE, startOfDay } from '../core';
import { PLACES, kmByRoad } from '../places';
import type { Ride } from './ride';
import type { World } from '../world';

/**
 * The loop below counts from this number down to 0, which is today.
 */
export const DAYS_OF_HISTORY = 395;
/** The wallet shows this many days. */
const DAYS_OF_MONEY = 21;

/**
 * The order matters: the opening top-up comes before the rides, and the days run from oldest to
 * newest, because each evening's booking depends on the balance reached so far.
 */
export function seedRides(world: World, { koffi: driver, passengers }: Cast) {
  const { random } = world.core;
  const now = world.core.now();
  const vehicle = world.vehicles.drivenBy(driver)!;
  // Worked out once for each place: the other places less than 9 km away by road, from which the
  // destinations are drawn.
  const around = new Map(PLACES.map(from => [from, PLACES.filter(to => to !== from && kmByRoad(to, from) < 9)]));

  /** One finished ride, or now and then one that came to nothing. */
  function pastRide(at: number): Ride {
    const from = random.pick(PLACES);
    const to = random.pick(around.get(from)!);
    const street = random.chance(0.12);
    // The chance applies to rides that are not street pickups, so a pickup is never hourly.
    const hourly = !street && random.chance(0.02);
    const km = kmByRoad(from, to);
    const waiting = at + random.between(2, 7) * MINUTE;
    // A pickup starts the moment it is created; other rides start 20 to 300 seconds after the
    // driver's arrival.
    const start = street ? at : waiting + random.between(20, 300) * 1000;
    // A ride of 5 km takes 13 minutes plus 1 to 6 more, while an hourly one lasts 50 to 170
    // minutes whatever its distance.
    const end = start + (hourly ? random.between(50, 170) * MINUTE : (km * 2.6 + random.between(1, 6)) * MINUTE);
    const pauses = !hourly && random.chance(0.05) ? [{ start: start + 2 * MINUTE, end: start + 5 * MINUTE }] : [];
    // Leaving out the passenger is what marks a street pickup; it carries a phone number and a
    // trace instead.
    const given: Partial<Ride> = street
      ? {
          dialling: '+229',
          phone: random.pick(passengers).phone,
          trace: [from, to].map(({ lat, lng }) => ({ lat, lng, head: 0 })),
        }
      : {
          passenger: random.pick(passengers).id,
          approachKm: random.between(20, 240) / 100,
          waitingSince: waiting,
          cash: random.chance(0.8),
          reduction: random.chance(0.06) ? 100 : 0,
          ...(random.chance(0.45) && { stars: random.between(3, 5) }),
        };
    const base = {
      type: vehicle.type,
      driver: driver.id,
      vehicle: vehicle.id,
      from,
      to,
      createdAt: at,
      hourly,
    };
    // A cancelled ride gets neither a start nor an end, which the loop over the day has to allow
    // for.
    if (!street && random.chance(0.05)) {
      const cancelledBy = random.pick(['driver', 'passenger'] as const);
      return world.rides.add({
        ...base,
        ...given,
        status: 'ANNULEE',
        cancelledBy,
        cancelledAt: waiting,
      });
    }
    return world.rides.add({
      ...base,
      ...given,
      status: 'TERMINEE',
      startedAt: start,
      endedAt: Math.round(end),
      pauses,
    });
  }

  const book = { way: 'MOBILE MONEY', title: 'Recharge' };
  // Dated 21 days back, before the first ride that is settled, so that the wallet has money when
  // deductions for cash rides begin.
  world.wallet.book(driver, { ...book, amount: 6_000, incoming: true, at: now - DAYS_OF_MONEY * DAY });
  for (let day = DAYS_OF_HISTORY; day >= 0; day--) {
    // Work begins at half past six, plus up to 40 minutes.
    const morning = startOfDay(now - day * DAY) + 6.5 * HOUR;
    const sunday = new Date(morning).getDay() === 0;
    // Seven Sundays in ten are free, and about one other day in seventeen.
    if (sunday ? random.chance(0.7) : random.chance(0.06)) continue;
    let at = morning + random.between(0, 40) * MINUTE;
    for (let count = random.between(6, 15); count > 0; count--) {
      // The last hours are those of the rides below.
      if (at + 3 * HOUR > now) break;
      const ride = pastRide(at);
      // Older rides are history only: they are listed but never reach the wallet.
      if (ride.status === 'TERMINEE' && day < DAYS_OF_MONEY) world.driving.settle(ride);
      // Without an end time, as after a cancellation, ten minutes are assumed before the gap to
      // the next ride.
      at = (ride.endedAt ?? at + 10 * MINUTE) + random.between(8, 75) * MINUTE;
    }
    const balance = world.wallet.balance(driver);
    // The next planned start may already lie in the future, and a booking must not.
    const evening = Math.min(at, now);
    // A balance of 15,000 falls to 7,000 by a withdrawal, and one of 1,500 rises to 6,500 by a
    // top-up. Today can bring a top-up but no withdrawal.
    if (day > 0 && day < DAYS_OF_MONEY && balance > 14_000) {
      world.wallet.book(driver, {
        way: 'MOBILE MONEY',
        title: 'Retrait',
        transfer: true,
        amount: 8_000,
        incoming: false,
        at: evening,
      });
    } else if (day < DAYS_OF_MONEY && balance < 2_000) {
      world.wallet.book(driver, { ...book, amount: 5_000, incoming: true, at: evening });
    }
  }

  // One ride of each kind in the last hour, under numbers that everybody can open; right after midnight a short hour.
  const hour = Math.min(HOUR, now - startOfDay(now));
  // At half past midnight the hour shrinks to 30 minutes, so ago(59) is 29.5 minutes back and
  // still today. All times shrink alike, which keeps their order.
  const ago = (minutes: number) => Math.round(now - (hour * minutes) / 60);
  const done = { status: 'TERMINEE', type: vehicle.type, driver: driver.id, vehicle: vehicle.id } as const;
  for (const ride of [
    {
      id: 101,
      passenger: passengers[0]!.id,
      from: PLACES[0]!,
      to: PLACES[4]!,
      createdAt: ago(59),
      waitingSince: ago(56),
      startedAt: ago(54),
      pauses: [{ start: ago(50), end: ago(48) }],
      endedAt: ago(42),
      approachKm: 1.8,
      tolls: 500,
      reduction: 100,
      cash: false,
    },
    {
      id: 102,
      hourly: true,
      passenger: passengers[1]!.id,
      from: PLACES[1]!,
      to: PLACES[2]!,
      createdAt: ago(40),
      waitingSince: ago(38),
      startedAt: ago(37),
      endedAt: ago(21),
    },
    {
      id: 103,
      dialling: '+229',
      phone: passengers[2]!.phone,
      from: PLACES[2]!,
      to: PLACES[0]!,
      createdAt: ago(18),
      startedAt: ago(18),
      endedAt: ago(6),
      trace: [PLACES[2]!, PLACES[0]!].map(({ lat, lng }) => ({ lat, lng, head: 0 })),
    },
  ]) {
    // The values of the ride come last, so they win over the shared ones. Each of these rides is
    // settled, as all lie within the days that the wallet shows.
    world.driving.settle(world.rides.add({ ...done, ...ride }));
  }

  // Tomorrow's first passenger is known already.
  world.rides.add({
    status: 'ACCEPTEE',
    type: vehicle.type,
    passenger: passengers[3]!.id,
    driver: driver.id,
    vehicle: vehicle.id,
    from: PLACES[12]!,
    to: PLACES[3]!,
    plannedFor: startOfDay(now + DAY) + 7.5 * HOUR,
    createdAt: now - 2 * HOUR,
  });
}
