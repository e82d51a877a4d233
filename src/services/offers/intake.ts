// Takes ride offers in from every road (live query, push messages, notifications, polling) and shows each one once.
import { reaction } from 'mobx';
import { liveQuery } from '../../data/documents/database';
import { remembered } from '../../data/store/remembered';
import { queries } from '../../data/documents/queries';
import { repository } from '../../data/repository';
import { firstPicture } from '../../lib/first-picture';
import { clock } from '../../phone/clock';
import { notifications } from '../../phone/notifications';
import { ports } from '../../phone/ports';
import { sound } from '../../phone/sound';
import { visibility } from '../../phone/visibility';
import type { JsonObject } from '../../records/codec';
import { OfferData } from '../../records/offer';
import { session } from '../session';
import { announce, hideWaiting, showWaiting, withdraw } from './announce';
import { AudioManager } from './AudioManager';
import { OFFER_PORT, UPDATE_PORT, offerInDocument } from './messages';
import type { Update } from './messages';
import { isNotificationProcessed } from './processed';

/** The screen that shows an offer; the app hands it over. */
interface OfferScreen {
  /** Whether an offer may come now: the driver is at work, and sees no other one. */
  isFree(): boolean;
  /** Gets the screen's file while the alert already sounds. */
  prepare(): void;
  /** Settles when the driver has left the offer, on whatever way. */
  open(offer: OfferData): Promise<unknown>;
}

let screen: OfferScreen;
/** An offer is on its way to the screen, or stands there. */
let isBusy = false;

const isFor = (offer: OfferData) =>
  session.signedIn && (offer.receiver === undefined || offer.receiver === session.user?.id);

/** Nobody waits for it: an offer must ring and close also where notifications do not work. */
const clear = (clearing: Promise<void>) =>
  void clearing.catch(error => console.warn(`A notification stays where it is. ${String(error)}`));

/** Rings, and shows the offer; one that comes beside another, or was shown before and is not `again` due, changes nothing. */
export async function takeOffer(given: JsonObject | undefined, again = false): Promise<void> {
  if (!given || isBusy || !screen.isFree()) return;
  isBusy = true;
  let wasShown = false;
  try {
    const offer = OfferData.fromJson(given);
    const isDue = isFor(offer) && (again || !(await isNotificationProcessed(offer.docId)));
    wasShown = isDue && (await show(offer, given));
  } catch (error) {
    console.error(`A ride offer is not shown. ${String(error)}`);
  } finally {
    isBusy = false;
  }
  // Another passenger may have asked meanwhile, and has no time to lose.
  if (wasShown && screen.isFree()) startListeningForRides();
}

/** The offer that the platform has ended without counting it as seen. */
let ended: string | undefined;

/**
 * The background finds an offer until the platform counts it as seen. One that a gap in the network has closed, or that the
 * driver has left without an answer, comes back as long as it can be had.
 */
async function takeFound(found: JsonObject): Promise<void> {
  const docId = String(found.docId);
  if (docId === ended || isBusy || !screen.isFree()) return;
  if (!(await isNotificationProcessed(docId))) return takeOffer(found);
  const ride = { conducteur: session.user?.id ?? 0, course: Number(found.courseId) };
  // Without an answer the next look asks again.
  const { pending } = await repository.checkCourseDriveAvail(ride).catch(() => ({ pending: undefined }));
  if (pending) await takeOffer(found, true);
  else if (pending === false) ended = docId;
}

/** Tells whether the driver has seen the offer. */
async function show(offer: OfferData, given: JsonObject): Promise<boolean> {
  void AudioManager.playAudioForTenSeconds();
  screen.prepare();
  if (!visibility.visible()) {
    announce(given).catch(error => console.warn(`A ride offer has no notification. ${String(error)}`));
  }
  const clearWhenSeen = () => visibility.visible() && clear(notifications.clearAll());
  const stopWatching = visibility.watch(clearWhenSeen);
  try {
    await new Promise<void>(done => void clock.after(500, done));
    // The driver may have signed out meanwhile, or opened something that no offer may cover.
    if (!isFor(offer) || !screen.isFree()) return false;
    clearWhenSeen();
    // A home shell that has just opened has silenced it.
    void AudioManager.playAudioForTenSeconds();
    await screen.open(offer);
    return true;
  } finally {
    stopWatching();
    clear(withdraw(offer.docId));
    await Promise.all([AudioManager.stopAudio(), remembered.clearNotifDocId()]);
  }
}

let stopListening = () => {};

/** Follows the offers made to the signed-in driver; a repeated call tells the open one again. */
function startListeningForRides(): void {
  stopListening();
  if (session.user?.id === undefined) return;
  stopListening = liveQuery(queries.rideOffer(session.user.id)).listen(([found]) => {
    if (found) void takeOffer(offerInDocument(found));
  });
}

/** Called once, when the app starts. */
export function startOffers(given: OfferScreen): void {
  screen = given;
  void AudioManager.start();
  void firstPicture.whole().then(sound.unlock);
  reaction(() => session.user?.id, startListeningForRides, { fireImmediately: true });
  ports.listen<JsonObject>(OFFER_PORT, takeFound);
  ports.listen<Update>(UPDATE_PORT, ({ current_date }) => {
    // Fails where the driver allows no notifications: then there is none to renew.
    if (session.signedIn && !visibility.visible()) showWaiting(current_date).catch(() => undefined);
  });
  session.whenEnding(() => clear(hideWaiting()));
  visibility.watch(visible => {
    if (!visible) return;
    // The driver has the phone in hand.
    void AudioManager.stopAudio();
    clear(hideWaiting());
    if (screen.isFree()) startListeningForRides();
  });
}
