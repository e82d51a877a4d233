// A list that comes page by page while the driver scrolls.
import { makeAutoObservable, observableRef } from 'mobx';
import type { ProcessState } from '../lib/kinds';
import { Latest } from './latest';

export class PagedList<T> {
  /** What has come so far, in the order of the pages. */
  records: readonly T[] = [];
  state: ProcessState = 'NONE';
  #nextPage = 1;
  readonly #ask: (page: number) => Promise<T[]>;
  readonly #latest = new Latest();

  /** Pages count from 1; one without records tells that there are no more for now. */
  constructor(ask: (page: number) => Promise<T[]>) {
    this.#ask = ask;
    makeAutoObservable(this, { records: observableRef }, { autoBind: true });
  }

  get isLoading(): boolean {
    return this.state === 'LOADING';
  }

  /** Forgets everything, also what is on its way. */
  reset(): void {
    this.#latest.drop();
    this.#nextPage = 1;
    this.records = [];
    this.state = 'NONE';
  }

  /** Begins anew with the first page. */
  async reload(): Promise<void> {
    this.reset();
    await this.load();
  }

  /** The driver has come to the end of the list. After a failure only `reload` goes on. */
  async more(): Promise<void> {
    if (this.state === 'SUCCESS' && this.records.length > 0) await this.load();
  }

  private async load(): Promise<void> {
    this.state = 'LOADING';
    const ask = () =>
      this.#ask(this.#nextPage).catch((error: unknown) => {
        console.warn(`A page of a list was not loaded. ${String(error)}`);
        return undefined;
      });
    await this.#latest.take(ask, this.take);
  }
  private take(page: T[] | undefined): void {
    this.state = page ? 'SUCCESS' : 'ERROR';
    if (!page?.length) return;
    this.#nextPage++;
    this.records = [...this.records, ...page];
  }
}
