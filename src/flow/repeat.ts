// Repeated work of a page: it keeps its pace, rests while the page is covered if asked to, and ends with the page.
import { clock } from '../phone/clock';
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
