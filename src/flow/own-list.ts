// A list of the driver's own that outlives its screens: read anew behind what stands there, and emptied with the session.
import { makeAutoObservable, observableRef } from 'mobx';
import { connectivity } from '../phone/connectivity';
import { session } from '../services/session';
import { Latest } from './latest';

export class OwnList<T> {
  /** Whether something that turns stands in its place. */
  isLoading = true;
  /** None until the platform has told it once. */
  private told: readonly T[] | undefined;
  /** The last reading has failed. */
  #isOutdated = false;
  readonly #ask: () => Promise<T[]>;
  readonly #latest = new Latest();

  constructor(ask: () => Promise<T[]>) {
    this.#ask = ask;
    makeAutoObservable<this, 'told'>(this, { told: observableRef }, { autoBind: true });
    session.whenEnding(this.empty);
  }

  get items(): readonly T[] {
    return this.told ?? [];
  }
  /** Whether there is nothing to show because the platform could not be asked. */
  get hasFailed(): boolean {
    return !this.isLoading && !this.told;
  }

  /** For a view that shows it: read now, and again once the network is back for want of which nothing new has come. */
  follow(): () => void {
    void this.load(true);
    return connectivity.watch(online => void (online && this.#isOutdated && this.load(this.hasFailed)));
  }

  /** After a failure what was known before stays. */
  async load(isRefresh: boolean): Promise<void> {
    if (isRefresh) this.isLoading = true;
    const read = () =>
      this.#ask().catch((error: unknown) => {
        console.warn(`A list is not up to date. ${String(error)}`);
        return undefined;
      });
    await this.#latest.take(read, this.take);
  }

  /** The driver has just changed something: readings that began before no longer count. */
  change(to: (item: T) => T): void {
    if (!this.told) return;
    this.#latest.drop();
    this.take(this.told.map(to));
  }

  private take(told: readonly T[] | undefined): void {
    this.isLoading = false;
    this.#isOutdated = !told;
    if (told) this.told = told;
  }
  private empty(): void {
    this.#latest.drop();
    this.isLoading = true;
    this.told = undefined;
  }
}
