// A life of its own: while a driver is online, passengers appear, write, wait, ask for a stop and change their minds.
import type { Account } from './back-end/accounts/world';
import { START } from './back-end/places';
import type { Ride } from './back-end/rides/ride';
import type { Whom } from './back-end/whom';
import type { World } from './back-end/world';

const GREETINGS = [
  'Bonjour, je suis devant la pharmacie.',
  'Je vous attends à côté du vendeur de pain.',
  'Bonjour chef, je porte une chemise bleue.',
  'J’arrive dans une minute, merci de patienter.',
];

export type Life = ReturnType<typeof createLife>;

export function createLife(world: World, whom: Whom, atStart: boolean) {
  let on = atStart;
  /** When each free driver is asked next. */
  let next = new Map<number, number>();
  /** What the passenger of a ride will do, each once. */
  let plans = new Map<number, { at: number; act: () => void }[]>();
  const { random } = world.core;

  function ask(driver: Account) {
    const from = whom.placeAround(driver.position ?? START, 0.2, 2);
    const to = whom.placeAround(from, 2, 8);
    world.offers.request(whom.freePassenger().id, from, to, {
      drivers: [driver.id],
      cash: random.chance(0.6),
      hourly: random.chance(0.1),
    });
  }

  /** Decides at the accept what this passenger is like. */
  function plan(ride: Ride, driver: Account) {
    const now = world.core.now();
    const passenger = world.accounts.all.get(ride.passenger ?? 0);
    const plan: { at: number; act: () => void }[] = [];
    if (!passenger) return plan;
    if (random.chance(0.5)) {
      const text = random.pick(GREETINGS);
      plan.push({ at: now + 4000, act: () => world.conversation.write(driver, passenger, text) });
    }
    // The first one sees it through, for whoever tries all this for the first time.
    if (plans.size > 0 && random.chance(0.1)) {
      plan.push({
        at: now + random.between(15, 60) * 1000,
        act: () => ride.status === 'ACCEPTEE' && !ride.waitingSince && world.driving.cancelByPassenger(ride.id),
      });
    }
    return plan;
  }

  function liveOn(driver: Account) {
    const now = world.core.now();
    const ride = world.rides.current(driver.id);
    if (ride) {
      // Time to look at what the ride has brought.
      next.set(driver.id, now + 45_000);
      if (!plans.has(ride.id)) plans.set(ride.id, plan(ride, driver));
      const steps = plans.get(ride.id)!;
      plans.set(
        ride.id,
        steps.filter(({ at }) => at > now),
      );
      for (const step of steps) if (step.at <= now) step.act();
      return;
    }
    if (whom.isAsked(driver)) return;
    // A driver who has just gone online gets a moment to breathe.
    if (!next.has(driver.id)) next.set(driver.id, now + random.between(6, 15) * 1000);
    if (now < next.get(driver.id)!) return;
    next.delete(driver.id);
    ask(driver);
  }

  const timer = setInterval(() => {
    world.offers.tick();
    if (!on) return;
    const driver = whom.driver();
    if (driver.online) liveOn(driver);
    else next.delete(driver.id);
  }, 1000);

  return {
    isOn: () => on,
    set(now = atStart) {
      on = now;
    },
    reset() {
      on = atStart;
      next = new Map();
      plans = new Map();
    },
    close: () => clearInterval(timer),
  };
}
