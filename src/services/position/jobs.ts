// What the background worker does with the position: the platform hears of it every ten minutes while the app is open.
import { markUserAsInternet } from '../../data/background';
import { clock } from '../../phone/clock';
import { ports } from '../../phone/ports';
import { PACE, updatePositionIfDue } from './report';
import type { Bearing, Uploader } from './report';

/** A worker learns the position from the page, which sends it here, and nothing in its place when it does not know it any more. */
export const POSITION_PORT = 'position';
/** And asks for it here, since the page may have told it before the worker could hear. */
export const ASK_PORT = 'position?';

async function run(fix: Bearing, type: Uploader, missed: () => void): Promise<void> {
  if (await updatePositionIfDue(fix, type, missed)) await markUserAsInternet();
}

/**
 * A report that falls due while nobody knows the position goes out with the next one, as the first does. One that is lost, or
 * comes too soon after another, goes out again later, from where the driver is by then.
 */
export function startPositionJobs(): void {
  let here: Bearing | undefined;
  let due: Uploader | undefined = 'workmanger';
  let stopWaiting = () => {};
  const report = () => {
    if (!here || !due) return;
    const type = due;
    due = undefined;
    stopWaiting();
    void run(here, type, () => (stopWaiting = clock.after(PACE, () => fallDue(type))));
  };
  const fallDue = (type: Uploader) => {
    due = type;
    report();
  };
  ports.listen<Bearing | undefined>(POSITION_PORT, fix => {
    here = fix;
    report();
  });
  ports.send(ASK_PORT, undefined);
  clock.every(600_000, () => fallDue('MyTaskHandler'));
}
