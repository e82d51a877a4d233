// Runs what a tap asks of the back end: once at a time, under the wait dialog, with its outcome told to the driver.
import { t } from '../lib/translation';
import { wait } from './dialogs';
import { ErrorMessage } from './errors';
import type { Page } from './page';

interface How {
  /** The text of the wait dialog; false works without one. */
  wait?: string | false;
  /** Whether the back key may hide the wait dialog; the call goes on. */
  closable?: boolean;
  /** Tells a failure in another way than the usual message. */
  failed?: (error: unknown) => unknown;
}

/** What runs for each page, by name, with a way to show again that it does. */
const running = new WeakMap<Page, Map<string, () => void>>();

/**
 * Runs a call for a page and gives its answer; undefined when it failed (the driver has been told), when the page has
 * closed meanwhile, or when the same action is still under way.
 */
export async function act<T>(
  page: Page,
  name: string,
  call: () => Promise<T>,
  { wait: text = t('Veuillez patienter...'), closable = true, failed = ErrorMessage }: How = {},
): Promise<{ answer: T } | undefined> {
  const actions = running.get(page) ?? new Map<string, () => void>();
  running.set(page, actions);
  // The driver has hidden the wait dialog and taps again: a button that does nothing would look broken.
  const again = actions.get(name);
  if (again) {
    again();
    return undefined;
  }
  let hide = () => {};
  const show = () => {
    hide();
    if (text !== false) hide = wait(page, text, closable);
  };
  actions.set(name, show);
  show();
  try {
    const answer = await call();
    return page.open ? { answer } : undefined;
  } catch (error) {
    hide();
    if (page.open) void failed(error);
    return undefined;
  } finally {
    actions.delete(name);
    hide();
  }
}
