// The platform has the driver's answer to a ride offer, from whichever screen: an accepted ride is followed from then on.
import { websocketProvider } from '../holders/WebsocketProvider';
import { currentRide } from '../services/current-ride';
import { session } from '../services/session';

export function joinRide(_: unknown, { courseId, accepted }: { courseId: number; accepted: boolean }): void {
  if (!accepted) return;
  websocketProvider.joinCourse(session.user, courseId);
  void currentRide.ask();
}
