// The phone's position for one page, until that closes.
import { position } from '../phone/position';
import type { Fix, WatchOptions } from '../phone/position';
import { untilNextReport, updatePositionIfDue } from '../services/position/report';
import type { Uploader } from '../services/position/report';
import type { Page } from '../flow/page';
import { after } from '../flow/repeat';

/** Tells each position; a phone that lies still is told once. */
export function followPosition(page: Page, tell: (fix: Fix) => void, options?: WatchOptions): () => void {
  return page.untilClosed(position.watch(tell, options));
}

/** The same for a driver whom somebody waits for: the platform hears of it now and then, and where they come to rest. */
export function sharePosition(page: Page, type: Uploader, tell: (fix: Fix) => void): void {
  let stop = () => {};
  const report = async (fix: Fix) => {
    newest = fix;
    stop();
    if ((await updatePositionIfDue(fix, type)) || fix !== newest) return;
    stop = after(page, untilNextReport() || 30_000, () => void report(fix));
  };
  let newest: Fix | undefined;
  followPosition(page, fix => {
    tell(fix);
    void report(fix);
  });
}
