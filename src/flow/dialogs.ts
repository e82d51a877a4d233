// Questions, the date wheels and the wait dialog, each owned by the page that asked; they are state here and drawn by the ui.
import { runInAction } from 'mobx';
import type { Stamp } from '../lib/stamp';
import type { Page } from './page';

interface Choice<T> {
  label: string;
  value: T;
  /** The choice that the driver most probably wants is filled; a "no" beside it has a red edge. */
  look?: 'main' | 'outline' | 'refuse';
}
export interface Question {
  id: number;
  kind: 'question';
  title: string;
  message: string;
  choices: Choice<unknown>[];
  /** Whether a tap beside the panel closes it with no answer. */
  outside: boolean;
  answer(value?: unknown): void;
}
export interface DateQuestion extends Dates {
  id: number;
  kind: 'date';
  answer(date?: Stamp): void;
}
interface Wait {
  id: number;
  kind: 'wait';
  message: string;
}
export type Dialog = Question | DateQuestion | Wait;

let lastId = 0;

const show = (page: Page, dialog: Dialog, back: () => void): (() => void) => {
  if (!page.open) return () => undefined;
  const { dialogs } = page.frame;
  const uncover = page.cover({ back });
  runInAction(() => dialogs.push(dialog));
  return page.untilClosed(() => {
    uncover();
    runInAction(() => void dialogs.remove(dialog));
  });
};

interface Asked<T> {
  title: string;
  message?: string;
  choices: Choice<T>[];
  outside?: boolean;
}

/** Shows a dialog until it is answered; the back key and the end of the page answer nothing. */
function answered<T>(page: Page, dialog: (answer: (value?: T) => void) => Dialog): Promise<T | undefined> {
  return new Promise(settle => {
    const answer = (value?: T) => {
      close();
      settle(value);
      end();
    };
    const close = show(page, dialog(answer), answer);
    const end = page.untilClosed(() => settle(undefined));
  });
}

/** Asks the driver; the back key, a tap outside (where allowed) and the end of the page give undefined. */
export const ask = <T>(page: Page, { title, message = '', choices, outside = false }: Asked<T>) =>
  answered<T>(page, answer => ({
    id: ++lastId,
    kind: 'question',
    title,
    message,
    choices,
    outside,
    answer: answer as (value?: unknown) => void,
  }));

interface Dates {
  /** Only the years of the first and the last date count. */
  firstDate: Stamp;
  initialDate: Stamp;
  lastDate: Stamp;
  /** Turns to a day of a history: with the months' whole names, never out of a month, and closed by a tap outside. */
  history?: boolean;
}

/** Lets the driver turn to a date, however far away; undefined when none was confirmed. */
export const pickDate = (page: Page, dates: Dates) =>
  answered<Stamp>(page, answer => ({ id: ++lastId, kind: 'date', ...dates, answer }));

/** Shows "please wait" over the page until the answer is called; the back key may only hide it where allowed. */
export function wait(page: Page, message: string, closable: boolean): () => void {
  const close = show(page, { id: ++lastId, kind: 'wait', message }, () => closable && close());
  return close;
}
