// Rides that the driver has ended: the phone keeps each in mind until its price was seen and the platform has its invoice,
// also when the app closes or the driver signs out meanwhile.
import { repository } from '../data/repository';
import type { EndedRide } from '../data/store/keys';
import type { DemandeCourse } from '../records/ride';
import { session } from './session';

const isOpen = ({ isShown, isBilled }: EndedRide) => !isShown || !isBilled;
const isOwn = ({ driver = session.user?.id }: EndedRide) => driver === session.user?.id;

async function change(id: number | undefined, news: Partial<EndedRide>): Promise<void> {
  const next = (rides: EndedRide[]) => rides.map(ride => (ride.id === id ? { ...ride, ...news } : ride)).filter(isOpen);
  await repository.changeEndedRides(rides => (rides.some(ride => ride.id === id) ? next(rides) : undefined));
}

/** Tells whether the matter is closed. What makes invoices is fetched only now, and may not come on the road. */
async function sendInvoice(ride: DemandeCourse): Promise<boolean> {
  const jobs = await import('./invoices/jobs').catch(() => undefined);
  return (await (ride.passager ? jobs?.sendRideInvoice(ride) : jobs?.sendPickupInvoice(ride))) ?? false;
}

/** Those whose invoice is on its way from here. */
const sending = new Set<number | undefined>();

/** How often the invoice of each was found missing. */
const missing = new Map<number | undefined, number>();
/** Each try costs the driver's data: while the platform cannot take it, they become rarer, by powers of two. */
function isTryDue(id: number): boolean {
  const times = (missing.get(id) ?? 0) + 1;
  missing.set(id, times);
  return Number.isInteger(Math.log2(times));
}

export const endedRides = {
  /** Before the platform hears that it is over: the phone may close the app at once. A ride ends also where nothing is kept. */
  async remember(id: number): Promise<void> {
    try {
      await repository.changeEndedRides(rides => [
        ...rides.filter(ride => ride.id !== id),
        { id, driver: session.user?.id },
      ]);
    } catch (error) {
      console.warn(`The end of a ride would not outlive the page. ${String(error)}`);
    }
  },
  markSeen: (id: number | undefined): Promise<void> => change(id, { isShown: true }),

  /** Nobody waits for the invoice. */
  async bill(ride: DemandeCourse): Promise<void> {
    const { id } = ride;
    if (sending.has(id)) return;
    sending.add(id);
    if (await sendInvoice(ride)) {
      missing.delete(id);
      await change(id, { isBilled: true });
    }
    sending.delete(id);
  },

  /** Sends the invoices that are still due, and gives a ride whose price was never seen. */
  async findUnseen(): Promise<DemandeCourse | undefined> {
    const { signal } = session;
    let unseen: DemandeCourse | undefined;
    const rides = (await repository.getEndedRides()).filter(isOwn);
    // They may arrive while their rides are looked at, and nobody is to get a second one.
    const underWay = new Set(sending);
    for (const { id, isShown, isBilled } of rides) {
      const isDue = !isBilled && !underWay.has(id) && isTryDue(id);
      if (isShown && !isDue) continue;
      try {
        const ride = await repository.getDemandeCourse({ courseId: id });
        // Its invoice would go out in the name of whoever has signed in meanwhile.
        if (signal.aborted) return undefined;
        // The platform has never heard of the end, or the passenger was faster.
        if (ride.statut !== 'TERMINEE') await change(id, { isShown: true, isBilled: true });
        else {
          if (!isShown) unseen = ride;
          if (isDue) void this.bill(ride);
        }
      } catch (error) {
        console.warn(`The end of a ride is still to be shown. ${String(error)}`);
      }
    }
    return unseen;
  },
};

// Earlier releases kept them without their driver: they would be those of whoever signs in next.
session.whenEnding(() =>
  repository.changeEndedRides(rides => rides.map(ride => ({ driver: session.user?.id, ...ride }))),
);
