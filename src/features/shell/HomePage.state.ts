// What the home shell knows and starts: the ride that chooses its body, the driver's records, and the checks.
import { makeAutoObservable, observableRef, reaction, when } from 'mobx';
import { stopLive } from '../../data/documents/database';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import { HttpFailure } from '../../data/http';
import { wholeAccount } from '../../data/refresh';
import { repository } from '../../data/repository';
import { confirm } from '../../flow/dialogs';
import { goHome, goToSignIn } from '../../flow/home';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { after, every } from '../../flow/repeat';
import { userProvider } from '../../holders/UserProvider';
import { firstPicture } from '../../lib/first-picture';
import { t } from '../../lib/translation';
import { backKey } from '../../phone/back-key';
import { clock } from '../../phone/clock';
import { update } from '../../phone/update';
import type { DemandeCourse } from '../../records/ride';
import { currentRide } from '../../services/current-ride';
import { endedRides } from '../../services/ended-rides';
import { AudioManager } from '../../services/offers/AudioManager';
import { pictures } from '../../services/pictures';
import { reportOpening, track } from '../../services/position-tracking';
import { session } from '../../services/session';
import { stripeProvider } from '../../services/StripeProvider';
import { waitingBubble } from '../../services/waiting-bubble';
import { Checks } from './checks';
import { _MessageAndNotifState } from './MessageAndNotif.state';

/** The driver's own photos, which the profile and document screens show. */
const photos = ['/me/avatar', '/auto_moto/get_picture', '/auto_moto/get_permis', '/me/cni'];

const isLost = (error: unknown) => error instanceof HttpFailure && error.isLost;

export class _HomePageState {
  /** The driver's ride in progress; without one the idle home screen is shown. */
  currentRide: DemandeCourse | undefined;
  /** Whether that is the platform's word, or the best that can be had without it. */
  isRideKnown = false;
  /** The body is drawn once the ride is known, or when that takes long. */
  isBodyDue = false;
  isMenuOpen = false;
  /** A newer version of the app lies ready, and the driver has nothing in hand. */
  isOutdated = false;
  readonly checks: Checks;
  readonly unread: _MessageAndNotifState;
  readonly #page: Page<'HomePage'>;

  constructor(page: Page<'HomePage'>) {
    this.#page = page;
    this.checks = new Checks(
      page,
      () => this.isRideKnown && !this.currentRide,
      () => this.readAccount(),
    );
    this.unread = new _MessageAndNotifState(page);
    makeAutoObservable(this, { currentRide: observableRef, checks: false, unread: false }, { autoBind: true });
    page.onBack = () => {
      void this.onWillPop();
      return true;
    };
    after(page, 700, () => void this.showKept());
    // On the road one look, or one try to send an invoice, may not be enough.
    every(page, 30_000, () => this.isIdle && this.showEnd(), { covered: false });
    const known = currentRide.known();
    if (known) this.takeRide(known.ride);
    else void this.fetchCoursEncours();
    reaction(
      () => page.resting,
      resting => !resting && void this.findAccepted(),
      { signal: page.signal },
    );
  }

  /** The screen in the body; a ride without a passenger was picked up in the street. */
  get body(): 'HomeWithoutCourse' | 'DetailsCourses' | 'ClickCollect' {
    if (!this.currentRide) return 'HomeWithoutCourse';
    return this.currentRide.passager ? 'DetailsCourses' : 'ClickCollect';
  }

  /** Everything else that begins with the shell, once its first picture is there. */
  async start(): Promise<void> {
    // An offer above the shell goes on ringing.
    if (nav.isOnTop(this.#page)) void AudioManager.stopAudio();
    waitingBubble.hideOverlay();
    await firstPicture.whole();
    if (!this.#page.open) return;
    this.unread.follow();
    void this.checks.start();
    void this.readAccount();
    void repository.fetchAutoMoto(this.refused);
    void repository.fetchPrefs(this.refused);
    void repository.retrievePermis();
    // Whoever pays by card asks again.
    stripeProvider.initStripe().catch(() => undefined);
    // The connection for rides is no part of the first picture.
    import('../../holders/WebsocketProvider').then(
      ({ websocketProvider }) => session.signedIn && websocketProvider.setAnnulationPenalite(),
      error => console.warn(`The connection for rides was not loaded. ${String(error)}`),
    );
    void FirebaseAPI.initUser();
    track();
    void reportOpening();
    for (const photo of photos) void pictures.refresh(photo);
    this.#page.untilClosed(update.watch(this.offerUpdate));
  }

  /** What is open over the shell, or above it, comes first. */
  private offerUpdate(): void {
    when(() => this.isIdle, this.setOutdated, { signal: this.#page.signal });
  }
  private setOutdated(): void {
    this.isOutdated = true;
  }

  private async fetchCoursEncours(): Promise<void> {
    try {
      this.takeRide(await currentRide.read());
    } catch (error) {
      await this.showKept(true);
      this.refused(error);
      // A ride on the screen reads itself.
      if (!isLost(error) || this.currentRide) return;
      // A passenger may be waiting, and the day's figures are missing too.
      every(this.#page, 5000, this.startAnew, { covered: false });
    }
  }
  /** The platform is slow or out of reach: a ride that the phone remembers is better than an idle home screen. */
  private async showKept(isAllThereIs = false): Promise<void> {
    const ride = await currentRide.kept();
    if (!this.isRideKnown) this.showRide(ride, isAllThereIs);
  }
  /** Nothing that the driver is busy with lies over the shell. */
  private get isInFront(): boolean {
    return nav.isOnTop(this.#page) && this.#page.frame.layers.length === 0;
  }
  private get isIdle(): boolean {
    return this.isInFront && this.isRideKnown && !this.currentRide;
  }
  /** Opens the shell anew once the back end can be reached, unless the driver is busy here. */
  private async startAnew(): Promise<void> {
    if (await currentRide.read().then(() => false, isLost)) return;
    if (this.isInFront) goHome('instant');
  }
  /** The driver may have accepted a ride above another screen, and come back here without it. */
  private async findAccepted(): Promise<void> {
    try {
      const ride = await currentRide.read();
      // A ride accepted meanwhile has its screen above this one; coming back asks again.
      if (ride?.id !== undefined && ride.id !== this.currentRide?.id && !this.#page.resting) this.takeRide(ride);
    } catch (error) {
      this.refused(error);
      if (isLost(error) && !this.#page.resting) after(this.#page, 5000, this.findAccepted);
    }
  }
  private takeRide(ride: DemandeCourse | undefined): void {
    // On a slow line the driver may have signed out by now: the next one must not find their ride.
    if (!this.#page.open || !session.signedIn) return;
    this.showRide(ride, true);
    void currentRide.keep(this.currentRide);
    if (!this.currentRide) void this.showEnd();
  }
  private showRide(ride: DemandeCourse | undefined, isKnown: boolean): void {
    this.isRideKnown = isKnown;
    this.currentRide = ride?.id === undefined ? undefined : ride;
    this.isBodyDue = true;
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
    try {
      await repository.getUser(wholeAccount);
    } catch (error) {
      console.warn(`The account stays as it was. ${String(error)}`);
    }
    // What was asked for before the shell opened has mostly come by now.
    if (!userProvider.takeAhead()) await userProvider.init();
  }

  /** A refused token leads to the login page; the stored session stays until the next sign-in. */
  private refused(error: unknown): void {
    console.warn(`The home screen is not up to date. ${String(error)}`);
    if (!(error instanceof HttpFailure && error.asksForSignIn) || !this.#page.open) return;
    stopLive();
    goToSignIn();
  }

  openMenu(): void {
    this.isMenuOpen = true;
  }
  closeMenu(): void {
    this.isMenuOpen = false;
  }

  /** The back key never closes the shell without a question. */
  private async onWillPop(): Promise<void> {
    const leaves = await confirm(this.#page, { title: t("Voulez-vous vraiment fermer l'application ?") });
    if (!leaves) return;
    void nav.clearTo('DividerRoute', {}, 'instant');
    clock.after(100, backKey.leave);
  }
}
