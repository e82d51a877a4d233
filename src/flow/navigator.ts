// The stack of open pages: lower ones stay alive, and every promise of a page settles however it is left.
import { makeAutoObservable } from 'mobx';
import { Page, type Transition } from './page';

/** Every screen with what it needs and what it gives back; filled where the screens are listed. */
// eslint-disable-next-line typescript/no-empty-object-type
export interface Screens {}
export type ScreenName = keyof Screens;
type Row<N extends ScreenName> = Screens[N] extends { needs: infer A; gives: infer B } ? { needs: A; gives: B } : never;
export type Needs<N extends ScreenName> = Row<N>['needs'];
export type Gives<N extends ScreenName> = Row<N>['gives'];

/** What stands above everything else, whatever else opens, closes or leads home: the highest in front. */
const ranks: { readonly [name in ScreenName]?: number } = {
  VoiceCallerScreen: 1,
  // Whoever calls the driver while they call somebody else waits in front.
  VoiceCallScreen: 2,
  ShowCourseAppLaunch: 3,
};
const rankOf = ({ name }: Page) => ranks[name] ?? 0;

type Open<N extends ScreenName> =
  // A screen whose needs may all be left out is opened by its name alone.
  object extends Needs<N> ? [needs?: Needs<N>, transition?: Transition] : [needs: Needs<N>, transition?: Transition];

export class Navigator {
  /** From the first page to the one in front. */
  pages: Page[] = [];

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
  }

  get top(): Page | undefined {
    return this.pages.at(-1);
  }
  isOnTop(page: Page): boolean {
    return page.open && this.top === page.outermost;
  }
  shows(name: ScreenName): boolean {
    return this.top?.name === name;
  }
  /** Something else lies over the page by now; a call or a ride offer goes by itself. */
  isLeft({ outermost }: Page): boolean {
    return this.pages.slice(this.pages.indexOf(outermost) + 1).some(page => rankOf(page) === 0);
  }

  #opened<N extends ScreenName>(name: N, [needs, transition]: Open<N>): Page<N> {
    return new Page(name, (needs ?? {}) as Needs<N>, transition);
  }

  /** Opens a screen above the others, but for those of a higher rank; the answer is what it closes with. */
  push<N extends ScreenName>(name: N, ...given: Open<N>): Promise<Gives<N> | undefined> {
    const page = this.#opened(name, given);
    this.set([...this.pages, page]);
    return page.result;
  }

  /** Opens a screen in the place of the given page, wherever in the stack that is; does nothing once it has closed. */
  replace<N extends ScreenName>(old: Page, name: N, ...given: Open<N>): Promise<Gives<N> | undefined> {
    const at = this.pages.indexOf(old.outermost);
    if (!old.open || at < 0) return Promise.resolve(undefined);
    const page = this.#opened(name, given);
    this.set(this.pages.with(at, page));
    return page.result;
  }

  /** Closes everything but what has a higher rank, and starts anew with one screen. */
  clearTo<N extends ScreenName>(name: N, ...given: Open<N>): Promise<Gives<N> | undefined> {
    const page = this.#opened(name, given);
    this.set([page, ...this.pages.filter(other => rankOf(other) > rankOf(page))]);
    return page.result;
  }
  /** Closes everything, whatever its rank, and starts anew with one screen. */
  restart<N extends ScreenName>(name: N, ...given: Open<N>): Promise<Gives<N> | undefined> {
    const page = this.#opened(name, given);
    this.set([page]);
    return page.result;
  }
  /** Closes all pages above the first one, but for those of a higher rank. */
  backToFirst(): void {
    const [first] = this.pages;
    if (first) this.set([first, ...this.pages.slice(1).filter(page => rankOf(page) > rankOf(first))]);
  }

  /** Closes this page, and no other; the first page stays. */
  close<N extends ScreenName>(page: Page<N>, result?: Gives<N>): void {
    const frame = page.outermost;
    if (!page.open || this.pages[0] === frame) return;
    page.end(result);
    this.set(this.pages.filter(other => other !== frame));
  }

  /** Closes this page; where nothing lies beneath it, the given screen takes its place. */
  leave<N extends ScreenName>(page: Page, otherwise: N, ...given: Open<N>): void {
    if (!page.open) return;
    if (this.pages[0] === page.outermost) void this.replace(page, otherwise, ...given);
    else this.close(page);
  }

  /** The back key: the top layer, the page's own rule, then the page. False when only leaving the app is left. */
  back(): boolean {
    const page = this.top;
    if (!page) return false;
    const layer = page.layers.at(-1);
    if (layer) {
      layer.back();
      return true;
    }
    if (page.back()) return true;
    if (this.pages.length === 1) return false;
    this.close(page);
    return true;
  }

  private set(wanted: Page[]): void {
    const pages = wanted.toSorted((a, b) => rankOf(a) - rankOf(b));
    const closed = this.pages.filter(page => !pages.includes(page));
    this.pages = pages;
    closed.forEach(page => page.end(undefined));
    pages.forEach((page, index) => (page.covered = index < pages.length - 1));
  }
}

export const nav = new Navigator();
