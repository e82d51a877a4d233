// The street pickup in progress: kept in step with the platform, drawn as it is driven, paused and ended by its driver.
import { makeAutoObservable, observableRef, when } from 'mobx';
import { Camera } from '../../flow/camera';
import { confirm } from '../../flow/dialogs';
import { sharePosition } from '../../tasks/follow-position';
import { isResting, send } from '../../flow/errand';
import { orSignInAgain, saying } from '../../flow/errors';
import { goHome } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { after } from '../../flow/repeat';
import { metresBetween } from '../../lib/distance';
import type { Place } from '../../lib/distance';
import { differenceEnHeuresMinutesSecondes } from '../../lib/formats';
import { Stamp } from '../../lib/stamp';
import { t } from '../../lib/translation';
import { links } from '../../phone/links';
import type { Fix } from '../../phone/position';
import type { DemandeCourse } from '../../records/ride';
import type { Lieu } from '../../records/trip';
import { isShown, rideStep } from '../../services/errands/rides';
import { finishPickup } from './finish-pickup';
import { createRideFollower, rememberRide } from './ride-follower';
import type { RideFollower } from './ride-follower';

/** In metres. Shorter moves are the trembling of a position at rest. */
const STEP = 10;
const CLOSE = 15;

/**
 * The line on the map grows by so many points at a time: each new picture costs the phone more than all else on this screen,
 * and the vehicle hides what is missing.
 */
const STRETCH = 5;

const placeOf = ({ latitude = 0, longitude = 0 }: Lieu): Place => ({ latitude, longitude });

export class _ClickCollectState {
  readonly follower: RideFollower;
  readonly camera: Camera;
  depart: Place;
  /** The way driven since the screen has opened, and as far as the map shows it. */
  readonly tracePoints: Place[] = [];
  traceLine: readonly Place[] = [];
  currentFix: Fix | undefined;
  readonly #page: Page<'ClickCollect'>;

  constructor(page: Page<'ClickCollect'>) {
    const { course, depart } = page.needs;
    this.#page = page;
    this.follower = createRideFollower(page, course);
    this.depart = placeOf(depart);
    this.camera = new Camera({ centre: this.depart, zoom: CLOSE });
    makeAutoObservable(
      this,
      {
        follower: false,
        camera: false,
        depart: observableRef,
        tracePoints: false,
        traceLine: observableRef,
        currentFix: observableRef,
      },
      { autoBind: true },
    );
    page.onBack = this.back;
    this.frame();
    this.follower.follow({ end: this.end });
    // The opener told where the phone was; the platform knows the place.
    when(() => this.follower.isRead, this.reloadMarkers, { signal: page.signal });
    rememberRide(page, this.follower);
    sharePosition(page, 'collect-click', this.track);
  }

  get ride(): DemandeCourse {
    return this.follower.record;
  }
  get statut(): string {
    return this.ride.statut;
  }
  get isOver(): boolean {
    return this.follower.isOver;
  }
  get lieuDepart(): string {
    return this.ride.lieuDepart;
  }
  get lieuArrive(): string {
    return this.#page.needs.course.lieuArrive;
  }
  /** Does not change before the end: then it is where the driver stands. */
  get arrivee(): Place {
    const { arriveeLat, arriveeLng } = this.#page.needs.course;
    return { latitude: arriveeLat, longitude: arriveeLng };
  }
  get elapsed(): string {
    const now = Stamp.local(this.follower.second);
    return differenceEnHeuresMinutesSecondes(Stamp.parse(this.ride.dateHeureDepart ?? '') ?? now, now);
  }

  private reloadMarkers(): void {
    this.depart = { latitude: this.ride.departLat, longitude: this.ride.departLng };
    this.frame();
  }
  /** Shows where the ride begins and ends, until the map follows the driver. */
  private frame(): void {
    if (!this.currentFix) this.camera.showAll([this.depart, this.arrivee]);
  }

  private track(fix: Fix): void {
    this.currentFix = fix;
    this.setPolylines(fix);
    this.camera.moveTo(fix, CLOSE);
  }
  private setPolylines({ latitude, longitude }: Place): void {
    const place = { latitude, longitude };
    const last = this.tracePoints.at(-1);
    if (last && metresBetween(last, place) < STEP) return;
    const length = this.tracePoints.push(place);
    if (length % STRETCH === 2) this.traceLine = this.tracePoints.slice();
  }

  openItineraire(): void {
    const { arriveeLat, arriveeLng, lieuArrive } = this.ride;
    const point = `${arriveeLat},${arriveeLng}`;
    links.open(`geo:${point}?q=${point}(${encodeURIComponent(lieuArrive)})`);
  }

  pauseInit(): Promise<void> {
    const question = t('Voulez-vous vraiment activer la pause ?');
    return this.change(question, 'pausePickup', t('Course en pause.'));
  }
  pauseEnd(): Promise<void> {
    const question = t('Voulez-vous vraiment terminer la pause ?');
    return this.change(question, 'endPickupPause', t('Pause terminée.'));
  }
  private async change(question: string, step: 'pausePickup' | 'endPickupPause', done: string): Promise<void> {
    // What an earlier tap has asked for may show under the question.
    if (!(await this.confirm(question)) || isShown(step, this.ride)) return;
    const given = { courseId: this.ride.id ?? 0, step };
    await send(this.#page, rideStep, given, {
      shows: () => isShown(step, this.ride),
      taken: () => void this.follower.read(),
      succeeded: () => void showMessage(done, 'success'),
      failed: orSignInAgain(saying(t('Une erreur est survenue'))),
    });
  }
  get isResting(): boolean {
    return isResting(rideStep, { courseId: this.ride.id ?? 0 });
  }

  async sendCurrentPosition(): Promise<void> {
    if (!(await this.confirm(t('Voulez-vous vraiment terminer la course ?')))) return;
    await finishPickup(this.#page, this.follower, this.showDetails);
  }

  private async confirm(message: string): Promise<boolean> {
    const answer = await confirm(this.#page, { title: 'Information', message, outside: true });
    // The ride may have ended under the question.
    return answer === true && !this.isOver;
  }

  /** The readings say that the ride is over; one more has all its figures, and is asked for until it comes. */
  private async end(): Promise<void> {
    if (!(await this.follower.read())) after(this.#page, 1000, this.end);
    else if (this.statut === 'TERMINEE' && this.#page.open) this.showDetails(this.ride);
  }
  private showDetails(travelRequest: DemandeCourse): void {
    const polylines = this.tracePoints;
    void nav.replace(this.#page, 'PickupDetails', {
      travelRequest,
      fromHistory: false,
      // A single point is no way to be shown: the roads will do.
      ...(polylines.length > 1 && { polylines }),
    });
  }

  leave(): void {
    goHome();
  }
  /** As long as the ride goes on there is no way back; a home shell around it has the key to itself. */
  private back(): boolean {
    if (!this.isOver) return this.#page.host === undefined;
    this.leave();
    return true;
  }
}
