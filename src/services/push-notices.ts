// What the phone shows of a push message, whether or not the app is open; runs in the service worker.
import { remembered } from '../data/store/remembered';
import { parseHtmlString } from '../lib/html-text';
import { notifications } from '../phone/notifications';
import type { PushMessage } from '../phone/service-worker';
import { announce, renewWaiting } from './offers/announce';
import { isFor, offerInPush } from './offers/messages';
import { offerMemory } from './offers/offer-memory';

/** The platform may leave a text out, or send something else in its place. */
const textOf = (given: unknown) => (given === undefined || given === null ? '' : parseHtmlString(String(given)));

/** `isSeen` tells whether the driver has the app before their eyes. */
export async function showPush(push: PushMessage, isSeen: boolean): Promise<void> {
  const user = await remembered.fetchUser();
  // The platform may not have heard yet that its driver has signed out: nobody else reads their messages.
  if (!user) return;
  const offer = offerInPush(push);
  // On a bad line the driver may have seen it long before its push message comes.
  if (offer && isFor(user, offer) && !(await offerMemory.isNotificationProcessed(offer.docId))) {
    if (!isSeen) await announce(offer);
  } else if (push.notification && !offer) {
    const { title, body } = push.notification;
    await notifications.show({ title: textOf(title) || 'Nouvelle notification', body: textOf(body), data: push });
  } else if (!isSeen) {
    // For a push that shows nothing, the browser would sooner or later show a text of its own.
    await renewWaiting();
  }
}
