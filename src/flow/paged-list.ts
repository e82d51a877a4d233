// A list of the driver's that comes page by page while they scroll.
import { makeAutoObservable } from 'mobx';
import { session } from '../services/session';
import { Reading } from './reading';

export class PagedList<T> {
  readonly pages: Reading<readonly T[][]>;

  /** Pages count from 1; one without records tells that there are no more for now. */
  constructor(ask: (page: number) => Promise<T[]>) {
    this.pages = new Reading(session, async () => {
      const pages = this.pages.answer ?? [];
      const next = await ask(pages.length + 1);
      return next.length ? [...pages, next] : pages;
    });
    makeAutoObservable(this, { pages: false }, { autoBind: true });
  }

  get records(): readonly T[] {
    return this.pages.answer?.flat() ?? [];
  }

  async reload(): Promise<void> {
    this.pages.forget();
    await this.pages.load();
  }
  async more(): Promise<void> {
    if (this.records.length > 0 && !this.pages.isAsking) await this.pages.load();
  }
}
