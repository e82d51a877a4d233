// Looks for a ride offer every 15 seconds, in the background worker: for the time when neither push nor live query gets through.
// Part of the worker's own file: one that came later, and failed once, would be missing as long as the worker runs.
import { ask } from '../../data/documents/ask-once';
import { remembered } from '../../data/store/remembered';
import { queries } from '../../data/documents/queries';
import { clock } from '../../phone/clock';
import { ports } from '../../phone/ports';
import { OFFER_PORT, UPDATE_PORT } from './messages';

/** A phone that has changed its network goes on asking on the line that is gone: a second question takes a new one. */
const PATIENCE = 4000;

const inTime = <T>(answer: Promise<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    const stop = clock.after(PATIENCE, () => reject(new Error('No answer in time')));
    answer.finally(stop).then(resolve, reject);
  });

async function look(): Promise<void> {
  try {
    const driver = (await remembered.fetchUser())?.id;
    if (driver === undefined) return;
    const question = queries.rideOffer(driver);
    const [found] = await inTime(ask(question)).catch(() => inTime(ask(question)));
    if (found) ports.send(OFFER_PORT, found);
  } catch (error) {
    console.warn(`Ride offers could not be looked for. ${String(error)}`);
  }
}

export function startOfferPoll(): void {
  const work = async () => {
    await look();
    ports.send(UPDATE_PORT, undefined);
  };
  // The app may have ended under an offer that can still be had.
  void work();
  clock.every(15_000, work);
}
