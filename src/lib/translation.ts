// The interface's texts: French as written in the code, English from its table. Works in every context of the app.
import { makeAutoObservable, observableRef } from 'mobx';
import type { Text } from './english';
import { fill } from './template';
import type { Names, Values } from './template';

/** A text without places for values. */
export type Label = { [T in Text]: [Names<T>] extends [never] ? T : never }[Text];

const locales = { fr: 'fr-FR', en: 'en-US' };
export type Language = keyof typeof locales;
/** French text: the same in another language. */
type Table = Readonly<Record<string, string>>;

class Translation {
  language: Language = 'fr';
  private table: Table = {};

  constructor() {
    makeAutoObservable<this, 'table'>(this, { table: observableRef });
  }

  get locale(): string {
    return locales[this.language];
  }

  /** Pages call `setLanguage` of language.ts, which loads the table. */
  use(language: Language, table: Table): void {
    this.language = language;
    this.table = table;
  }

  find(text: string): string {
    return this.table[text] ?? text;
  }
}

export const translation = new Translation();

/** A text without English counts as any of them all: it may stand alone, so that the compiler names it, and not its values. */
type Wanted<T extends Text> = Text extends T
  ? [values?: Values<T>]
  : [Names<T>] extends [never]
    ? []
    : [values: Values<T>];

/**
 * The text in the language of the interface: `t('Bonjour {name}', { name })`. Views that observe redraw when it changes. A
 * text that has no English (src/lib/english) does not compile; what comes from the back end is looked up by `find`.
 */
export const t = <const T extends Text>(text: T, ...[values]: Wanted<T>) =>
  values ? fill(translation.find(text), values) : translation.find(text);
