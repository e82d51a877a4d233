// Questions, the date wheels and the wait dialog, each owned by the page that asked; they are state here and drawn by the ui.
import type { Stamp } from '../lib/stamp';
import { t } from '../lib/translation';
import type { Entry } from './entry';
import type { Page } from './page';

interface Choice<T> {
  label: string;
  value: T;
  /** The choice that the driver most probably wants is filled; a "no" beside it has a red edge. */
  look?: 'main' | 'outline' | 'refuse';
}
/** What stands in a question beside its words. */
interface Shown {
  /** What the question is about, line by line. */
  rows?: readonly (readonly [what: string, value: string])[];
  /** A checklist; any status but "rejected" and "pending" stands for what is done. */
  items?: readonly { label: string; status: string }[];
  picture?: string;
}
export interface Question extends Shown {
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
export interface ReasonQuestion extends Reason {
  id: number;
  kind: 'reason';
  answer(text?: string): void;
}
interface Wait {
  id: number;
  kind: 'wait';
  message: string;
}
export type Dialog = Question | DateQuestion | ReasonQuestion | Wait;

let lastId = 0;

const show = (page: Page, dialog: Dialog, back: () => void): (() => void) => {
  if (!page.open) return () => undefined;
  const { dialogs } = page.outermost;
  const uncover = page.addLayer({ back });
  dialogs.push(dialog);
  return page.untilClosed(() => {
    uncover();
    dialogs.remove(dialog);
  });
};

interface Asked extends Shown {
  title: string;
  message?: string;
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
export const ask = <T>(page: Page, question: Asked & { choices: Choice<T>[] }) =>
  answered<T>(page, answer => ({
    message: '',
    outside: false,
    ...question,
    id: ++lastId,
    kind: 'question',
    answer: answer as (value?: unknown) => void,
  }));

/** Asks for yes or no. A "no" gives what closing the question does, so that nobody can take it for a yes. */
export const confirm = (
  page: Page,
  { yes = t('Oui'), no = t('Non'), ...question }: Asked & { yes?: string; no?: string },
) =>
  ask<true | undefined>(page, {
    ...question,
    choices: [
      { label: no, value: undefined, look: 'refuse' },
      { label: yes, value: true },
    ],
  });

interface Reason {
  title: string;
  message?: string;
  hint?: string;
  yes: string;
  /** Without it, only the back key and, where allowed, a tap outside lead back. */
  no?: string;
  outside?: boolean;
  /** Says itself what is wrong with it; who keeps it shows the same words the next time. */
  reason: Entry;
}

/** Asks for a reason in the driver's own words; undefined when they give none. */
export const askReason = (page: Page, question: Reason) =>
  answered<string>(page, answer => ({ ...question, id: ++lastId, kind: 'reason', answer }));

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

/** Shows "please wait" over the page until the answer is called; the back key hides it, does nothing, or what is given. */
export function wait(page: Page, message: string, back: boolean | (() => void)): () => void {
  const pressed = () => (typeof back === 'function' ? back() : back && close());
  const close = show(page, { id: ++lastId, kind: 'wait', message }, pressed);
  return close;
}
