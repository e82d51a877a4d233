// Which picture of a guide is on, and what time and a finger do to it. All pictures play once on each of as many pages.
import { makeAutoObservable, observableRef } from 'mobx';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';

interface Place {
  readonly page: number;
  readonly picture: number;
}

/** A finger that stays longer than this, in ms, has only held the picture. */
const TAP = 400;
/** A slower swipe, in widths of the screen a ms, has to reach a third of it. */
const QUICK = 0.0007;

export class _StoriesState {
  /** A new object gives the picture its whole time again. */
  now: Place = { page: 0, picture: 0 };
  /** The place on the page that comes into view. */
  coming: Place | undefined;
  /** How far the finger has turned the pages, from -1 (the one before) to 1 (the next one). */
  carried = 0;
  /** Where the pages turn by themselves. */
  target: -1 | 0 | 1 | undefined;
  /** The last picture of the last page has had its time. */
  over = false;
  readonly loaded = new Set<number>();
  readonly missing = new Set<number>();

  private finger: { x: number; time: number } | undefined;
  readonly #page: Page;
  readonly #last: number;

  constructor(page: Page, pictures: number) {
    this.#page = page;
    // Only the × leads out, so that no slip of the hand ends the guide.
    page.onBack = () => true;
    this.#last = pictures - 1;
    makeAutoObservable<this, 'finger'>(
      this,
      { now: observableRef, coming: observableRef, finger: observableRef },
      { autoBind: true },
    );
  }

  /** Time goes on only for a picture that can be seen, and while no finger holds it. */
  get runs(): boolean {
    return !this.finger && this.target === undefined && !this.over && this.loaded.has(this.now.picture);
  }

  forward(): void {
    const { page, picture } = this.now;
    if (picture < this.#last) this.show({ page, picture: picture + 1 });
    else if (page < this.#last) this.turn(1, 0);
    else this.over = true;
  }

  private back(): void {
    const { page, picture } = this.now;
    if (picture === 0 && page > 0) this.turn(-1, this.#last);
    else this.show({ page, picture: Math.max(0, picture - 1) });
  }

  private show(place: Place): void {
    this.now = place;
    this.over = false;
    // What the network did not bring ahead of time may come now.
    this.missing.clear();
  }

  private turn(by: -1 | 1, picture: number): void {
    this.coming = { page: this.now.page + by, picture };
    this.target = by;
  }

  settle(): void {
    if (this.target && this.coming) this.show(this.coming);
    this.coming = undefined;
    this.target = undefined;
    this.carried = 0;
  }

  /** A finger comes down; `x` is its place from 0 (left edge) to 1, `time` is in ms. */
  press(x: number, time: number): void {
    if (this.target === undefined) this.finger = { x, time };
  }

  move(x: number): void {
    if (!this.finger) return;
    const by = this.finger.x - x;
    if (!this.carried && Math.abs(by) < 0.03) return;
    const page = this.now.page + Math.sign(by);
    const isPage = page >= 0 && page <= this.#last;
    if (this.coming?.page !== page) this.coming = isPage ? { page, picture: 0 } : undefined;
    this.carried = isPage ? Math.max(-1, Math.min(1, by)) : by / 4;
  }

  lift(x: number, time: number): void {
    const { finger, carried } = this;
    this.finger = undefined;
    if (!finger) return;
    if (carried) {
      const isFar = Math.abs(carried) > 1 / 3 || Math.abs(carried) / (time - finger.time) > QUICK;
      this.target = isFar && this.coming ? (carried > 0 ? 1 : -1) : 0;
    } else if (time - finger.time < TAP) {
      if (x < 0.5) this.back();
      else this.forward();
    }
  }

  /** The finger scrolls the page instead. */
  drop(): void {
    this.finger = undefined;
    if (this.carried) this.target = 0;
  }

  close(): void {
    nav.close(this.#page);
  }

  load(picture: number): void {
    this.loaded.add(picture);
  }
  miss(picture: number): void {
    this.missing.add(picture);
  }
  retry(): void {
    this.missing.clear();
  }
}
