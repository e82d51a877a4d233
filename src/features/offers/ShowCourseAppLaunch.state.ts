// A ride offer in front of the driver: how long it stands, whether it can still be had, and the driver's answer.
import { makeAutoObservable, observableRef } from 'mobx';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { goHome, leavePage } from '../../flow/home';
import { messages, showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { every } from '../../flow/repeat';
import { joinRide } from '../../tasks/join-ride';
import { t } from '../../lib/translation';
import { clock } from '../../phone/clock';
import { lockScreen } from '../../phone/lock-screen';
import { update } from '../../phone/update';
import { CALLING, vibration } from '../../phone/vibration';
import { OFFER_TIME } from '../../records/offer';
import type { DemandeCourse } from '../../records/ride';
import { currentRide } from '../../services/current-ride';
import { errands } from '../../services/errands/errands';
import { isOurs, isTheirs, offerAnswer } from '../../services/errands/rides';
import { AudioManager } from '../../services/offers/AudioManager';
import { offerMemory } from '../../services/offers/offer-memory';
import { session } from '../../services/session';
import { OfferMap } from './offer-map';

/** How long the driver may think, in seconds. */
const TIME = OFFER_TIME / 1000;

export class _ShowCourseAppLaunchState {
  ride: DemandeCourse;
  remaining = TIME;
  /** The answer that the platform has taken. */
  answer: 'accepted' | 'declined' | undefined;
  /** The platform has said nothing for some seconds; the offer's time goes on all the same. */
  isLineGone = false;
  readonly map: OfferMap;
  readonly #page: Page<'ShowCourseAppLaunch'>;
  #end = clock.now() + OFFER_TIME;
  #heard = clock.now();
  /** The driver has accepted it, and not heard yet what has become of that. */
  #isWanted = false;
  /** The reply to the last answer takes long: it may still be on its way to the platform. */
  #isSlow = false;

  constructor(page: Page<'ShowCourseAppLaunch'>) {
    this.#page = page;
    this.ride = page.needs.courseInfo;
    this.map = new OfferMap(page.needs);
    makeAutoObservable(this, { ride: observableRef, map: false }, { autoBind: true });
    page.onBack = this.back;
    page.untilClosed(update.hold());
    every(page, 1000, this.count);
    every(page, 1000, this.readStatus);
    every(page, 1000, this.readRide);
    // The phone rings already.
    vibration.start(CALLING);
    page.signal.addEventListener('abort', () => vibration.start([]), { once: true });
    offerMemory
      .markNotificationAsProcessed(page.needs.docId)
      .then(this.shorten, error => console.error(`This ride offer may be shown again. ${String(error)}`));
  }

  private get offer() {
    return { courseId: this.#page.needs.courseId };
  }
  get isSending(): boolean {
    return errands.isUnderWay(offerAnswer, this.offer);
  }
  /** An accept may have made the ride the driver's: it must not get out of sight. */
  private get isAwaited(): boolean {
    return errands.open(offerAnswer, this.offer)?.accepted === true;
  }
  get choice(): 'answer' | 'leave' | 'wait' | 'none' {
    const { statut } = this.ride;
    if (this.answer) return 'none';
    if (this.remaining === 0) return this.isAwaited ? 'wait' : 'none';
    if (statut === 'ATTENTE') return 'answer';
    return statut === 'EXPIREE' || isTheirs(this.ride) ? 'leave' : 'none';
  }

  /** By the clock: a phone that has slept missed the seconds in between. */
  private count(): void {
    if (this.answer) return;
    // A clock put back gives no more time.
    this.#end = Math.min(this.#end, clock.now() + this.remaining * 1000);
    this.remaining = Math.max(0, Math.round((this.#end - clock.now()) / 1000));
    this.isLineGone = clock.now() - this.#heard > 3000;
    if (this.remaining === 0 && !this.isAwaited) this.demandeCancel();
  }
  /** An offer that comes back has used up some of its time before. */
  private shorten(left: number): void {
    this.#end = Math.min(this.#end, clock.now() + left);
    if (this.#page.open) this.count();
  }
  private async readStatus(): Promise<void> {
    const conducteur = session.user?.id;
    if (this.answer || conducteur === undefined) return;
    try {
      const { pending } = await repository.checkCourseDriveAvail({ conducteur, course: this.#page.needs.courseId });
      this.hear();
      if (pending === false) this.expire();
    } catch (error) {
      this.fail(error);
    }
  }
  private async readRide(): Promise<void> {
    if (this.answer) return;
    try {
      this.takeRide(await repository.getDemandeCourse({ courseId: this.#page.needs.courseId }));
    } catch (error) {
      this.fail(error);
    }
  }
  private hear(): void {
    this.#heard = clock.now();
    this.isLineGone = false;
  }
  /** Only a refusal says something about the offer: on a line that is gone, its passenger waits all the same. */
  private fail(error: unknown): void {
    if (!(error instanceof HttpFailure)) return;
    // Whoever has asked too often has a network all the same.
    if (error.status === 429) this.hear();
    if (error.isLost) return;
    // No other offer comes as long as this one waits, and the ride tells no more whether it is the driver's.
    if (this.choice === 'wait' && !this.isSending) this.miss(true);
    else this.expire();
  }

  private takeRide(ride: DemandeCourse): void {
    this.hear();
    if (this.answer) return;
    // It may know of the accept before its reply comes, or without one.
    if (isOurs(ride) && this.isAwaited) return errands.finish(offerAnswer, { ...this.offer, accepted: true });
    const isFree = ride.statut === 'ATTENTE' && !ride.conducteur;
    // One in doubt has not arrived, or comes too late, and nobody waits for a decline.
    if (!isFree || !this.#isSlow || !this.isAwaited) errands.drop(offerAnswer, this.offer);
    // Accepted on another phone, perhaps.
    if (isOurs(ride)) this.goHome();
    // An accept that is on its way has its own reply.
    else if ((this.isSending && this.isAwaited) || (isFree && this.remaining > 0)) this.ride = ride;
    else this.miss(isFree);
  }

  /** The time is over, the passenger has withdrawn, or another driver was faster: whoever waits for the ride must hear it. */
  private miss(isFree: boolean): void {
    // Their accept may arrive even now.
    if (this.isAwaited || (!isFree && this.#isWanted)) void showMessage(t('Une erreur est survenue.'), 'error');
    this.demandeCancel();
  }
  /** The offer is over, unless the driver's own answer has ended it: the ride itself tells what has become of an accept. */
  private expire(): void {
    if (this.#page.open && !this.answer && !this.isSending && !this.isAwaited) this.miss(false);
  }
  /** Whatever lay beneath is there again, as the driver left it. */
  private demandeCancel(): void {
    if (!this.#page.open) return;
    this.#page.vanishes = true;
    this.leave();
  }

  accept(): void {
    void this.respond(true);
  }
  decline(): void {
    void this.respond(false);
  }

  private async respond(accepted: boolean): Promise<void> {
    if (this.answer) return;
    this.#isWanted = accepted;
    await send(
      this.#page,
      offerAnswer,
      { ...this.offer, accepted },
      {
        failed: this.tellFailure,
        taken: joinRide,
        succeeded: (_, given) => void this.finish(given.accepted),
      },
    );
  }
  /** What only takes long has not failed, as long as the offer stands. */
  private tellFailure(error: unknown): void {
    this.#isSlow = error instanceof HttpFailure && error.isLate;
    if (this.#isSlow) return;
    this.#isWanted = false;
    void saying(t('Une erreur est survenue.'))(error);
  }
  private async finish(accepted: boolean): Promise<void> {
    this.answer = accepted ? 'accepted' : 'declined';
    if (accepted) currentRide.follow(this.ride);
    vibration.start([]);
    void AudioManager.stopAudio();
    if (accepted) await Promise.all([showMessage(t('Demande de course acceptée'), 'success'), lockScreen.unlock()]);
    else await showMessage(t('Demande de course rejetée'), 'error');
    this.goOn();
  }
  private goOn(): void {
    const page = this.#page;
    const { ride } = this;
    if (!page.open) return;
    if (this.answer === 'declined') this.leave();
    else if (ride.planifier) this.goHome();
    else void nav.replace(page, 'DetailsCourses', { travelRequest: ride, back: true });
  }

  leave(): void {
    // The ride may have become the driver's own after all.
    if (this.isAwaited) this.goHome();
    else leavePage(this.#page);
  }
  private goHome(): void {
    leavePage(this.#page);
    goHome();
  }
  private back(): boolean {
    if (this.answer) {
      // What is said of a declined offer would stand over the next one.
      messages.clearError();
      this.goOn();
    } else if (!this.isSending || !this.isAwaited) this.leave();
    return true;
  }
}
