// Counts 3, 2, 1, "GO!", a second each, and then lets the page's opener act, unless the driver calls it off.
import { makeAutoObservable } from 'mobx';
import type { Page } from '../../flow/page';
import { after } from '../../flow/repeat';

export class _CountdownPageState {
  /** What is left of the count; 0 is "GO!". */
  count = 3;
  readonly #page: Page<'CountdownPage'>;
  #stop: () => void;

  constructor(page: Page<'CountdownPage'>) {
    this.#page = page;
    makeAutoObservable(this, {}, { autoBind: true });
    this.#stop = after(page, 1000, this.next);
  }

  private next(): void {
    if (this.count === 0) {
      this.#page.needs.end(this.#page);
      return;
    }
    this.count--;
    this.#stop = after(this.#page, 1000, this.next);
  }

  close(): void {
    this.#stop();
    this.#page.needs.close(this.#page);
  }
}
