// Where ride offers come from: push messages, notification documents and touched notifications, each read into `OfferData`.
import type { Found } from '../../data/documents/query';
import type { AppNotification } from '../../data/documents/queries';
import { isPlatformTime, platformNow } from '../../lib/platform-time';
import { clock } from '../../phone/clock';
import type { PushMessage, Tap } from '../../phone/service-worker';
import type { User } from '../../records/account';
import { isObject } from '../../records/codec';
import type { JsonObject } from '../../records/codec';
import { OfferData } from '../../records/offer';

/** The background worker hands the page the document of each offer that it finds here. */
export const OFFER_PORT = 'ride_service_port';
/** And tells it here, after each look, that it goes on looking. */
export const UPDATE_PORT = 'update';

/** What a notification that announces an offer brings back when it is touched. */
export interface OfferPayload {
  type: 'ride_request';
  data: JsonObject;
  /** When the offer arrived, in milliseconds since 1970. */
  at: number;
}

/** One that cannot be read is left: the next one may be better. */
function read(offer: unknown): OfferData | undefined {
  try {
    return OfferData.fromJson(offer);
  } catch (error) {
    console.error(`A ride offer is not shown. ${String(error)}`);
    return undefined;
  }
}
/** Whether an offer that reached the phone at this moment can still be had. */
const isFresh = (at: number): boolean => clock.now() - at < 30_000;
/** A frozen app hears on waking of what came hours ago. */
export const isNew = ({ at }: PushMessage): boolean => isFresh(at ?? clock.now());

/** In ms, and by the platform's time alone: on a phone whose own clock is wrong, a new offer would wait for an answer. */
const OLD = 300_000;
export const isOld = ({ date }: Pick<AppNotification, 'date'>): boolean =>
  isPlatformTime() && platformNow(clock.now()) - Number(date) > OLD;

/** What the platform packs into a push message. */
export function contentOf({ data }: PushMessage): JsonObject {
  try {
    const content: unknown = JSON.parse(data?.data ?? '{}');
    return isObject(content) ? content : {};
  } catch {
    // Without its error, which quotes the message.
    console.warn('A push message cannot be read.');
    return {};
  }
}

/** The offer that a push message brings, if it is one and has not been waiting for a frozen app. */
export function offerInPush(message: PushMessage): OfferData | undefined {
  const { secondTypeNotif, data } = contentOf(message);
  const isOffer = secondTypeNotif === 'nouvelle_course' && message.data?.type_alert === 'notifcation';
  return isOffer && isNew(message) ? read(data) : undefined;
}

/** The offer of a notification document, which knows its own id better than its content does. */
export function offerInDocument({ id, data, receiver }: Found<AppNotification>): OfferData | undefined {
  return isObject(data) && Number.isInteger(receiver) ? read({ ...data, docId: id, receiver }) : undefined;
}

/** The offer whose notification was touched, unless that had been left lying. */
export function offerInTap({ data }: Tap): OfferData | undefined {
  const payload = data as Partial<OfferPayload> | undefined;
  return payload?.type === 'ride_request' && isFresh(payload.at!) ? read(payload.data) : undefined;
}

/** A push message does not always say whom it is for; whoever is signed in then gets it. */
export const isFor = (user: User | undefined, { receiver }: OfferData): boolean =>
  user !== undefined && (receiver === undefined || receiver === user.id);
