// An amount of money that the driver types, or takes from a few usual ones.
import { makeAutoObservable } from 'mobx';
import { amountText, francsIn } from '../lib/formats';
import { Entry } from './entry';

interface Rules {
  presets: readonly number[];
  /** The marked preset is always the amount itself, and a second tap on it clears the field. Otherwise the mark stays where the last tap was. */
  follows?: boolean;
}

export class AmountEntry {
  readonly entry = new Entry({ format: amountText });
  readonly presets: readonly number[];
  readonly #follows: boolean;
  private picked: number | undefined;

  constructor({ presets, follows = false }: Rules) {
    this.presets = presets;
    this.#follows = follows;
    makeAutoObservable<this, 'picked'>(this, { presets: false, picked: true }, { autoBind: true });
  }

  /** In digits; empty as long as there is none. */
  get francs(): string {
    return francsIn(this.entry.text);
  }
  /** In whole francs; 0 for nothing, and for what nobody could pay. */
  get amount(): number {
    const amount = Number(this.francs);
    return Number.isSafeInteger(amount) ? amount : 0;
  }
  get marked(): number | undefined {
    return this.#follows ? this.amount : this.picked;
  }

  pick(preset: number): void {
    this.picked = preset;
    this.entry.type(this.#follows && preset === this.amount ? '' : String(preset));
  }
  clear(): void {
    this.picked = undefined;
    this.entry.type('');
  }
}
