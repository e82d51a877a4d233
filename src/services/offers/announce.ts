// The notifications for a driver who does not see the app: the ride offers, and that the app is still looking for them.
import { change } from '../../data/store/keys';
import { clock } from '../../phone/clock';
import { notifications } from '../../phone/notifications';
import type { Tap } from '../../phone/service-worker';
import type { JsonObject } from '../../records/codec';
import { isFresh } from './messages';

/** Comes back with the tap on the notification. */
interface Payload {
  type: 'ride_request';
  data: JsonObject;
  /** When the offer arrived, in milliseconds since 1970. */
  at: number;
}

const tagOf = (docId: unknown) => `ride_request ${String(docId)}`;

/**
 * Calls the driver for 20 seconds, or until they have touched the notification or put it away. A page and the service
 * worker may both hear of an offer: the first one announces it.
 */
export async function announce(offer: JsonObject): Promise<void> {
  const docId = String(offer.docId);
  let isFirst = false;
  await change('notifDocId', announced => {
    isFirst = announced !== docId;
    return docId;
  });
  if (!isFirst) return;

  const tag = tagOf(docId);
  const payload: Payload = { type: 'ride_request', data: offer, at: clock.now() };
  const post = () =>
    notifications.show({
      tag,
      title: 'Nouvelle demande de course',
      body: 'Une nouvelle demande de course est disponible. Appuyez pour voir les détails.',
      actions: [{ action: 'open_app', title: 'OUVRIR' }],
      vibrate: [1000, 500, 1000, 500, 1000],
      stays: true,
      data: payload,
    });
  await post();
  await new Promise<void>((resolve, reject) => {
    let left = 3;
    const stop = clock.every(5000, async () => {
      try {
        if (left-- > 0 && (await notifications.shows(tag))) return await post();
        stop();
        await notifications.clear(tag);
        resolve();
      } catch (error) {
        stop();
        reject(error);
      }
    });
  });
}

export const withdraw = (docId: string): Promise<void> => notifications.clear(tagOf(docId));

/** The offer whose notification was touched, unless that had been left lying. */
export function offerInTap({ data }: Tap): JsonObject | undefined {
  const payload = data as Partial<Payload> | undefined;
  return payload?.type === 'ride_request' && isFresh(payload.at!) ? payload.data : undefined;
}

const WAITING = 'ride_service';

/** Renewed after each look, without a sound: its time shows the driver that the app is still at work. */
export const showWaiting = (localTime: string): Promise<void> =>
  notifications.show({
    tag: WAITING,
    title: 'Service de courses VTC',
    body: `En attente de courses... ${localTime.slice(11, 19)}`,
    quiet: true,
  });
export const hideWaiting = (): Promise<void> => notifications.clear(WAITING);
