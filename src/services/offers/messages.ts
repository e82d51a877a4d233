// What a push message is about, and the one form in which every road hands a ride offer on: as a push carries it.
import type { Found } from '../../data/documents/query';
import type { AppNotification } from '../../data/documents/queries';
import { clock } from '../../phone/clock';
import type { PushMessage } from '../../phone/service-worker';
import { isObject } from '../../records/codec';
import type { JsonObject } from '../../records/codec';

/** The background worker hands offers to the page here. */
export const OFFER_PORT = 'ride_service_port';
/** And tells it here, after each look, that it goes on looking. */
export const UPDATE_PORT = 'update';
export interface Update {
  /** Local, in ISO-8601. */
  current_date: string;
  is_running: true;
}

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

/** Whether an offer that reached the phone at this moment can still be had. */
export const isFresh = (at: number): boolean => clock.now() - at < 30_000;

/** The offer that a push message brings, if it is one and has not been waiting for a frozen app. */
export function offerInPush(message: PushMessage): JsonObject | undefined {
  const { secondTypeNotif, data } = contentOf(message);
  const isOffer = secondTypeNotif === 'nouvelle_course' && message.data?.type_alert === 'notifcation';
  return isOffer && isObject(data) && isFresh(message.at ?? clock.now()) ? data : undefined;
}

/** The offer of a notification document, which knows its own id better than its content does. */
export function offerInDocument({ id, data, receiver }: Found<AppNotification>): JsonObject | undefined {
  return isObject(data) && Number.isInteger(receiver) ? { ...data, docId: id, receiver } : undefined;
}
