// The ride in progress, kept in step with the platform, with the bubble above other apps and with the driver's position.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../../data/repository';
import { sharePosition } from '../../tasks/follow-position';
import { goHome, leavePage } from '../../flow/home';
import type { Page } from '../../flow/page';
import { Way } from '../../tasks/way';
import { websocketProvider } from '../../holders/WebsocketProvider';
import { formatTime } from '../../lib/formats';
import { Stamp } from '../../lib/stamp';
import type { Fix } from '../../phone/position';
import type { DemandeCourse } from '../../records/ride';
import { endedRides } from '../../services/ended-rides';
import { waitingBubble } from '../../services/waiting-bubble';
import { _CourseActionState } from './CourseAction.state';
import { cancelledAt, createRideFollower, endsOf, rememberRide, markSeen } from './ride-follower';
import type { RideFollower } from './ride-follower';

export const SHEET = 0.53;
const instantOf = (text = '') => Stamp.parse(text)?.instant;

export class _DetailsCoursesState {
  readonly follower: RideFollower;
  readonly action: _CourseActionState;
  readonly way: Way;
  /** Up to when the ride has taken so far. */
  arriveHeure: number;
  currentFix: Fix | undefined;
  sheetAtMinimum = true;
  readonly page: Page<'DetailsCourses'>;
  #isWaiting: boolean | undefined;

  constructor(page: Page<'DetailsCourses'>) {
    this.page = page;
    this.follower = createRideFollower(page, page.needs.travelRequest);
    this.action = new _CourseActionState(page, this.follower);
    // The passenger may change where they go.
    this.way = new Way(page, () => endsOf(this.travelRequest));
    const end = this.travelRequest.dateHeureArrivee ?? cancelledAt(this.travelRequest);
    this.arriveHeure = instantOf(end) ?? this.follower.second;
    makeAutoObservable(
      this,
      { follower: false, action: false, way: false, currentFix: observableRef, page: false },
      { autoBind: true },
    );
    page.onBack = this.back;
    websocketProvider.setAnnulationPenalite();
    void this.start();
  }

  get travelRequest(): DemandeCourse {
    return this.follower.record;
  }
  get isOver(): boolean {
    return this.follower.isOver;
  }
  /** How long the ride has taken so far, or took in the end. */
  get duration(): string {
    const { statut, duree_course, dateHeureDepart } = this.travelRequest;
    const start = instantOf(dateHeureDepart) ?? this.arriveHeure;
    return formatTime(statut === 'TERMINEE' ? duree_course : (this.arriveHeure - start) / 1000);
  }

  /** A ride by the hour has no price before its end. */
  get showsPrice(): boolean {
    const { typeCourse, statut } = this.travelRequest;
    return typeCourse === 'NORMAL' || (typeCourse === 'HORAIRE' && statut === 'TERMINEE');
  }

  private async start(): Promise<void> {
    if (this.isOver) {
      waitingBubble.hideOverlay();
      markSeen(this.page, this.travelRequest);
      await this.follower.read();
      return;
    }
    rememberRide(this.page, this.follower);
    sharePosition(this.page, 'detailscours', fix => (this.currentFix = fix));
    this.follower.follow({ tick: this.tick, end: this.end });
    await this.follower.read();
    // Left before the reply came, the screen would open a window that nobody closes.
    if (this.page.open) void this.synchroniseBubble();
  }

  private tick(): void {
    void this.synchroniseBubble();
    if (this.travelRequest.statut === 'ENCOURS') this.arriveHeure = this.follower.second;
  }
  private end(): void {
    void this.synchroniseBubble();
    if (this.action.isCancelled) this.action.tellCancellation();
  }

  /** The bubble shows how long the passenger lets the driver wait. */
  private async synchroniseBubble(): Promise<void> {
    const { statut, debutAttente } = this.travelRequest;
    const wasWaiting = this.#isWaiting;
    this.#isWaiting = statut === 'ACCEPTEE' && debutAttente !== undefined;
    if (this.#isWaiting) {
      waitingBubble.showOverlay();
      await waitingBubble.send({ course: this.travelRequest });
      // Only now: the bubble warns a driver who is far away, unless they have been warned.
      if (!wasWaiting) await repository.setPlaySound(true);
    } else if (wasWaiting !== false) {
      waitingBubble.hideOverlay();
      await waitingBubble.send({ reset: true });
    }
  }

  resize(size: number): void {
    this.sheetAtMinimum = size <= SHEET;
  }

  openItineraire(): void {
    this.way.navigate(this.isOver, this.currentFix);
  }

  leave(): void {
    // They have seen the price here, before the message about it has closed.
    if (this.isOver) void endedRides.markSeen(this.travelRequest.id);
    if (this.page.needs.home) goHome();
    else leavePage(this.page);
  }
  /** As long as the ride goes on, the home shell around it has the back key to itself. */
  private back(): boolean {
    if (this.page.host && !this.isOver) return false;
    this.leave();
    return true;
  }
}
