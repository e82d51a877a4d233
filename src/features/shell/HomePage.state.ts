// What the home shell knows and starts: the ride that chooses its body, the driver's records, and the checks.
import { makeAutoObservable, observableRef, reaction, when } from 'mobx';
import { stopLive } from '../../data/documents/database';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import { HttpFailure } from '../../data/http';
import { wholeAccount } from '../../data/refresh';
import { repository } from '../../data/repository';
import { confirm } from '../../flow/dialogs';
import { failureText } from '../../flow/errors';
import { goToSignIn } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import { every, onReturn } from '../../flow/repeat';
import { userProvider } from '../../holders/UserProvider';
import { firstPicture } from '../../lib/first-picture';
import { t } from '../../lib/translation';
import { backKey } from '../../phone/back-key';
import { clock } from '../../phone/clock';
import { update } from '../../phone/update';
import { visibility } from '../../phone/visibility';
import type { DemandeCourse } from '../../records/ride';
import { currentRide } from '../../services/current-ride';
import { endedRides } from '../../services/ended-rides';
import { pictures } from '../../services/pictures';
import { reportPositionOnce, trackPosition } from '../../services/position/tracking';
import { session } from '../../services/session';
import { stripeProvider } from '../../services/StripeProvider';
import { waitingBubble } from '../../services/waiting-bubble';
import { Checks } from './checks';
import { _MessageAndNotifState } from './MessageAndNotif.state';

/** The driver's own photos, which the profile and document screens show. */
const photos = ['/me/avatar', '/auto_moto/get_picture', '/auto_moto/get_permis', '/me/cni'];

/** Has a `Reading` ask again only for what was lost on the way: any other answer would be the same again. */
function failed(error: unknown): void {
  if (error instanceof HttpFailure && error.isLost) throw error;
  console.warn(`The home screen is not up to date. ${String(error)}`);
}

export class _HomePageState {
  /** In the body: null for the idle home screen, undefined until that is known. */
  ride: DemandeCourse | null | undefined;
  /** A newer version of the app lies ready, and the driver has nothing in hand. */
  isOutdated = false;
  readonly checks: Checks;
  readonly unread: _MessageAndNotifState;
  readonly #page: Page<'HomePage'>;
  readonly #opened = clock.now();

  constructor(page: Page<'HomePage'>) {
    this.#page = page;
    this.checks = new Checks(
      page,
      () => this.isIdle,
      () => this.readAccount(),
    );
    this.unread = new _MessageAndNotifState(page);
    makeAutoObservable(this, { ride: observableRef, checks: false, unread: false }, { autoBind: true });
    page.onBack = () => {
      void this.onWillPop();
      return true;
    };
    const { signal } = page;
    void this.askForRide();
    onReturn(page, currentRide.ask);
    // What the driver is busy with over the shell stays: it may be the same ride.
    const canShow = () => this.isInFront || this.ride === undefined;
    // The platform's first word counts, whatever was remembered.
    when(
      () => canShow() && currentRide.isConfirmed,
      () => (this.ride = currentRide.ride),
      { signal },
    );
    reaction(() => (canShow() ? currentRide.ride : undefined), this.showRide, { fireImmediately: true, signal });
    when(() => this.isIdle, this.showEnd, { signal });
    every(page, 60_000, this.lookAgain, { covered: false });
  }

  /** The screen in the body; a ride without a passenger was picked up in the street. */
  get body(): 'HomeWithoutCourse' | 'DetailsCourses' | 'ClickCollect' {
    if (!this.ride) return 'HomeWithoutCourse';
    return this.ride.passager ? 'DetailsCourses' : 'ClickCollect';
  }

  /** Everything else that begins with the shell, once its first picture is there. */
  async start(): Promise<void> {
    waitingBubble.hideOverlay();
    await firstPicture.whenComplete();
    if (!this.#page.open) return;
    this.unread.follow();
    void this.checks.start();
    void this.readAccount();
    this.readRecords();
    // Whoever pays by card asks again.
    stripeProvider.initStripe().catch(() => undefined);
    // The connection for rides is no part of the first picture.
    import('../../holders/WebsocketProvider').then(
      ({ websocketProvider }) => session.signedIn && websocketProvider.setAnnulationPenalite(),
      error => console.warn(`The connection for rides was not loaded. ${String(error)}`),
    );
    this.refreshRest();
    trackPosition();
    void reportPositionOnce();
    this.#page.untilClosed(update.watch(this.offerUpdate));
  }

  /** What is open over the shell, or above it, comes first. A platform that is out of order keeps nobody from its remedy. */
  private offerUpdate(): void {
    when(
      () => this.isInFront && this.ride === null,
      () => (this.isOutdated = true),
      { signal: this.#page.signal },
    );
  }

  /** Nothing that the driver is busy with lies over the shell. */
  private get isInFront(): boolean {
    return nav.isOnTop(this.#page) && this.#page.outermost.layers.length === 0;
  }
  private get isIdle(): boolean {
    return this.isInFront && currentRide.isConfirmed && !this.ride;
  }
  private async askForRide(): Promise<void> {
    await currentRide.ask();
    let hasAnswered = false;
    const { signal } = this.#page;
    reaction(
      () => currentRide.failure,
      error => this.leave(error, hasAnswered),
      { fireImmediately: true, signal },
    );
    when(
      () => currentRide.isConfirmed,
      () => (hasAnswered = true),
      { signal },
    );
  }
  /**
   * Whoever asks all day may meet a limit, or a slip on the way, and who has a ride, an offer or a call in hand would lose it:
   * then another question tells whether the session still holds.
   */
  private leave(error: unknown, hasAnswered = false): void {
    const countsAtOnce = !hasAnswered && !currentRide.ride && this.isInFront;
    if (!countsAtOnce && error instanceof HttpFailure && error.asksForSignIn) void repository.fetchPrefs(this.refused);
    else this.refused(error);
  }
  /**
   * On the road one look, or one try to send an invoice, may not be enough; a ride may have begun on another phone, or with an
   * accept that was long on its way.
   */
  private async lookAgain(): Promise<void> {
    if (!this.isInFront || this.ride) return;
    // On return it is asked for at once.
    if (visibility.visible()) await currentRide.ask();
    if (this.isIdle) await this.showEnd();
  }
  /** One that has ended stays until its driver has seen how. */
  private showRide(ride: DemandeCourse | null | undefined): void {
    if (ride || this.ride === undefined) this.ride = ride;
  }
  /** Of a ride that ended while the app was closed, or without a network: its driver has not seen the price. */
  private async showEnd(): Promise<void> {
    const travelRequest = await endedRides.findUnseen();
    // The driver may be busy by now; it is looked for again.
    if (!travelRequest || !this.isIdle) return;
    if (travelRequest.passager) void nav.push('DetailsCourses', { travelRequest, back: true, home: true });
    else void nav.push('PickupDetails', { travelRequest, fromHistory: false });
  }

  private async readAccount(): Promise<void> {
    const ask = () => repository.getUser(wholeAccount).catch(failed);
    // A line that loses the account loses the rest, too.
    await ask().catch(() => void new Reading(this.#page, () => ask().then(this.refreshRest)));
    // What was asked for before the shell opened has mostly come by now.
    if (!userProvider.claimPrefetched()) await userProvider.init();
  }

  private refreshRest(): void {
    // Without an address, a hidden app that the phone has frozen brings no offers.
    void new Reading(this.#page, FirebaseAPI.initUser, 600_000);
    for (const photo of photos) void pictures.refresh(photo);
    void pictures.tidy();
  }

  /** Whoever is new on this phone has none of them yet: without the vehicle no street pickup begins. */
  private readRecords(): void {
    const refused = (error: unknown) => {
      this.leave(error);
      failed(error);
    };
    for (const fetch of [repository.fetchAutoMoto, repository.fetchPrefs])
      void new Reading(this.#page, () => fetch(refused));
    void new Reading(this.#page, () => repository.retrievePermis(failed));
  }

  /** A refused token leads to the login page; the stored session stays until the next sign-in. */
  private refused(error: unknown): void {
    if (!(error instanceof HttpFailure && error.asksForSignIn) || !this.#page.open) return;
    stopLive();
    // The phone would go on saying that rides are awaited; the next sign-in asks the platform.
    void repository.setOnlineStatus(false);
    goToSignIn();
    // Whoever has only just signed in would do so again and again.
    const isNew = this.#page.needs.start !== 'INSIDE' && clock.now() < this.#opened + 10_000;
    if (isNew) void showMessage(failureText(error, { explained: 'all' }), 'error', 5);
  }

  private async onWillPop(): Promise<void> {
    const leaves = await confirm(this.#page, { title: t("Voulez-vous vraiment fermer l'application ?") });
    if (!leaves) return;
    void nav.clearTo('DividerRoute', {}, 'instant');
    clock.after(100, backKey.leave);
  }
}
