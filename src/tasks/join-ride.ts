// The platform has the driver's answer to a ride offer, from whichever screen: they join the ride that they have accepted.
import { websocketProvider } from '../holders/WebsocketProvider';
import { session } from '../services/session';

export function joinRide(_: unknown, { courseId, accepted }: { courseId: number; accepted: boolean }): void {
  if (accepted) websocketProvider.joinCourse(session.user, courseId);
}
