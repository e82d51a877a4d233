// Finds what lies near a place without looking at everything.
import { between, gap, type Flat } from './geometry';

export class Grid<T> {
  readonly #cells = new Map<number, T[]>();
  readonly #size: number;

  constructor(size: number) {
    this.#size = size;
  }

  #visit(a: Flat, b: Flat, margin: number, visit: (key: number) => void) {
    const steps = Math.max(1, Math.ceil(gap(a, b) / this.#size / 4));
    const cell = (value: number) => Math.floor(value / this.#size);
    for (let step = 0; step < steps; step++) {
      const from = steps === 1 ? a : between(a, b, step / steps);
      const to = steps === 1 ? b : between(a, b, (step + 1) / steps);
      const [south, north] = [cell(Math.min(from[1], to[1]) - margin), cell(Math.max(from[1], to[1]) + margin)];
      const east = cell(Math.max(from[0], to[0]) + margin);
      for (let x = cell(Math.min(from[0], to[0]) - margin); x <= east; x++)
        for (let y = south; y <= north; y++) visit(x * 1e6 + y);
    }
  }

  add(item: T, a: Flat, b: Flat) {
    this.#visit(a, b, 0, key => {
      const cell = this.#cells.get(key);
      if (!cell) this.#cells.set(key, [item]);
      else if (cell.at(-1) !== item) cell.push(item);
    });
  }

  near(a: Flat, b: Flat, margin: number): Set<T> {
    const found = new Set<T>();
    this.#visit(a, b, margin, key => {
      for (const item of this.#cells.get(key) ?? []) found.add(item);
    });
    return found;
  }
}
