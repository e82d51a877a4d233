// A quick finger taps twice. Once the first tap has opened or closed something, the second was not meant for what stands
// there now.
import { nav } from '../../flow/navigator';

/** From one tap to the next touch in ms, and between the two in px: what lies further apart is a tap of its own. */
const SOON = 200;
const NEAR = 25;

export function ignoreSecondTaps(): void {
  let touched = 0;
  let last = { x: 0, y: 0, time: 0, shown: '' };
  const take = (event: MouseEvent) => {
    // A keyboard or a screen reader counts no clicks.
    if (event.detail === 0) return;
    const { clientX: x, clientY: y, timeStamp: time } = event;
    const shown = `${nav.top?.id} ${nav.top?.layers.length}`;
    const isSoon = touched > last.time && touched - last.time < SOON;
    const isSecond = isSoon && Math.hypot(x - last.x, y - last.y) < NEAR && shown !== last.shown;
    last = { x, y, time, shown: isSecond ? last.shown : shown };
    if (!isSecond) return;
    event.preventDefault();
    event.stopPropagation();
  };
  addEventListener('pointerdown', event => (touched = event.timeStamp), { capture: true });
  addEventListener('click', take, { capture: true });
}
