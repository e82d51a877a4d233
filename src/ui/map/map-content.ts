// What is drawn and what stands on the map of one screen, whether the map is there or not.
import type { MapMouseEvent, Map as MapView } from 'maplibre-gl';
import type { Place } from '../../lib/distance';
import { arrangeCards } from './geometry';
import type { Aside, Card } from './geometry';
import { TakenPlaces } from './taken-places';

/** Something that the map itself draws. */
export interface Drawing {
  /** Called again when the map has lost all drawings. */
  draw(map: MapView): void;
  remove(map: MapView): void;
}
/** A page element that stands on the map. */
interface Mark {
  place: Place;
  /** A label's size: it moves aside to stay in sight. */
  card?(): Omit<Card, 'x' | 'y'>;
  stand(x: number, y: number, aside?: Aside): void;
}

/** How the screen uses the map. */
interface Use {
  /** The shares of the map that something covers from above and from below. */
  top: number;
  bottom: number;
  turns: boolean;
}

export const degrees = ({ latitude, longitude }: Place): [number, number] => [longitude, latitude];

export class MapContent {
  /** Holds the marks; it lies in the map while there is one, so that a finger on a mark moves the map too. */
  readonly ground = document.createElement('div');
  map: MapView | undefined;
  use: Use = { top: 0, bottom: 0, turns: false };
  onTap: ((place: Place) => void) | undefined;
  private canDraw = false;
  private readonly taken = new TakenPlaces();
  private readonly drawings = new Set<Drawing>([this.taken]);
  private readonly marks = new Set<Mark>();
  private frame = 0;

  addDrawing(drawing: Drawing): () => void {
    this.drawings.add(drawing);
    this.change(drawing.draw);
    return () => {
      this.drawings.delete(drawing);
      this.change(drawing.remove);
    };
  }
  /** Changes something drawn, unless no map is there: then it is drawn anew later. */
  change(work: (map: MapView) => void): void {
    if (this.canDraw) work(this.map!);
  }
  addMark(mark: Mark): () => void {
    this.marks.add(mark);
    this.placeMarks();
    return () => void this.marks.delete(mark);
  }
  placeMarks(): void {
    this.arrange();
    this.updateTaken();
  }
  /** How far one place lies from another on the screen; none while there is no map. */
  pixelsBetween(from: Place, to: Place): { x: number; y: number } | undefined {
    if (!this.map) return undefined;
    const [start, end] = [this.map.project(degrees(from)), this.map.project(degrees(to))];
    return { x: end.x - start.x, y: end.y - start.y };
  }
  /** The height that the labels need above and below their places. */
  get labelHeight(): number {
    return Math.max(0, ...Array.from(this.marks, mark => mark.card?.().height ?? 0));
  }

  enter(map: MapView): void {
    this.map = map;
    map.getCanvasContainer().append(this.ground);
    map.on('move', this.arrange);
    map.on('moveend', this.arrange);
    map.on('moveend', this.updateTaken);
    map.on('click', this.tap);
    map.on('webglcontextlost', this.lose);
    this.placeMarks();
  }
  /** Leaves the map as it was before. */
  leave(): void {
    const map = this.map!;
    map.off('move', this.arrange);
    map.off('moveend', this.arrange);
    map.off('moveend', this.updateTaken);
    map.off('click', this.tap);
    map.off('webglcontextlost', this.lose);
    for (const drawing of this.drawings) this.change(drawing.remove);
    this.map = undefined;
    this.canDraw = false;
  }

  /** The phone has taken the map's graphics: until it has them back, nothing can be drawn. */
  private readonly lose = () => void (this.canDraw = false);

  /** Draws everything on a map that has lost it, or has just become ready for it. */
  drawAll(): void {
    this.canDraw = true;
    for (const drawing of this.drawings) drawing.draw(this.map!);
  }

  private readonly tap = ({ lngLat, originalEvent }: MapMouseEvent) => {
    // What stands on the map takes its own taps.
    if (originalEvent.target !== this.map!.getCanvas()) return;
    const { lat: latitude, lng: longitude } = lngLat.wrap();
    this.onTap?.({ latitude, longitude });
  };

  private readonly updateTaken = () => {
    cancelAnimationFrame(this.frame);
    this.frame = requestAnimationFrame(() => {
      if (!this.map || this.map.isMoving()) return;
      const { left, top } = this.map.getContainer().getBoundingClientRect();
      const boxes = Array.from(this.ground.querySelectorAll(':scope > :not([data-out])'), mark => {
        const { x, y, width, height } = mark.getBoundingClientRect();
        return { x: x - left + width / 2, y: y - top + height / 2, width, height };
      });
      this.taken.update(this.map, boxes);
    });
  };

  private pointOf({ place }: Mark): [x: number, y: number] {
    const { x, y } = this.map!.project(degrees(place));
    // Whole pixels are sharper, but tremble while the map moves.
    return this.map!.isMoving() ? [x, y] : [Math.round(x), Math.round(y)];
  }

  private readonly arrange = () => {
    const { map } = this;
    if (!map) return;
    const standing = Array.from(this.marks, mark => ({ mark, point: this.pointOf(mark) }));
    const labels = standing.filter(({ mark }) => mark.card);
    const cards = labels.map(({ mark, point: [x, y] }) => ({ x, y, ...mark.card!() }));
    const vehicle = standing.find(({ mark }) => !mark.card)?.point;
    const { clientWidth, clientHeight } = map.getContainer();
    const { top, bottom } = this.use;
    const free = { width: clientWidth, top: clientHeight * top, bottom: clientHeight * (1 - bottom) };
    const asides = arrangeCards(cards, free, vehicle && { x: vehicle[0], y: vehicle[1] });
    for (const entry of standing) entry.mark.stand(...entry.point, asides[labels.indexOf(entry)]);
  };
}
