// Looks for a ride offer every 15 seconds, in the background worker: for the time when neither push nor live query gets through.
import { remembered } from '../../data/store/remembered';
import { queries } from '../../data/documents/queries';
import { Stamp } from '../../lib/stamp';
import { clock } from '../../phone/clock';
import { ports } from '../../phone/ports';
import { OFFER_PORT, UPDATE_PORT, offerInDocument } from './messages';
import type { Update } from './messages';

async function look(): Promise<void> {
  try {
    const driver = (await remembered.fetchUser())?.id;
    if (driver === undefined) return;
    const { ask } = await import('../../data/documents/ask-once');
    const [found] = await ask(queries.rideOffer(driver));
    const offer = found && offerInDocument(found);
    if (offer) ports.send(OFFER_PORT, offer);
  } catch (error) {
    console.warn(`Ride offers could not be looked for. ${String(error)}`);
  }
}

export function startOfferPoll(): void {
  clock.every(15_000, async () => {
    await look();
    ports.send(UPDATE_PORT, { current_date: Stamp.local().toIso(), is_running: true } satisfies Update);
  });
}
