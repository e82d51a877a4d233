// Takes ride offers in from every road and shows each one once:
//
//   live query of the document database ──┐
//   push message to the open app ─────────┤
//   touched notification ─────────────────┼─▶ `OfferData` ─▶ `takeOffer` ─▶ rings ─▶ the offer's screen
//   look of the background worker ────────┘    messages.ts    asks offer-memory.ts
//
// With no page open, the service worker announces the offer by a notification; its touch begins the third road.
import { reaction } from 'mobx';
import { liveQuery } from '../../data/documents/database';
import { queries } from '../../data/documents/queries';
import type { AppNotification } from '../../data/documents/queries';
import type { Found } from '../../data/documents/query';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { firstPicture } from '../../lib/first-picture';
import { clock } from '../../phone/clock';
import { lockScreen } from '../../phone/lock-screen';
import { notifications } from '../../phone/notifications';
import { ports } from '../../phone/ports';
import { sound } from '../../phone/sound';
import { visibility } from '../../phone/visibility';
import type { OfferData } from '../../records/offer';
import { session } from '../session';
import { announce, hideWaiting, renewWaiting, withdraw } from './announce';
import { AudioManager } from './AudioManager';
import { OFFER_PORT, UPDATE_PORT, isFor, isOld, offerInDocument } from './messages';
import { offerMemory } from './offer-memory';

/** The screen that shows an offer; the app hands it over. */
interface OfferScreen {
  /** Whether an offer may come now: the driver is at work, and sees no other one. */
  isFree(): boolean;
  /** Gets the screen's file ahead of the first offer, and again where it has not come. */
  prepare(): void;
  /** Settles when the driver has left the offer, on whatever way. */
  open(offer: OfferData): Promise<unknown>;
}

let screen: OfferScreen;
/** An offer is on its way to the screen, or stands there. */
let isBusy = false;

/** Nobody waits for it: an offer must ring and close also where notifications do not work. */
const clear = (clearing: Promise<void>) =>
  void clearing.catch(error => console.warn(`A notification stays where it is. ${String(error)}`));

/** Old ones that are over. Among those shown, one would stand as the last, whose place is that of an offer with time left. */
const over = new Set<string>();

/** Without the platform's word the next look asks again: whoever has to sign in first may still get it. */
async function canBeHad({ courseId: course, docId }: OfferData): Promise<boolean> {
  const ride = { conducteur: session.user?.id ?? 0, course };
  try {
    const { pending = false } = await repository.checkCourseDriveAvail(ride);
    if (pending) return true;
  } catch (error) {
    if (!(error instanceof HttpFailure) || error.isLost || error.asksForSignIn) return false;
  }
  over.add(docId);
  // The service worker may have been frozen while it called the driver.
  clear(withdraw(docId));
  return false;
}

/** Shows an offer, unless it is known already or comes beside another. The passenger of an old one has mostly gone. */
export async function takeOffer(offer: OfferData | undefined, isOld = false): Promise<void> {
  if (!offer || (await offerMemory.isNotificationProcessed(offer.docId))) return;
  if (!isOld) await show(offer);
  // The driver may have been shown it meanwhile, and have left it.
  else if (!over.has(offer.docId) && (await canBeHad(offer))) await takeOffer(offer);
}

/**
 * The background finds an offer until the platform counts it as seen. One that the driver has left without an answer comes
 * back, as long as it can be had and there is time to read it.
 */
async function takeFound(found: Found<AppNotification>): Promise<void> {
  const offer = offerInDocument(found);
  if (!offer || isBusy || !screen.isFree()) return;
  if (!(await offerMemory.isNotificationProcessed(offer.docId))) return takeOffer(offer, isOld(found));
  if ((await offerMemory.timeLeft(offer.docId)) < 5000) return;
  if (await canBeHad(offer)) await show(offer);
}

async function show(offer: OfferData): Promise<void> {
  if (isBusy || !screen.isFree() || !isFor(session.user, offer)) return;
  isBusy = true;
  let wasShown = false;
  try {
    wasShown = await ring(offer);
  } catch (error) {
    console.error(`A ride offer is not shown. ${String(error)}`);
  } finally {
    isBusy = false;
  }
  // Another passenger may have asked meanwhile, and has no time to lose.
  if (wasShown && screen.isFree()) startListeningForRides();
}

/** Tells whether the driver has seen the offer. */
async function ring(offer: OfferData): Promise<boolean> {
  void AudioManager.playAudioForTenSeconds();
  screen.prepare();
  const uncover = lockScreen.cover();
  if (!visibility.visible()) {
    announce(offer).catch(error => console.warn(`A ride offer has no notification. ${String(error)}`));
  }
  const clearWhenSeen = () => visibility.visible() && clear(notifications.clearAll());
  const stopWatching = visibility.watch(clearWhenSeen);
  try {
    await new Promise<void>(done => void clock.after(500, done));
    // The driver may have signed out meanwhile, or opened something that no offer may cover.
    if (!isFor(session.user, offer) || !screen.isFree()) return false;
    clearWhenSeen();
    await screen.open(offer);
    return true;
  } finally {
    stopWatching();
    uncover();
    clear(withdraw(offer.docId));
    await Promise.all([AudioManager.stopAudio(), offerMemory.endCall()]);
  }
}

let stopListening = () => {};

/** Follows the offers made to the signed-in driver; a repeated call tells the open one again. */
function startListeningForRides(): void {
  stopListening();
  if (session.user?.id === undefined) return;
  stopListening = liveQuery(queries.rideOffer(session.user.id)).listen(([found]) => {
    if (found) void takeOffer(offerInDocument(found), isOld(found));
  });
}

/** Called once, when the app starts. */
export function startOffers(given: OfferScreen): void {
  screen = given;
  void AudioManager.start();
  void firstPicture.whenComplete().then(sound.unlock);
  reaction(
    () => session.user?.id,
    driver => {
      startListeningForRides();
      // An offer must not wait for its screen: on the road the file may come late, or not at all.
      if (driver !== undefined) void firstPicture.whenComplete().then(screen.prepare);
    },
    { fireImmediately: true },
  );
  ports.listen(OFFER_PORT, takeFound);
  // Fails where the driver allows no notifications: then there is none to renew.
  ports.listen(UPDATE_PORT, () => void (visibility.visible() || renewWaiting().catch(() => undefined)));
  // What stands on the phone belongs to the driver, too.
  session.whenEnding(() => clear(notifications.clearAll()));
  visibility.watch(visible => {
    // An alert goes on: the app may have come to the front by itself, and nobody have seen it yet.
    if (!visible) return;
    clear(hideWaiting());
    if (screen.isFree()) startListeningForRides();
  });
}
