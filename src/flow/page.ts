// One open screen: what it was given, how it closes, and everything that must end with it.
import { action, computed, makeObservable, observable } from 'mobx';
import type { Dialog } from './dialogs';
import type { Gives, Needs, ScreenName } from './navigator';

/** How a page comes and goes: from the bottom edge, at once, or the way the phone opens screens. */
export type Transition = 'slide' | 'instant' | 'standard';

/** Something that lies over a page and takes the back key first: a dialog, a sheet, the wait dialog. */
interface Layer {
  /** The back key was pressed while the layer is on top. */
  back(): void;
}

let lastId = 0;

export class Page<N extends ScreenName = ScreenName> {
  readonly id = ++lastId;
  readonly name: N;
  readonly needs: Needs<N>;
  readonly transition: Transition;
  /** The page that shows this one as a part of itself. */
  readonly host: Page | undefined;
  /** Settles on every way out: with the result of `close`, with the page's own outcome, or with undefined. */
  readonly result: Promise<Gives<N> | undefined>;
  open = true;
  /** Covered by another page: it keeps its state, but gives back its map and rests. */
  covered = false;
  /** It closes by itself, perhaps under the driver's finger. */
  vanishes = false;
  /** Layers of this page and of the pages it hosts, the newest last. */
  readonly layers = observable.array<Layer>([], { deep: false });
  readonly dialogs = observable.array<Dialog>([], { deep: false });
  /** What it gives when something else closes it: its work may be done by then, or end later. */
  outcome: Promise<Gives<N> | undefined> | undefined;
  /** The page's own rule for the back key: true when it did something or refuses, false to be closed. */
  onBack: (() => boolean) | undefined;

  private readonly parts = new Set<Page>();
  private readonly ending = new AbortController();
  /** Takes any result, so that a page of one screen is also a page. */
  private settle!: (result: any) => void;

  constructor(name: N, needs: Needs<N>, transition: Transition = 'standard', host?: Page) {
    this.name = name;
    this.needs = needs;
    this.transition = transition;
    this.host = host;
    this.result = new Promise(settle => (this.settle = settle));
    makeObservable(this, { open: observable, covered: observable, resting: computed, end: action });
    host?.parts.add(this);
    // A part ends with the page around it.
    host?.signal.addEventListener('abort', () => this.end(undefined), { signal: this.signal });
  }

  get signal(): AbortSignal {
    return this.ending.signal;
  }
  /** The page of the navigator that this one belongs to: itself, unless it is part of another. */
  get outermost(): Page {
    return this.host ? this.host.outermost : this;
  }
  get resting(): boolean {
    return this.outermost.covered;
  }

  /** Something stops when the page closes, or earlier by the answer, which leaves nothing of it behind. */
  untilClosed(stop: () => void): () => void {
    const end = () => {
      this.signal.removeEventListener('abort', end);
      stop();
    };
    if (this.open) this.signal.addEventListener('abort', end);
    else stop();
    return end;
  }

  /** Puts a layer over the page; the answer takes it away again. */
  addLayer(layer: Layer): () => void {
    const { layers } = this.outermost;
    layers.push(layer);
    return () => void layers.remove(layer);
  }

  /** The back key by the rules of the page's parts, then by its own: true when one of them did something or refuses. */
  back(): boolean {
    return [...this.parts].some(part => part.back()) || this.onBack?.() === true;
  }

  /** Ends the page. Only the navigator and a host call this; screens use `close`. */
  end(result: Gives<N> | undefined): void {
    if (!this.open) return;
    this.open = false;
    this.host?.parts.delete(this);
    this.settle(result ?? this.outcome);
    this.ending.abort();
  }
}
