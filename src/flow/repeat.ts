// Repeated work of a page: it keeps its pace, rests while the page is covered if asked to, and ends with the page.
import { reaction } from 'mobx';
import { clock } from '../phone/clock';
import { visibility } from '../phone/visibility';
import type { Page } from './page';

/** Calls `work` every `ms` as long as the page is open; a run that still works makes the next one wait its turn. */
export function every(page: Page, ms: number, work: () => unknown, { covered = true } = {}): () => void {
  let busy = false;
  const run = async () => {
    if (busy || (page.resting && !covered)) return;
    busy = true;
    try {
      await work();
    } finally {
      busy = false;
    }
  };
  return page.untilClosed(clock.every(ms, run));
}

/** Calls `work` once after `ms`, unless the page has closed by then. */
export function after(page: Page, ms: number, work: () => void): () => void {
  const run = () => {
    stop();
    if (page.open) work();
  };
  const stop = page.untilClosed(clock.after(ms, run));
  return stop;
}

/**
 * Calls `work` each time that the driver is back, from a page above this one or from another app: much may have changed. `wasAway`
 * tells whether they have left the app since, also from a page above.
 */
export function onReturn(page: Page, work: (isFromPage: boolean, wasAway: boolean) => unknown): () => void {
  let wasAway = false;
  const workInFront = (isFromPage: boolean) => {
    if (page.resting) return;
    work(isFromPage, wasAway);
    wasAway = false;
  };
  const stopWatching = page.untilClosed(
    visibility.watch(visible => {
      wasAway = true;
      if (visible) workInFront(false);
    }),
  );
  const stopReacting = reaction(
    () => page.resting,
    () => workInFront(true),
    { signal: page.signal },
  );
  return () => {
    stopWatching();
    stopReacting();
  };
}
