// The waiting bubble above other apps: how long the passenger has let the driver wait, and a word of warning to a driver
// who is still far from the pickup point.
import { remembered } from '../data/store/remembered';
import { metresBetween } from '../lib/distance';
import { formatDuration } from '../lib/formats';
import { t } from '../lib/translation';
import { clock } from '../phone/clock';
import { overlayWindow } from '../phone/overlay-window';
import { sound } from '../phone/sound';
import type { DemandeCourse } from '../records/ride';
import { findPosition } from './position/exact';
import { session } from './session';

/** One of them at a time, every second while a ride screen is open. */
interface OverlayMessage {
  course?: DemandeCourse;
  /** Whole seconds of paid waiting. */
  elapsedTime?: number;
  reset?: true;
}

let course: DemandeCourse | undefined;
let elapsed = 0;
let isOpen = false;
/** What an earlier run of the app has left in the store counts until the first reset. */
let isReset = false;
/** Whether it has been judged since then how far away the driver is. */
let isJudged = false;
let warning = new AbortController();

const draw = () => isOpen && overlayWindow.show(t('Attente payante'), formatDuration(elapsed * 1000).trim());

/** By the phone itself: the platform's copy is old when the driver has come here with another app. */
async function isFar({ departLat, departLng }: DemandeCourse): Promise<boolean> {
  const here = await findPosition(false).catch(() => undefined);
  return here !== undefined && metresBetween({ latitude: departLat, longitude: departLng }, here) >= 1000;
}

async function playSoundThreeTimes(signal: AbortSignal): Promise<void> {
  for (let time = 0; time < 3; time++) {
    if (time) await new Promise<void>(done => void clock.after(10_000, done));
    if (signal.aborted) return;
    await sound.play('attention_demarre', signal);
  }
}

async function send({ course: ride, elapsedTime, reset }: OverlayMessage): Promise<void> {
  if (ride) {
    course = ride;
    isReset = false;
    // Once for each ride.
    if (ride.statut === 'ACCEPTEE' && !ride.dateHeureDepart && !isJudged) {
      isJudged = true;
      if ((await isFar(ride)) && !isReset && !(await remembered.getPlaySound())) {
        await remembered.setPlaySound(true);
        void playSoundThreeTimes(warning.signal);
      }
    }
  }
  if (elapsedTime !== undefined) {
    elapsed = elapsedTime;
    draw();
  }
  if (reset && !isReset) {
    isReset = true;
    isJudged = false;
    course = undefined;
    await remembered.setPlaySound(false);
  }
  if (course?.dateHeureDepart && course.statut !== 'ACCEPTEE') waitingBubble.hideOverlay();
}

export const waitingBubble = {
  /** Opens it, or leaves it open. */
  showOverlay(): void {
    if (isOpen) return;
    isOpen = true;
    draw();
  },
  hideOverlay(): void {
    if (!isOpen) return;
    isOpen = false;
    overlayWindow.hide();
    warning.abort();
    warning = new AbortController();
  },
  /** Settles when it is decided whether the driver is warned. */
  send,
};

session.whenEnding(() => {
  waitingBubble.hideOverlay();
  return send({ reset: true });
});
