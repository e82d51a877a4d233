// Keeps what the driver has typed until it is sent: phones close web pages by themselves, and a passenger may come first.
import { reaction, when } from 'mobx';
import { repository } from '../data/repository';
import { isSendingFrom, openForm } from './errand';
import type { Page } from './page';

/** An `Entry`, or whatever else is typed. */
export interface Typed {
  readonly text: string;
  type(text: string): void;
}

/** A choice is kept by its place: its words change with the language. */
export const byPlace = (entry: Typed, all: () => readonly string[]): Typed => ({
  get text() {
    return String(all().indexOf(entry.text));
  },
  type: place => entry.type(all()[Number(place)] ?? entry.text),
});

const warn = (error: unknown) => console.warn(`What is typed would not outlive the page. ${String(error)}`);

/** Pages that have closed while they were sending, by their form. */
const sending = new Map<string, Page>();

/**
 * Puts back what was typed into this form before, and follows its fields; the answer forgets them, once they are sent. A form that
 * has the key of its errand for a name is forgotten by itself then, also after a new start of the app.
 */
export function keepTyped(page: Page, form: string, fields: Readonly<Record<string, Typed>>): () => void {
  const all = Object.entries(fields);
  const start = new Map(all.map(([name, { text }]) => [name, text]));
  /** What was there before the driver is no text of theirs. */
  const typed = () =>
    Object.fromEntries(all.flatMap(([name, { text }]) => (text === start.get(name) ? [] : [[name, text]])));
  const save = (texts: Record<string, string>) => void repository.saveTyped(form, texts).catch(warn);
  let back: typeof all = [];
  openForm(page, form, { typed, empty: () => back.forEach(([name, field]) => field.type(start.get(name)!)) });
  page.untilClosed(() => isSendingFrom(page) && sending.set(form, page));
  let isSent = false;
  let stop = () => {};
  const restore = async () => {
    // What is on its way comes back only if it does not arrive: the driver would send it twice.
    const former = sending.get(form);
    if (former) await when(() => !isSendingFrom(former));
    sending.delete(form);
    const kept = await repository.fetchTyped(form);
    if (!page.open || isSent) return;
    // The driver may have been faster.
    back = all.filter(([name, { text }]) => name in kept && text === start.get(name));
    for (const [name, field] of back) field.type(kept[name]!);
    stop = reaction(typed, save, { signal: page.signal, fireImmediately: true });
  };
  restore().catch(warn);
  return () => {
    isSent = true;
    stop();
    // What a former page is still sending may have to come back.
    if ((sending.get(form) ?? page) === page) save({});
  };
}
