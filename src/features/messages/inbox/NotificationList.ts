// The driver's notifications, followed live from the newest on; older ones come while the driver scrolls.
import { makeAutoObservable, observableRef } from 'mobx';
import type { Found } from '../../../data/documents/database';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { AppNotification } from '../../../data/documents/queries';

/** How many come at once: on a slow phone the list would stutter when more do. */
const STEP = 25;
/** More than a screen shows. */
const SCREEN = 15;

const isShown = ({ visible }: AppNotification) => visible !== false;

export class NotificationList {
  /** By their ids, hidden ones too. One that newer ones push out of its step stays here: nothing is ever deleted. */
  private found: ReadonlyMap<string, Found<AppNotification>> = new Map();
  /** The oldest one has come. */
  private isWhole = false;
  readonly #driver: number;
  /** Each step has a live query of its own. */
  readonly #stops: (() => void)[] = [];
  /** The moment at which the next step begins, once the last one has come and was full. */
  #next: Date | undefined;

  constructor(driver: number) {
    this.#driver = driver;
    makeAutoObservable<this, 'found'>(this, { found: observableRef }, { autoBind: true });
  }

  /** The newest first; none while they are on their way. */
  get shown(): Found<AppNotification>[] | undefined {
    const shown = [...this.found.values()].filter(isShown);
    if (shown.length === 0 && !this.isWhole) return undefined;
    return shown.toSorted((a, b) => Number(b.date) - Number(a.date));
  }

  follow(from?: Date, count = STEP): void {
    let isFirst = true;
    const apply = (step: Found<AppNotification>[]) => {
      this.keep(step);
      if (isFirst) this.goOn(step, count, from);
      isFirst = false;
      this.fill(2 * count);
    };
    this.#stops.push(FirebaseAPI.listenNotifications(this.#driver, count, from).listen(apply));
  }
  stop(): void {
    for (const stop of this.#stops.splice(0)) stop();
  }
  private keep(step: Found<AppNotification>[]): void {
    this.found = new Map([...this.found, ...step.map(one => [one.id, one] as const)]);
  }
  /** The driver may have put away all that there was: a long past is looked through in ever larger steps. */
  private fill(count: number): void {
    if ([...this.found.values()].filter(isShown).length < SCREEN) this.more(count);
  }
  private goOn(step: Found<AppNotification>[], count: number, from?: Date): void {
    const last = step.at(-1)?.date;
    // A whole step of one moment would lead to itself.
    const hasMore = step.length === count && Number(last) !== Number(from);
    this.#next = hasMore ? last : undefined;
    this.isWhole = !hasMore;
  }

  /** The driver has put them away: one that newer ones have pushed out of its step would not tell. */
  hide(ids: readonly string[]): void {
    this.keep(ids.flatMap(id => this.found.get(id) ?? []).map(one => ({ ...one, visible: false })));
    this.fill(STEP);
  }

  more(count = STEP): void {
    const from = this.#next;
    this.#next = undefined;
    if (from) this.follow(from, count);
  }
}
