// What the phone remembers of ride offers, in the one place that every road of an offer asks: which one the driver is being
// called for, which ones they have been shown, and since when.
import { change, read, write } from '../../data/store/keys';
import { remembered } from '../../data/store/remembered';
import { clock } from '../../phone/clock';
import { OFFER_TIME } from '../../records/offer';

/** The offers that the driver has been shown. Where the phone cannot tell, one may come twice, but none is lost. */
const shown = async (): Promise<string[]> => (await read('processed_notifications').catch(() => [])) ?? [];

/** Those shown by this page: a slow phone takes a second or more to write one down, and its driver may have left it by then. */
const shownHere = new Set<string>();

const isNotificationProcessed = async (docId: string): Promise<boolean> =>
  shownHere.has(docId) || (await shown()).includes(docId);

/** What the driver still has of an offer's time, in milliseconds. Of those shown before, only the last one can have any. */
async function timeLeft(docId: string): Promise<number> {
  const ids = await shown();
  if (!ids.includes(docId)) return OFFER_TIME;
  if (ids.at(-1) !== docId) return 0;
  return Math.max(0, OFFER_TIME - Math.abs(clock.now() - ((await read('last_offer_time')) ?? 0)));
}

export const offerMemory = {
  /** A page and the service worker may both hear of an offer: only the first one to ask calls the driver. */
  async isFirstCall(docId: string): Promise<boolean> {
    let isFirst = false;
    await change('notifDocId', called => {
      isFirst = called !== docId;
      return docId;
    });
    return isFirst;
  },
  endCall: remembered.clearNotifDocId,

  isNotificationProcessed,
  timeLeft,
  /** The driver sees the offer; gives what they have of its time. Keeps the 100 newest. */
  async markNotificationAsProcessed(docId: string): Promise<number> {
    shownHere.add(docId);
    if (!(await shown()).includes(docId)) {
      await write('last_offer_time', clock.now());
      await change('processed_notifications', (ids = []) => (ids.includes(docId) ? ids : [...ids, docId].slice(-100)));
    }
    return timeLeft(docId);
  },
};
