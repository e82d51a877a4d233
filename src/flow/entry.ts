// One text that the driver types: kept as typed, checked on demand, with what is wrong with it.
import { makeAutoObservable } from 'mobx';

interface Rules {
  start?: string;
  check?: (text: string) => string | undefined;
  /** Rewrites the text while it is typed. */
  format?: (text: string) => string;
}

export class Entry {
  text: string;
  fault: string | undefined;
  /** Counts the times this field had to be brought into view. */
  shown = 0;
  readonly #rules: Rules;

  constructor(rules: Rules = {}) {
    this.#rules = rules;
    this.text = rules.start ?? '';
    makeAutoObservable(this, {}, { autoBind: true });
  }

  type(text: string): void {
    this.text = this.#rules.format?.(text) ?? text;
    this.fault = undefined;
  }
  test(): boolean {
    this.fault = this.#rules.check?.(this.text);
    return this.fault === undefined;
  }
  /** Shows a fault that only the back end knew of. */
  refuse(fault: string): void {
    this.fault = fault;
    this.shown++;
  }
  show(): void {
    this.shown++;
  }
}

/** Checks all entries, brings the first faulty one into view, and tells whether all are good. */
export function testAll(...entries: Entry[]): boolean {
  const faulty = entries.filter(entry => !entry.test());
  faulty[0]?.show();
  return faulty.length === 0;
}
