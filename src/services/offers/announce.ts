// The notifications for a driver who does not see the app: the ride offers, and that offers are awaited.
import { remembered } from '../../data/store/remembered';
import { Stamp } from '../../lib/stamp';
import { clock } from '../../phone/clock';
import { notifications } from '../../phone/notifications';
import { OfferData, RING_TIME } from '../../records/offer';
import type { OfferPayload } from './messages';
import { offerMemory } from './offer-memory';

const tagOf = (docId: string) => `ride_request ${docId}`;

const AGAIN = 5000;

/** Calls the driver for as long as an offer rings, or until they have touched the notification or put it away. */
export async function announce(offer: OfferData): Promise<void> {
  if (!(await offerMemory.isFirstCall(offer.docId))) return;

  const tag = tagOf(offer.docId);
  const payload: OfferPayload = { type: 'ride_request', data: OfferData.toJson(offer), at: clock.now() };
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
    let left = RING_TIME / AGAIN - 1;
    const stop = clock.every(AGAIN, async () => {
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

const WAITING = 'ride_service';

export const isWaitingShown = (): Promise<boolean> => notifications.shows(WAITING);
export const hideWaiting = (): Promise<void> => notifications.clear(WAITING);

const isAwaiting = async () => (await remembered.getOnlineStatus()) && !(await remembered.fetchCurrentRide());

/** The time shows when this phone last worked for the driver. */
export const waitingLines = () =>
  ['Service de courses VTC', `En attente de courses... ${Stamp.local(clock.now()).toIso().slice(11, 19)}`] as const;

/** Stands while the driver awaits offers, and is renewed without a sound. */
export async function renewWaiting(): Promise<void> {
  if (!(await isAwaiting())) return hideWaiting();
  const [title, body] = waitingLines();
  await notifications.show({ tag: WAITING, title, body, quiet: true });
}
