// Runs what a tap asks of the back end: once at a time, under the wait dialog, with its outcome told to the driver.
import { observable, runInAction } from 'mobx';
import type { ObservableMap } from 'mobx';
import { t } from '../lib/translation';
import { wait } from './dialogs';
import { ErrorMessage } from './errors';
import { messages } from './messages';
import type { Page } from './page';

interface How<T> {
  /** The text of the wait dialog; false works without one. */
  wait?: string | false;
  /**
   * Whether the back key may hide the wait dialog while the call goes on, or gives the call up, as the end of the page does
   * then: what a tap was to open must not come over something else later.
   */
  closable?: boolean | 'gives up';
  /** Tells a failure in another way than the usual message. */
  failed?: (error: unknown) => unknown;
  /** Tells the success. With it the driver hears how the call ended also when the page has closed meanwhile. */
  succeeded?: (answer: T) => unknown;
}

/** What runs for each page, by name, with a way to show again that it does. */
const running = new WeakMap<Page, ObservableMap<string, () => void>>();

function actionsOf(page: Page): ObservableMap<string, () => void> {
  const actions = running.get(page) ?? observable.map<string, () => void>([], { deep: false });
  running.set(page, actions);
  return actions;
}

/** Whether an action of the page is under way: this one, or any. Views that observe redraw when it changes. */
export const isActing = (page: Page, name?: string): boolean =>
  name === undefined ? actionsOf(page).size > 0 : actionsOf(page).has(name);

/** Brings back the wait dialog of an action that is under way, if the driver has hidden it; false when nothing runs. */
export function showActing(page: Page, name: string): boolean {
  const show = actionsOf(page).get(name);
  show?.();
  return show !== undefined;
}

/**
 * Runs a call for a page and gives its answer; undefined when it failed (the driver has been told) or was given up, when the
 * page has closed meanwhile, or when the same action is still under way.
 */
export async function act<T>(
  page: Page,
  name: string,
  call: (signal: AbortSignal) => Promise<T>,
  { wait: text = t('Veuillez patienter...'), closable = true, failed = ErrorMessage, succeeded }: How<T> = {},
): Promise<{ answer: T } | undefined> {
  // The driver has hidden the wait dialog and taps again: a button that does nothing would look broken.
  if (showActing(page, name)) return undefined;
  const opens = closable === 'gives up';
  if (opens && !page.open) return undefined;
  const actions = actionsOf(page);
  const attempt = new AbortController();
  const { signal } = attempt;
  const giveUp = () => attempt.abort();
  if (opens) page.signal.addEventListener('abort', giveUp);
  const back = opens ? giveUp : closable;
  let hide = () => {};
  const show = () => {
    hide();
    if (text !== false) hide = wait(page, text, back);
  };
  runInAction(() => actions.set(name, show));
  // What was wrong with the last attempt must not stand over the success of this one.
  messages.takeBack();
  show();
  try {
    const givenUp = new Promise<never>((_, fail) => signal.addEventListener('abort', () => fail(signal.reason)));
    const answer = await Promise.race([call(signal), givenUp]);
    hide();
    void succeeded?.(answer);
    return page.open ? { answer } : undefined;
  } catch (error) {
    hide();
    if (!signal.aborted && (page.open || succeeded)) void failed(error);
    return undefined;
  } finally {
    // From here on it lives by itself: a call that rings goes on when the page behind it closes.
    page.signal.removeEventListener('abort', giveUp);
    runInAction(() => void actions.delete(name));
    hide();
  }
}
