// A ride offer as the platform sends it to a driver, in a notification document or in a push message.
import { any, mapped, nested, real, record, required, text, whole } from './codec';
import type { Of } from './codec';
import { DemandeCourse } from './ride';

/** How long a driver may think about an offer, in milliseconds, however often it comes back. */
export const OFFER_TIME = 25_000;
/** How long it calls the driver, in the app or by a notification. */
export const RING_TIME = 20_000;

/** Sent as a number or as a text, and only ever shown. */
const shown = () => mapped(any(''), String);

export const OfferData = record('OfferData', {
  /** The notification document of this offer. */
  docId: required(mapped(any(), String)),
  /** The driver it was made to; a push message does not always say. */
  receiver: whole(),
  courseId: required(whole()),
  courseInfo: required(nested(DemandeCourse)),
  nameDepart: text(''),
  latDepart: real(0),
  lngDepart: real(0),
  nameArrivee: text(''),
  latArrivee: real(0),
  lngArrivee: real(0),
  /** Kilometres to the pickup point, and what the driver gets for them. */
  distanceHLP: shown(),
  montantHLP: shown(),
});
export type OfferData = Of<typeof OfferData>;
