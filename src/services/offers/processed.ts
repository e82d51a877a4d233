// The offers that the driver has been shown, by the ids of their documents: no news of one opens it again.
import { change, read } from '../../data/store/keys';

export const isNotificationProcessed = async (docId: string): Promise<boolean> =>
  ((await read('processed_notifications')) ?? []).includes(docId);

/** Keeps the 100 newest. */
export async function markNotificationAsProcessed(docId: string): Promise<void> {
  await change('processed_notifications', (ids = []) => (ids.includes(docId) ? ids : [...ids, docId].slice(-100)));
}
