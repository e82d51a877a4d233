// What the idle home screen knows and does: where the driver is, what is around, being online, and how far to search.
import { makeAutoObservable, observableRef, reaction } from 'mobx';
import { repository } from '../../data/repository';
import { Camera } from '../../flow/camera';
import { isSending, send } from '../../flow/errand';
import { orSignInAgain, saying } from '../../flow/errors';
import { followPosition } from '../../tasks/follow-position';
import { goHome } from '../../flow/home';
import { nav } from '../../flow/navigator';
import { openShuttle } from '../../tasks/shuttle';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import { after, every, onReturn } from '../../flow/repeat';
import { appProvider } from '../../holders/AppProvider';
import { profileProvider } from '../../holders/ProfileProvider';
import { tripsProvider } from '../../holders/TripsProvider';
import { userProvider } from '../../holders/UserProvider';
import { placeAt } from '../../lib/distance';
import type { Place } from '../../lib/distance';
import { firstPicture } from '../../lib/first-picture';
import { Stamp } from '../../lib/stamp';
import { t } from '../../lib/translation';
import { clock } from '../../phone/clock';
import { isLocationOff } from '../../phone/permissions';
import type { Fix } from '../../phone/position';
import { visibility } from '../../phone/visibility';
import type { User } from '../../records/account';
import type { LieuZone } from '../../records/ride';
import type { StatisticsDay } from '../../records/statistics';
import { errands } from '../../services/errands/errands';
import { onlineSwitch } from '../../services/errands/home';
import { session } from '../../services/session';

/** The shares of the page's height that the map and the panel take; the panel can be drawn up to the higher one. */
export const MAP = 0.58;
export const PANEL = [0.56, 0.8] as const;
/** Up to this height of the panel the buttons show. */
const ROOM = { mapButtons: 0.63, feedback: 0.65 };
/** No search reaches further, whatever the platform allows. */
const FURTHEST = 20;
/** For so long after a change the switch takes no tap, in ms: the second one of a quick finger would undo the first. */
const STILL = 700;
/** The platform's clock may be some minutes behind the phone's: what it says of the day just then are the figures of the last one. */
const today = () => Stamp.local(clock.now() - 300_000).toDay();
/** A phone that has not found itself by then, in ms, needs the driver's help. */
const PATIENCE = 15_000;

export class _HomeWithoutCourseState {
  readonly camera: Camera;
  /** What the map is for right now: its two buttons choose, and each also gives its choice up again. */
  mapMode: 'position' | 'colleagues' | 'none' = 'position';
  /** Where the driver is; none until the phone has found it. */
  fix: Fix | undefined;
  /** Where the map turns to while the position is missing. */
  #last: Place | undefined;
  /** The share of the page's height that the panel takes. */
  private panel: number = PANEL[0];
  isLost = false;
  sheet: 'rayon' | 'support' | 'pickup' | 'alerts' | undefined;
  /** Today's figures as last known: while they are read again, the old ones stand. */
  statistics: StatisticsDay | undefined;
  /** The day on which they were read. */
  #day = '';
  /** None until the map has turned to them. */
  private around: Reading<User[]> | undefined;
  readonly #zones: Reading<LieuZone[]>;
  readonly #page: Page<'HomeWithoutCourse'>;

  constructor(page: Page<'HomeWithoutCourse'>) {
    this.#page = page;
    this.camera = new Camera({ centre: this.place, zoom: 12 });
    this.#zones = new Reading(page, () => firstPicture.whenComplete().then(repository.zonesCourses));
    makeAutoObservable(this, { camera: false, fix: observableRef, statistics: observableRef }, { autoBind: true });
  }

  get vehicleClass(): string | undefined {
    return profileProvider.autoMoto?.type || undefined;
  }
  /** Where rides are asked for. */
  get zones(): Place[] {
    return (this.#zones.answer ?? []).flatMap(({ departLat, departLng }) => placeAt(departLat, departLng) ?? []);
  }
  get colleagues(): { at: Place; kind: string }[] {
    return (this.around?.answer ?? []).flatMap(({ position: at, taxi_type: kind }) => (at ? { at, kind } : []));
  }
  private get place(): Place {
    return this.fix ?? this.#last ?? appProvider.currentPlace;
  }

  /** What need not be there before the first picture. */
  start(): void {
    const { signal } = this.#page;
    const whenever = <T>(read: () => T, use: (value: T) => void) =>
      reaction(read, use, { fireImmediately: true, signal });
    const during = (read: () => boolean, begin: () => () => void) => {
      let stop = () => {};
      whenever(read, isSo => {
        stop();
        stop = isSo ? begin() : () => {};
      });
    };
    whenever(() => userProvider.statisticsDay, this.showStatistics);
    // Without the day's figures no street pickup can begin: they are asked for until they come. The app may stay open over
    // night, and a new day has its own.
    const isDue = () => this.#day !== today();
    every(this.#page, 10_000, () => isDue() && userProvider.getStatistiquesDay(), { covered: false });
    // A covered page needs no position; it is told the newest one when it comes back.
    during(
      () => !this.#page.resting,
      () => followPosition(this.#page, this.track, { metres: 15, onDenied: this.lose }),
    );
    every(this.#page, 10_000, async () => (await isLocationOff()) && this.lose(), { covered: false });
    during(
      () => !this.fix && !this.#page.resting,
      () => {
        const stop = after(this.#page, PATIENCE, () => (this.isLost = true));
        // It may be found where it was before.
        const stopFinding = followPosition(this.#page, this.track);
        return () => {
          stop();
          stopFinding();
          this.isLost = false;
        };
      },
    );
    // A panel that comes, or goes, stands at its lower height.
    whenever(
      () => userProvider.done,
      () => this.resize(PANEL[0]),
    );
    during(
      () => !userProvider.done,
      () => every(this.#page, 2000, this.checkIfZuriEligle, { covered: false }),
    );
    // Whatever the driver has opened may have begun, changed or ended a trip.
    onReturn(this.#page, () => Promise.all([tripsProvider.loadTrips(), userProvider.getStatistiquesDay()]));
    onReturn(this.#page, this.checkWork);
    // Many have the screen on all day.
    every(this.#page, 300_000, () => visibility.visible() && this.checkWork(), { covered: false });
    tripsProvider.init();
    void firstPicture.whenComplete().then(() => {
      if (this.#page.open) void tripsProvider.loadTrips();
    });
  }

  private showStatistics(statistics: StatisticsDay | undefined): void {
    if (!statistics) return;
    this.statistics = statistics;
    this.#day = today();
  }
  /** Who has missed an offer may be offline, and the office may suspend an account: nobody waits for rides that do not come. */
  private async checkWork(): Promise<void> {
    await Promise.all([userProvider.reloadUserTrivano(), userProvider.done && userProvider.checkEligibleVtc()]);
  }
  private async checkIfZuriEligle(): Promise<void> {
    if (visibility.visible()) await userProvider.checkEligibleVtc();
  }

  // The map

  private track(fix: Fix): void {
    const isFirst = !this.fix;
    this.fix = fix;
    if (isFirst) this.myPositionMarker();
  }
  /** The driver, or a phone whose location is off, tells it no more: no ride is offered until they allow it again. */
  private lose(): void {
    this.#last = this.fix ?? this.#last;
    this.fix = undefined;
  }
  /** Each time the driver's marker has come to rest. */
  followDriver(): void {
    this.camera.moveTo(this.place, 11);
  }
  private myPositionMarker(): void {
    this.camera.moveTo(this.place, 12);
  }

  async showPosition(): Promise<void> {
    this.mapMode = this.mapMode === 'position' ? 'none' : 'position';
    if (this.mapMode === 'none') return;
    this.myPositionMarker();
    await appProvider.initCoord();
  }
  showColleagues(): void {
    this.mapMode = this.mapMode === 'colleagues' ? 'none' : 'colleagues';
    if (this.mapMode === 'none') return;
    if (this.around) void this.around.renew();
    else this.around = new Reading(this.#page, repository.getZentaxiCollegues);
  }

  // What the driver sets

  get isSwitching(): boolean {
    return errands.isUnderWay(onlineSwitch, {});
  }
  /** From a tap on the switch until its outcome has been seen. */
  get isHeld(): boolean {
    return isSending(onlineSwitch, {});
  }
  /** Always asks for the opposite of what is known, however the switch was moved. */
  async changeOnlineStatus(): Promise<void> {
    const online = !userProvider.isOnline;
    await send(
      this.#page,
      onlineSwitch,
      { online },
      {
        wait: t('Modification en cours...'),
        closable: false,
        succeeded: () => new Promise<void>(done => void clock.after(STILL, done)),
        failed: orSignInAgain(saying(t('Une erreur est survenue'))),
      },
    );
  }

  increment(): void {
    const { rayon } = userProvider;
    if (rayon !== undefined && rayon < FURTHEST) void this.updateRayon(rayon + 1);
  }
  decrement(): void {
    const { rayon, minimum } = userProvider;
    if (rayon !== undefined && rayon > minimum) void this.updateRayon(rayon - 1);
  }
  private async updateRayon(rayon: number): Promise<void> {
    const { signal } = session;
    try {
      await repository.updateRayon({ rayon });
      // The next driver on this phone has their own.
      if (signal.aborted) return;
      // Also when another step is under way: that one may fail.
      userProvider.addRayon(rayon);
      this.myPositionMarker();
    } catch (error) {
      console.warn(`The search radius may stay as it is. ${String(error)}`);
      void userProvider.reloadUserRayon();
    }
  }

  // What opens over the screen

  get showsMapButtons(): boolean {
    return this.panel <= ROOM.mapButtons;
  }
  get showsFeedback(): boolean {
    return this.panel <= ROOM.feedback;
  }
  resize(panel: number): void {
    this.panel = panel;
  }
  open(sheet: NonNullable<_HomeWithoutCourseState['sheet']>): void {
    // The sheet shows the bounds as soon as they are known.
    if (sheet === 'rayon') void userProvider.reloadUserRayon();
    this.sheet = sheet;
  }
  close(): void {
    this.sheet = undefined;
  }
  openTrips(): void {
    void nav.push('UpcomingTripsPage');
  }
  /** The next airport ride, or all that were. */
  async openShuttle(): Promise<void> {
    const { shuttle } = tripsProvider;
    if (!shuttle) void nav.push('HistoriqueAeroport', {}, 'slide');
    // The office may have called it off.
    else if (!(await openShuttle(this.#page, shuttle.id ?? 0))) void tripsProvider.loadTrips();
  }
  /** The day of the next school trip, or today. */
  openSchool(): void {
    const dateDepart = Stamp.parse(String(tripsProvider.school?.date_depart));
    void nav.push('HistoriqueKidway', dateDepart && { dateDepart });
  }
  /** The new home screen asks for everything again. */
  refresh(): void {
    goHome('instant');
  }
}
