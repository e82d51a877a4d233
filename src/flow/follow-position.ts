// The phone's position for one page, until that closes.
import { position } from '../phone/position';
import type { Fix, WatchOptions } from '../phone/position';
import type { Page } from './page';

/** Tells each position; a phone that lies still is told once. */
export function followPosition(page: Page, take: (fix: Fix) => void, options?: WatchOptions): () => void {
  return page.untilClosed(position.watch(take, options));
}
