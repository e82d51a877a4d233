// The signed-in driver's live state: online or not, search radius, eligibility, today's figures, validation of the account.
import { makeAutoObservable, observableRef, reaction } from 'mobx';
import { repository } from '../data/repository';
import { Reading } from '../flow/reading';
import { clock } from '../phone/clock';
import type { AccountValidation } from '../records/account';
import type { StatisticsDay } from '../records/statistics';
import { Lieu } from '../records/trip';
import { onlineSwitch } from '../services/errands/home';
import { session } from '../services/session';

type State = Awaited<ReturnType<typeof repository.checkIfOnline>>;

export class UserProvider {
  /** Soon again where it does not come: online only here, a driver would wait for no rides. */
  readonly #state = new Reading(session, () => repository.checkIfOnline(), 5000);
  readonly #bounds = new Reading(session, () => repository.bornesDistancesVtc());
  readonly #eligibility = new Reading(session, () => repository.eligibleVtc());
  readonly #statistics = new Reading(session, () => repository.getStatisticsDay());
  readonly #home = [this.#state, this.#bounds, this.#eligibility, this.#statistics];
  readonly #validation = new Reading(session, () => repository.checkAccountValidate());
  /** What the phone keeps counts until the platform has answered. */
  readonly #wasOnline = new Reading(session, () => repository.getOnlineStatus());
  /** What the driver has seen to since the app started: the platform's own record may take a while to say so. */
  private completed: Partial<AccountValidation> = {};
  #asked: Promise<void> | undefined;
  /** Until when that counts as new which was asked for ahead of a home screen. */
  #aheadUntil = 0;

  constructor() {
    makeAutoObservable<this, 'completed'>(this, { completed: observableRef }, { autoBind: true });
    session.whenEnding(() => (this.completed = {}));
    onlineSwitch.taken = ({ online }) => this.setOnline(online);
    reaction(
      () => this.isOnline,
      online => online !== undefined && void repository.setOnlineStatus(online),
    );
    reaction(() => this.rayon !== undefined && this.rayon !== this.#state.answer?.rayon, this.correctRayon);
  }

  get isOnline(): boolean | undefined {
    return this.#state.answer?.online ?? this.#wasOnline.answer;
  }
  /** How far the driver's admission to school transport has come. */
  get kidwayStatus(): string | undefined {
    return this.#state.answer?.kidway;
  }
  /** The search radius and its bounds, in kilometres. The platform may have changed them: too wide a search becomes the narrowest. */
  get rayon(): number | undefined {
    if (!this.#state.answer || !this.#bounds.answer) return undefined;
    const { rayon = 0 } = this.#state.answer;
    return rayon >= this.minimum && rayon <= this.maximum ? rayon : this.minimum;
  }
  get minimum(): number {
    return this.#bounds.answer?.minimum ?? 0;
  }
  get maximum(): number {
    return this.#bounds.answer?.maximum ?? 0;
  }
  /** Whether the driver may use the platform, and the date that came with that answer. */
  get done(): boolean {
    return this.#eligibility.answer?.Done ?? true;
  }
  get date(): string | undefined {
    return this.#eligibility.answer?.date;
  }
  get statisticsDay(): StatisticsDay | undefined {
    return this.#statistics.answer;
  }
  get accountValidation(): AccountValidation | undefined {
    const { answer } = this.#validation;
    return answer && { ...answer, ...this.completed };
  }

  /** Brings everything up to date that the home screen shows of the driver. */
  async init(): Promise<void> {
    this.#statistics.forget();
    await Promise.all([this.#wasOnline, ...this.#home].map(reading => reading.renew()));
  }
  /** Before a home screen opens, which then shows it at once, and need not ask again. */
  async prefetch(): Promise<void> {
    this.#aheadUntil = clock.now() + 5000;
    await this.init();
  }
  /** Whether all of it has come, and is new. It counts once: a home screen that opens later asks for itself. */
  claimPrefetched(): boolean {
    const isNew = clock.now() < this.#aheadUntil;
    this.#aheadUntil = 0;
    return isNew && this.#home.every(({ answer, isAsking, isOutdated }) => answer && !isAsking && !isOutdated);
  }

  async reloadUserRayon(): Promise<void> {
    await Promise.all([this.#state.renew(), this.#bounds.renew()]);
  }
  addRayon(rayon: number): void {
    this.change({ rayon });
  }
  reloadUserTrivano(): Promise<void> {
    return this.#state.renew();
  }
  setOnline(online: boolean): void {
    this.#wasOnline.put(online);
    this.change({ online });
  }
  getOnlineStatus(): Promise<void> {
    return this.#wasOnline.renew();
  }
  /** Settles with the newest question: a tapped notification asks, too, and then an older answer no longer counts. */
  checkAccountValidate(): Promise<void> {
    const asked: Promise<void> = this.#validation.renew().then(() => (asked === this.#asked ? undefined : this.#asked));
    return (this.#asked = asked);
  }
  /** The driver has seen to these parts of the account: nobody asks for them again until the app starts anew. */
  complete(parts: Partial<AccountValidation> | undefined): void {
    // They have signed out meanwhile, and the next driver has to be asked.
    if (session.signedIn) this.completed = { ...this.completed, ...parts };
  }
  getStatistiquesDay(): Promise<void> {
    return this.#statistics.renew();
  }
  checkEligibleVtc(): Promise<void> {
    return this.#eligibility.renew();
  }

  async setMemorySearchList(place: Lieu): Promise<void> {
    await repository.setMemorySearchResult(withPlace(await repository.getMemorySearchResult(), place));
  }
  async setMemoryArriverSearchList(place: Lieu): Promise<void> {
    await repository.setMemoryArriverSearchResult(withPlace(await repository.getMemoryArriverSearchResult(), place));
  }

  /** What is on its way is older than what the driver has set. */
  private change(part: Partial<State>): void {
    const { answer, isAsking, isOutdated } = this.#state;
    if (answer) this.#state.put({ ...answer, ...part });
    else this.#state.forget();
    if (isAsking || isOutdated) void this.#state.renew();
  }
  private correctRayon(isOff: boolean): void {
    const { rayon } = this;
    if (!isOff || rayon === undefined) return;
    this.addRayon(rayon);
    repository
      .updateRayon({ rayon })
      .catch(error => console.warn(`The search radius is not corrected. ${String(error)}`));
  }
}

const withPlace = (places: string[], place: Lieu): string[] => [
  ...new Set([...places, JSON.stringify(Lieu.toJson(place))]),
];

export const userProvider = new UserProvider();
