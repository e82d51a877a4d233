// Two fingers enlarge the whole page, often by accident. The next one would show a corner of itself, and where its map and its
// sheet take the fingers, nobody could make it small again.
import { reaction } from 'mobx';
import { nav } from '../../flow/navigator';

function showWhole(): void {
  if (visualViewport?.scale === 1) return;
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]')!;
  const { content } = viewport;
  // The browser goes back to the scale that is named here whenever that changes.
  viewport.content = content.replace('initial-scale=1', 'initial-scale=1.01');
  viewport.content = content;
}

/** Each page comes in its own size. */
export function keepOwnSize(): void {
  reaction(() => nav.top, showWhole);
  // With the next picture after a press of the back key, the browser brings back the scale that it remembers.
  addEventListener('popstate', () => requestAnimationFrame(() => setTimeout(showWhole)));
}
