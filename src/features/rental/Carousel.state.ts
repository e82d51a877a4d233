// Which of several photos is shown: each stands for four seconds, unless somebody is looking.
import { makeAutoObservable } from 'mobx';
import type { Page } from '../../flow/page';
import { every } from '../../flow/repeat';
import { visibility } from '../../phone/visibility';

export class CarouselState {
  current = 0;
  isTouched = false;
  readonly #count: number;

  constructor(page: Page, count: number) {
    this.#count = count;
    makeAutoObservable(this, {}, { autoBind: true });
    if (count > 1) every(page, 4000, this.advance, { covered: false });
  }

  show(photo: number): void {
    this.current = photo;
  }
  touch(isTouched: boolean): void {
    this.isTouched = isTouched;
  }
  private advance(): void {
    if (!this.isTouched && visibility.visible()) this.show((this.current + 1) % this.#count);
  }
}
