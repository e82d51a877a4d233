// A call that must have its effect once. A reply that was lost says nothing: the platform is asked what has become of it.
import { HttpFailure } from '../data/http';

export class Once<T> {
  #isUnsure = false;
  readonly #find: () => Promise<T | undefined>;

  /** `find` reads what an earlier call has left behind, if it has arrived. */
  constructor(find: () => Promise<T | undefined>) {
    this.#find = find;
  }

  /** Gives what the platform had already; undefined when this call has done it. */
  async send(call: () => Promise<unknown>): Promise<T | undefined> {
    const before = this.#isUnsure ? await this.#find() : undefined;
    if (before !== undefined) return before;
    this.#isUnsure = true;
    try {
      await call();
      this.#isUnsure = false;
      return undefined;
    } catch (error) {
      if (!(error instanceof HttpFailure)) throw error;
      this.#isUnsure = error.isLost;
      // Whoever has waited for long hears of it first.
      const found = error.isLost && !error.isLate ? await this.#find().catch(() => undefined) : undefined;
      if (found === undefined) throw error;
      return found;
    }
  }
}
