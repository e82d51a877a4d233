// What starts behind the first screen, once that has been painted.
import { reaction } from 'mobx';
import { stopLive } from '../data/documents/database';
import { FirebaseAPI } from '../data/documents/FirebaseAPI';
// Tells how errands have ended.
import '../flow/errand';
import { nav } from '../flow/navigator';
import { firstPicture } from '../lib/first-picture';
import { backKey } from '../phone/back-key';
import { clock } from '../phone/clock';
import { notifications } from '../phone/notifications';
import { push } from '../phone/push';
import { visibility } from '../phone/visibility';
import { wakeLock } from '../phone/wake-lock';
import { work } from '../phone/work';
import { cardPayments } from '../services/card-payments';
import { errands } from '../services/errands/errands';
import { outbox } from '../services/outbox';
import { session } from '../services/session';
import { keepOwnSize } from '../ui/pages/own-size';
import { startHolders } from './holders';
import { followPushes, showCalls, showOffers } from './pushes';
import { followReleases } from './releases';
import { countScreens } from './screen-views';
import { step } from './step';

/** Nothing of a former driver may go on: no query, and no push message to this phone. */
function endWithSession(): void {
  session.whenEnding(stopLive);
  // The phone has one address for all windows.
  session.whenEnding(signedIn => signedIn ?? push.end());
  session.whenEnding(FirebaseAPI.removeTokens);
  FirebaseAPI.removeTokens(session.user?.id);
}

async function startWorker(): Promise<void> {
  await firstPicture.whenComplete();
  const worker = new Worker(new URL('../background.ts', import.meta.url), { type: 'module' });
  // Its errors are told here and nowhere else. One without a message: its file did not come.
  worker.onerror = ({ message }) => {
    if (message) reportError(new Error(`In the background worker: ${message}`));
    else clock.after(5000, startWorker);
  };
}

/** This list may be read before the Android package has put its own abilities in their place: each is looked up in its turn. */
const steps: [name: string, run: () => unknown][] = [
  ['the end of live queries', endWithSession],
  ["the driver's state", startHolders],
  ['ride offers', showOffers],
  ['calls', showCalls],
  ['push messages', followPushes],
  ['messages that are still to be sent', () => firstPicture.whenComplete().then(outbox.start)],
  // A screen that opens by itself takes back the step out of the app.
  ['the back key', () => reaction(() => nav.top, backKey.stay)],
  ['pages in their own size', keepOwnSize],
  ['its background worker', startWorker],
  ['work that goes on', async () => work.canGoOn && (await import('../services/at-work')).followWork()],
  ['what was asked of the platform', errands.start],
  ['card payments that are still open', cardPayments.follow],
  ['a screen that stays on', () => wakeLock.hold()],
  // An app that the phone itself has started shows them to nobody.
  ['clearing old notifications', () => visibility.visible() && notifications.clearAll()],
  ['new releases', followReleases],
  ['counting the opened screens', countScreens],
];

export function startAfterFirstScreen(): void {
  for (const [name, run] of steps) void step(name, run);
}
