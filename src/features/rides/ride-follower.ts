// The ride that a screen shows, kept in step with the platform.
import { reaction, when } from 'mobx';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { signInAgain } from '../../flow/errors';
import { RecordFollower } from '../../flow/follow-record';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import type { Place } from '../../lib/distance';
import type { DemandeCourse } from '../../records/ride';
import { currentRide } from '../../services/current-ride';
import { endedRides } from '../../services/ended-rides';
import { isOurs, isTheirs } from '../../services/errands/rides';

/** Up to when its clocks ran; a ride taken over from another driver may still carry the date on which that one cancelled. */
export const cancelledAt = ({ statut, dateAnnulation }: DemandeCourse): string | undefined =>
  statut === 'ANNULEE' ? dateAnnulation : undefined;

export const endsOf = ({ departLat, departLng, arriveeLat, arriveeLng }: DemandeCourse): [Place, Place] => [
  { latitude: departLat, longitude: departLng },
  { latitude: arriveeLat, longitude: arriveeLng },
];

export type RideFollower = RecordFollower<DemandeCourse>;

/** Once another driver has it, or the platform looks for one, it is cancelled for this one. It may only just be accepted. */
function forItsDriver(ride: DemandeCourse, before = ride): DemandeCourse {
  const isWaiting = ride.statut === 'ATTENTE' && before.conducteur !== undefined && !isOurs(ride);
  const isLost = isWaiting || ride.statut === 'EXPIREE' || isTheirs(ride);
  return isLost ? { ...ride, statut: 'ANNULEE' } : ride;
}

/**
 * Until the passenger is on board they may cancel, and whose session has ended would never hear of it. Whoever asks all day may
 * meet a limit (403): that says nothing of the session. Any other refusal may be a slip on the way: a second question tells.
 */
async function seeToSession(page: Page, { statut }: DemandeCourse, error: unknown): Promise<void> {
  const isRefused = error instanceof HttpFailure && error.asksForSignIn && error.status !== 403;
  if (!isRefused || (statut !== 'ATTENTE' && statut !== 'ACCEPTEE')) return;
  await repository.fetchPrefs(refused => {
    // A call, perhaps with this passenger, is not cut off: it goes by itself, as an offer does.
    const isUnderCall = page.resting && !nav.isLeft(page);
    if (page.open && !isUnderCall) signInAgain(refused);
  });
}

export function createRideFollower(page: Page, ride: DemandeCourse): RideFollower {
  const read = async (): Promise<DemandeCourse> => {
    try {
      return forItsDriver(await repository.getDemandeCourse({ courseId: ride.id ?? 0 }), follower.record);
    } catch (error) {
      await seeToSession(page, follower.record, error);
      throw error;
    }
  };
  const follower: RideFollower = new RecordFollower(page, forItsDriver(ride), read);
  return follower;
}

/** The driver sees the price now, or once the offer or the call above it has gone. */
export const markSeen = (page: Page, { id }: DemandeCourse): void =>
  void when(
    () => !page.resting,
    () => void endedRides.markSeen(id),
    { signal: page.signal },
  );

/** What changes the buttons, where the driver goes, or who that is: the phone keeps the ride as it was then. */
const stepOf = ({ statut, debutAttente, pauseRequested, lieuArrive, conducteur }: DemandeCourse) =>
  [statut, debutAttente?.ms, pauseRequested, lieuArrive, conducteur?.id].join();

/** A start without a network shows the ride as it was last seen here. */
export function rememberRide(page: Page, { record }: RideFollower): void {
  const keep = () => currentRide.follow({ ...record });
  reaction(() => stepOf(record), keep, { fireImmediately: true, signal: page.signal });
}
