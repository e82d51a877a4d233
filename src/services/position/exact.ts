// Where the driver stands, as exactly as the phone can tell soon: the price of a street pickup depends on it, and others are
// told of it.
import { clock } from '../../phone/clock';
import { position } from '../../phone/position';
import type { Fix } from '../../phone/position';

const EXACT = 50;

/** A phone that comes back from another app may first guess by its network, kilometres away: it gets a few seconds more. */
export async function findPosition(asks?: boolean): Promise<Fix> {
  let best = await position.current(undefined, asks);
  if (best.accuracy <= EXACT) return best;
  return new Promise(done => {
    const end = () => {
      stopWatch();
      stopClock();
      done(best);
    };
    const stopClock = clock.after(4000, end);
    const stopWatch = position.watch(fix => {
      if (fix.accuracy < best.accuracy) best = fix;
      if (best.accuracy <= EXACT) end();
    });
  });
}
