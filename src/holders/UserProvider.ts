// The signed-in driver's live state: online or not, search radius, eligibility, today's figures, validation of the account.
import { makeAutoObservable, runInAction } from 'mobx';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { clock } from '../phone/clock';
import type { AccountValidation, AutoMoto, User } from '../records/account';
import type { StatisticsDay } from '../records/statistics';
import { Lieu } from '../records/trip';
import { session } from '../services/session';
import { profileProvider } from './ProfileProvider';

type Bounds = Awaited<ReturnType<typeof repository.bornesDistancesVtc>>;
type State = Awaited<ReturnType<typeof repository.checkIfOnline>>;

export class UserProvider {
  /** Whether the driver takes rides, as last stored on the phone. */
  isOnline: boolean | undefined;
  /** Whether the driver may use the platform, and the date that came with that answer. */
  done = true;
  date: string | undefined;
  /** The search radius and its bounds, in kilometres. */
  rayon: number | undefined;
  minimum = 0;
  maximum = 0;
  /** How far the driver's admission to school transport has come. */
  kidwayStatus: string | undefined;
  statisticsDay: StatisticsDay | undefined;
  accountValidation: AccountValidation | undefined;
  /** Where the driver's last carpool trips began and ended. */
  memorySearchList: Lieu[] = [];
  memoryArriverSearchList: Lieu[] = [];
  /** What the driver has seen to since the app started: the platform's own record may take a while to say so. */
  #completed: Partial<AccountValidation> = {};
  #validationsAsked = 0;
  /** Questions for the day's figures: how many were asked, and the newest one that was answered. */
  #statistics = { asked: 0, answered: 0 };
  /** How often the driver has changed what the platform keeps of them. */
  #changes = 0;
  /** Anew for each time that the platform has to be asked until it answers. */
  #asking = {};
  /** Until when that counts as new which was asked for ahead of a home screen: 0 until all has come, none after a failure. */
  #ahead: { until: number } | undefined;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
    session.whenEnding(this.empty);
  }

  get user(): User | undefined {
    return session.user;
  }
  get autoMoto(): AutoMoto | undefined {
    return profileProvider.autoMoto;
  }

  /** Brings everything up to date that the home screen shows of the driver. */
  async init(): Promise<void> {
    this.statisticsDay = undefined;
    const rest = Promise.all([this.getStatistiquesDay(), this.checkEligibleVtc()]);
    // Also on a slow line, and without an answer, the driver must be able to go online.
    const stopWaiting = clock.after(3000, this.showKept);
    let hasAnswered = false;
    await this.readOnline(async ({ online, kidway }) => {
      hasAnswered = true;
      this.kidwayStatus = kidway;
      this.isOnline = online;
      await repository.setOnlineStatus(online);
    });
    stopWaiting();
    await this.showKept();
    if (!hasAnswered) void this.askForOnline();
    await rest;
  }
  /** Before a home screen opens, which then shows it at once, and need not ask again. */
  async askAhead(): Promise<void> {
    if (!session.signedIn) return;
    const until = clock.now() + 5000;
    const ahead = (this.#ahead = { until: 0 });
    await this.init();
    ahead.until = until;
  }
  /** Whether all of it has come, and is new. It counts once: a home screen that opens later asks for itself. */
  takeAhead(): boolean {
    const until = this.#ahead?.until ?? 0;
    this.#ahead = undefined;
    return clock.now() < until;
  }
  /** What the phone keeps counts until the platform has answered, even where its memory is the slower one. */
  showKept(): Promise<void> {
    return this.ask(repository.getOnlineStatus, online => (this.isOnline ??= online));
  }

  reloadUserRayon(): Promise<void> {
    return this.readOnline(() => undefined);
  }
  addRayon(kilometres: number): void {
    this.#changes++;
    this.rayon = kilometres;
  }
  reloadUserTrivano(): Promise<void> {
    return this.ask(repository.checkIfOnline, ({ kidway }) => (this.kidwayStatus = kidway));
  }
  /** The platform has taken it. */
  async setOnline(online: boolean): Promise<void> {
    this.#changes++;
    await repository.setOnlineStatus(online);
    await this.getOnlineStatus();
  }
  /** After a change whose answer was lost: takes over what the platform says, and tells whether it has said anything. */
  async checkOnline(): Promise<boolean> {
    const changes = this.#changes;
    let hasAnswered = false;
    const read = () =>
      repository.checkIfOnline().catch((error: unknown) => {
        // A refusal is an answer, too: the next one would be the same.
        hasAnswered = !(error instanceof HttpFailure && error.isLost);
        throw error;
      });
    await this.ask(read, async ({ online }) => {
      hasAnswered = true;
      // On a slow network the driver may have been faster.
      if (changes === this.#changes) await this.setOnline(online);
    });
    return hasAnswered;
  }
  /** Until the platform has answered, whatever the driver opens meanwhile: online only here, they would wait for no rides. */
  async askForOnline(): Promise<void> {
    const asking = (this.#asking = {});
    do await new Promise<void>(done => void clock.after(5000, done));
    while (session.signedIn && asking === this.#asking && !(await this.checkOnline()));
  }
  getOnlineStatus(): Promise<void> {
    return this.ask(repository.getOnlineStatus, online => (this.isOnline = online));
  }
  /** Two questions may cross: only the answer to the newest one counts. */
  checkAccountValidate(): Promise<void> {
    const asked = ++this.#validationsAsked;
    return this.ask(repository.checkAccountValidate, validation => {
      if (asked === this.#validationsAsked) this.accountValidation = { ...validation, ...this.#completed };
    });
  }
  /** The driver has seen to these parts of the account: nobody asks for them again until the app starts anew. */
  complete(parts: Partial<AccountValidation> | undefined): void {
    // They have signed out meanwhile, and the next driver has to be asked.
    if (!session.signedIn) return;
    this.#completed = { ...this.#completed, ...parts };
    if (this.accountValidation) this.accountValidation = { ...this.accountValidation, ...parts };
  }
  /** On a slow line an older answer may come last: it would bring back points that are spent. */
  getStatistiquesDay(): Promise<void> {
    const asked = ++this.#statistics.asked;
    return this.ask(repository.getStatisticsDay, statistics => {
      if (asked < this.#statistics.answered) return;
      this.#statistics.answered = asked;
      this.statisticsDay = statistics;
    });
  }
  checkEligibleVtc(): Promise<void> {
    return this.ask(repository.eligibleVtc, ({ Done, date }) => {
      this.done = Done;
      this.date = date;
    });
  }

  getMemorySearchList(): Promise<void> {
    return this.ask(repository.getMemorySearchResult, places => (this.memorySearchList = places.map(readPlace)));
  }
  getMemoryArriverSearchList(): Promise<void> {
    return this.ask(
      repository.getMemoryArriverSearchResult,
      places => (this.memoryArriverSearchList = places.map(readPlace)),
    );
  }
  async setMemorySearchList(place: Lieu): Promise<void> {
    await repository.setMemorySearchResult(withPlace(await repository.getMemorySearchResult(), place));
    await this.getMemorySearchList();
  }
  async setMemoryArriverSearchList(place: Lieu): Promise<void> {
    await repository.setMemoryArriverSearchResult(withPlace(await repository.getMemoryArriverSearchResult(), place));
    await this.getMemoryArriverSearchList();
  }

  /** The radius is measured by bounds that the platform may have changed. */
  private readOnline(use: (state: State) => unknown): Promise<void> {
    const read = async (): Promise<[Bounds, State]> => {
      const changes = this.#changes;
      const answers = await Promise.all([repository.bornesDistancesVtc(), repository.checkIfOnline()]);
      // On a slow network the driver may have been faster: the answer is then older than what they have set.
      return changes === this.#changes ? answers : read();
    };
    return this.ask(read, async ([{ minimum, maximum }, state]) => {
      this.minimum = minimum;
      this.maximum = maximum;
      const rayon = state.rayon ?? 0;
      const fits = rayon !== 0 && rayon >= minimum && rayon <= maximum;
      this.rayon = fits ? rayon : minimum;
      await use(state);
      if (!fits) await repository.updateRayon({ rayon: minimum });
    });
  }

  /** Asks for something of the driver and takes it over; after a failure, or a sign-out meanwhile, all stays as it is. */
  private async ask<T>(call: () => Promise<T>, use: (answer: T) => unknown): Promise<void> {
    if (!session.signedIn) return;
    const { signal } = session;
    try {
      const answer = await call();
      if (!signal.aborted) await runInAction(() => use(answer));
    } catch (error) {
      this.#ahead = undefined;
      console.warn(`The driver's state is not up to date. ${String(error)}`);
    }
  }

  private empty(): void {
    this.#asking = {};
    this.#ahead = undefined;
    this.#completed = {};
    this.done = true;
    this.isOnline = this.date = this.rayon = this.kidwayStatus = undefined;
    this.statisticsDay = this.accountValidation = undefined;
    this.memorySearchList = this.memoryArriverSearchList = [];
  }
}

const readPlace = (place: string): Lieu => Lieu.fromJson(JSON.parse(place));
const withPlace = (places: string[], place: Lieu): string[] => [
  ...new Set([...places, JSON.stringify(Lieu.toJson(place))]),
];

export const userProvider = new UserProvider();
