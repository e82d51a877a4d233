// The driver's ride in progress. The app asks for it at once, so that the reply is there before the screen that shows it.
import { repository } from '../data/repository';
import { clock } from '../phone/clock';
import type { DemandeCourse } from '../records/ride';
import { session } from './session';

type Reply = Awaited<ReturnType<typeof repository.getCurrentCourse>>;
interface Ahead {
  driver: number | undefined;
  until: number;
  reply: Promise<Reply>;
  /** Once it has come. */
  known?: { ride: Reply };
}
let ahead: Ahead | undefined;

const read = () => repository.getCurrentCourse({ conducteur: session.user?.id ?? 0 });

/** It counts once, and not when the driver was kept elsewhere meanwhile. */
function takeAhead(): Ahead | undefined {
  const taken = ahead;
  ahead = undefined;
  return taken && taken.driver === session.user?.id && clock.now() < taken.until ? taken : undefined;
}

export const currentRide = {
  askAhead(): void {
    const asked: Ahead = { driver: session.user?.id, until: clock.now() + 5000, reply: read() };
    asked.reply.then(
      ride => (asked.known = { ride }),
      // Whoever reads it hears of a failure.
      () => undefined,
    );
    ahead = asked;
  },
  /** The reply at once, where it has come already. */
  known: (): Ahead['known'] => (ahead?.known ? takeAhead()?.known : undefined),
  read: (): Promise<Reply> => takeAhead()?.reply ?? read(),

  /** What the platform has said last, for a start that does not reach it. */
  keep: (ride: Reply): Promise<void> => repository.saveCurrentRide(ride),
  kept: (): Promise<Reply> => repository.fetchCurrentRide(),
  /**
   * A ride has changed: it is kept while it goes on with this driver. One planned for later becomes current only when the
   * platform says so.
   */
  async follow(ride: DemandeCourse): Promise<void> {
    const kept = await repository.fetchCurrentRide();
    const isCurrent = kept?.id === ride.id;
    const driver = ride.conducteur?.id;
    // Without one it may just have been accepted, or has gone back to the platform.
    const isOurs = driver === undefined ? !(isCurrent && kept?.conducteur) : driver === session.user?.id;
    if (!isOurs || ride.statut === 'TERMINEE' || ride.statut === 'ANNULEE') {
      if (isCurrent) await repository.saveCurrentRide(undefined);
    } else if (isCurrent || !ride.planifier) await repository.saveCurrentRide(ride);
  },
};
