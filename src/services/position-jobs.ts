// What the background worker does with the position: the platform hears of it every ten minutes while the app is open.
import { markUserAsInternet } from '../data/background';
import { clock } from '../phone/clock';
import { ports } from '../phone/ports';
import { updatePositionIfDue } from './position-report';
import type { Bearing, Uploader } from './position-report';

/** A worker learns the position from the page, which sends it here. */
export const POSITION_PORT = 'position';
/** And asks for it here, since the page may have told it before the worker could hear. */
export const ASK_PORT = 'position?';

async function run(fix: Bearing, type: Uploader): Promise<void> {
  if (await updatePositionIfDue(fix, type)) await markUserAsInternet();
}

/** The first report goes out with the first position; a hidden page tells none, and its last one is repeated. */
export function startPositionJobs(): void {
  let last: Bearing | undefined;
  ports.listen<Bearing>(POSITION_PORT, fix => {
    if (!last) void run(fix, 'workmanger');
    last = fix;
  });
  ports.send(ASK_PORT, undefined);
  clock.every(600_000, () => last && void run(last, 'MyTaskHandler'));
}
