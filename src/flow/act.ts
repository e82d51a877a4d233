// Runs what a tap looks up or opens: once at a time, under the wait dialog, and given up with its page. What changes something at
// the platform is an errand (errand.ts).
import { observable, when } from 'mobx';
import type { ObservableMap } from 'mobx';
import { t } from '../lib/translation';
import { wait } from './dialogs';
import { ErrorMessage } from './errors';
import { messages } from './messages';
import { nav } from './navigator';
import type { Page } from './page';

interface How {
  wait?: string | false;
  /**
   * Whether the back key gives it up, too, and does not only hide the wait dialog; another page that comes in front does the
   * same. What a tap was to open must not come over something else later, such as the next ride.
   */
  givesUp?: true;
  /** Tells a failure in another way than the usual message. */
  failed?: (error: unknown) => unknown;
}

/** What runs for each page, by name, with a way to show again that it does. */
const running = new WeakMap<Page, ObservableMap<string, () => void>>();

function actionsOf(page: Page): ObservableMap<string, () => void> {
  const actions = running.get(page) ?? observable.map<string, () => void>([], { deep: false });
  running.set(page, actions);
  return actions;
}

/** Whether an action of the page is under way. Views that observe redraw when it changes. */
export const isActing = (page: Page, name: string): boolean => actionsOf(page).has(name);

/** Brings back the wait dialog of an action that is under way, if the driver has hidden it; false when nothing runs. */
export function showActing(page: Page, name: string): boolean {
  const show = actionsOf(page).get(name);
  show?.();
  return show !== undefined;
}

/**
 * Runs a call for a page and gives its answer; undefined when it failed (the driver has been told), when it was given up, or when
 * the same action is still under way.
 */
export async function act<T>(
  page: Page,
  name: string,
  call: (signal: AbortSignal) => Promise<T>,
  { wait: text = t('Veuillez patienter...'), givesUp, failed = ErrorMessage }: How = {},
): Promise<{ answer: T } | undefined> {
  // The driver has hidden the wait dialog and taps again: a button that does nothing would look broken.
  if (showActing(page, name) || !page.open) return undefined;
  // The phone may have asked for the microphone while the next ride came.
  if (givesUp && nav.isLeft(page)) return undefined;
  const actions = actionsOf(page);
  const attempt = new AbortController();
  const { signal } = attempt;
  const giveUp = () => attempt.abort();
  page.signal.addEventListener('abort', giveUp);
  const stopWatching = when(() => givesUp === true && nav.isLeft(page), giveUp);
  let hide = () => {};
  const show = () => {
    hide();
    if (text !== false) hide = wait(page, text, givesUp ? giveUp : true);
  };
  actions.set(name, show);
  messages.clearError();
  show();
  try {
    const givenUp = new Promise<never>((_, fail) => signal.addEventListener('abort', () => fail(signal.reason)));
    return { answer: await Promise.race([call(signal), givenUp]) };
  } catch (error) {
    hide();
    if (!signal.aborted) void failed(error);
    return undefined;
  } finally {
    // From here on it lives by itself: a call that rings goes on when the page behind it closes.
    page.signal.removeEventListener('abort', giveUp);
    stopWatching();
    actions.delete(name);
    hide();
  }
}
