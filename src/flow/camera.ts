// Where a map looks: a screen's state moves it here, whether the map is there, still loading or given back.
import type { Place } from '../lib/distance';

export interface View {
  centre: Place;
  /** At 0 the whole world is 256 px wide, and each further one doubles it. */
  zoom: number;
  /** Degrees from north. */
  bearing: number;
  tilt: number;
}
type SomeView = Pick<View, 'centre' | 'zoom'> & Partial<View>;
/** A place to look at, several to show at once with a margin around them, in px, or one that must stay in sight. */
export type Move = View | { places: Place[]; margin: number } | { kept: Place; zoom?: number };

export class Camera {
  /** What the map shows first, and what it showed when it was given back. */
  view: View;
  /** The newest move asked for while no map is there. */
  private waiting: Move | undefined;
  private carryOut: ((move: Move) => void) | undefined;

  constructor(view: SomeView) {
    this.view = { bearing: 0, tilt: 0, ...view };
  }

  /** Whether a move happens at once; otherwise the newest one waits for the map. */
  get isReady(): boolean {
    return this.carryOut !== undefined;
  }
  moveTo(centre: Place, zoom: number, bearing = 0, tilt = 0): void {
    this.move({ centre, zoom, bearing, tilt });
  }
  /** Shows all places with a margin, in px, in the part of the map that nothing covers. */
  showAll(places: Place[], margin = 100): void {
    this.move({ places, margin });
  }
  /**
   * Brings a place that moves back to the middle once it has left it, as closely as the map is looked at now, and not while
   * the driver looks elsewhere. Until then the map rests, which spares the phone most of its work. With a zoom it goes there
   * at once, or as soon as there is a map.
   */
  keepInSight(kept: Place, zoom?: number): void {
    const former = this.waiting && 'kept' in this.waiting ? this.waiting : {};
    this.move({ ...former, kept, ...(zoom && { zoom }) });
  }
  private move(move: Move): void {
    if (this.carryOut) this.carryOut(move);
    else this.waiting = move;
  }

  /** The map takes over, and begins with the move that has waited for it. */
  connect(carryOut: (move: Move) => void): void {
    const { waiting } = this;
    this.waiting = undefined;
    this.carryOut = carryOut;
    if (waiting) carryOut(waiting);
  }
  disconnect(view: View): void {
    this.view = view;
    this.carryOut = undefined;
  }
}
