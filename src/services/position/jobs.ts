// What the background worker does with the position: the platform hears of it every ten minutes while the app is open.
import { markUserAsInternet } from '../../data/background';
import { clock } from '../../phone/clock';
import { ports } from '../../phone/ports';
import { updatePositionIfDue } from './report';
import type { Bearing, Uploader } from './report';

/** A worker learns the position from the page, which sends it here, and nothing in its place when it does not know it any more. */
export const POSITION_PORT = 'position';
/** And asks for it here, since the page may have told it before the worker could hear. */
export const ASK_PORT = 'position?';

async function run(fix: Bearing, type: Uploader): Promise<void> {
  if (await updatePositionIfDue(fix, type)) await markUserAsInternet();
}

/** A report that falls due while nobody knows the position goes out with the next one, as the first does. */
export function startPositionJobs(): void {
  let here: Bearing | undefined;
  let due: Uploader | undefined = 'workmanger';
  const report = () => {
    if (!here || !due) return;
    void run(here, due);
    due = undefined;
  };
  ports.listen<Bearing | undefined>(POSITION_PORT, fix => {
    here = fix;
    report();
  });
  ports.send(ASK_PORT, undefined);
  clock.every(600_000, () => {
    due = 'MyTaskHandler';
    report();
  });
}
