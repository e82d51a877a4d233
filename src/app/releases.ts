// Keeps the app's files on the phone, and starts it anew when a new release has removed them from under it.
import { nav } from '../flow/navigator';
import { clock } from '../phone/clock';
import { update } from '../phone/update';

/** The driver is at the first screen, with nothing over it that would be lost. */
const isIdle = () => nav.pages.length === 1 && nav.top?.layers.length === 0;

export function followReleases(): void {
  addEventListener('vite:preloadError', () => void update.restartIfNewer(isIdle));
  // What the first screens load comes before.
  clock.after(10_000, () => {
    update.keepFiles().catch(error => console.warn(`The app does not start without a network. ${String(error)}`));
  });
}
