// Keeps the app's files on the phone, and starts it anew when a new release has removed them from under it.
import { repository } from '../data/repository';
import { clock } from '../phone/clock';
import { update } from '../phone/update';
import { session } from '../services/session';

/** Also when nobody can tell: a ride must not be left for a file that can wait. */
async function isFree(): Promise<boolean> {
  if (!session.user) return true;
  const ride = await repository.getCurrentCourse({ conducteur: session.user.id ?? 0 });
  return ride?.id === undefined;
}

export function followReleases(): void {
  // A screen that cannot open sees to itself, in the middle of a ride too.
  addEventListener('vite:preloadError', () => {
    update.renew(isFree).catch(error => console.warn(`A file of the app is missing. ${String(error)}`));
  });
  // What the first screens load comes before.
  clock.after(10_000, () => {
    update.keep().catch(error => console.warn(`The app does not start without a network. ${String(error)}`));
  });
}
