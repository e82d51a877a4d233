// A quick finger taps twice, an impatient one taps again. Once the first tap has been answered, the other was not meant for
// what stands there now: a page, a dialog, the next step.

/** The time in ms that a driver takes to see what has come, and to mean it. */
const SOON = 500;
/** How long a slow phone may take to draw what lay beneath a page that has gone, in ms. */
const SLOWEST = 1500;
/** From the tap before, in px: whoever taps elsewhere has looked. */
const NEAR = 25;
const TO_TAP = 'button, a, input, label, textarea';

/** When each part of the app came, or came back into reach. */
const came = new WeakMap<Node, number>();
/** When a page has last gone by itself, such as an offer whose time is over, and since when the driver sees that. */
let gone = -Infinity;
let seen = -Infinity;

function follow(changes: MutationRecord[]): void {
  const now = performance.now();
  for (const { type, target, addedNodes } of changes) {
    for (const part of type === 'attributes' ? [target] : addedNodes) came.set(part, now);
    if (type !== 'attributes' || !(target as HTMLElement).dataset?.vanishes) continue;
    gone = now;
    // Until what lay beneath is drawn, the offer still stands there.
    seen = now + SLOWEST;
    requestAnimationFrame(() => requestAnimationFrame(() => (seen = Math.min(seen, performance.now()))));
  }
}

/** What changes within a button, like the picture of an open eye, leaves it the same. */
function lastChange(touched: Element): number {
  let latest = -Infinity;
  for (let part: Element | null = touched.closest(TO_TAP) ?? touched; part; part = part.parentElement) {
    latest = Math.max(latest, came.get(part) ?? latest);
  }
  return latest;
}

/** For what comes under the finger because something else has gone. */
export const countAsNew = (part: Node): void => void came.set(part, performance.now());

export function ignoreSecondTaps(): void {
  new MutationObserver(follow).observe(document.body, { subtree: true, childList: true, attributeFilter: ['inert'] });
  let touched = 0;
  /** Where the last tap was, when one was last answered, and when the last one was held back, if that was the last of all. */
  let last = { x: -NEAR, y: -NEAR, answered: 0, heldBack: -Infinity };
  /** When the last tap was passed on: a call that its driver ends does not go by itself, however long the finger rested. */
  let acted = -Infinity;
  let isMeant = false;
  const take = (event: MouseEvent) => {
    // A keyboard or a screen reader counts no clicks.
    if (event.detail === 0) return;
    const { clientX: x, clientY: y } = event;
    const isNear = Math.hypot(x - last.x, y - last.y) < NEAR;
    const changed = lastChange(event.target as Element);
    // Whoever has tapped the same thing before means it: a "+" counts every tap.
    const isTooSoon = changed > last.answered && touched - changed <= SOON;
    // The driver was aiming at that still: what lay beneath it would announce an arrival, or start a trip.
    const isLate = gone > acted + SOON && touched - seen <= SOON;
    // A finger that goes on tapping has not looked yet, however long ago the change was.
    const isSlip = !isMeant && (isLate || (isNear && (isTooSoon || touched - last.heldBack <= SOON)));
    isMeant = false;
    last = { x, y, answered: isSlip ? last.answered : touched, heldBack: isSlip ? touched : -Infinity };
    if (!isSlip) {
      acted = performance.now();
      return;
    }
    event.preventDefault();
    event.stopPropagation();
  };
  addEventListener('pointerdown', event => (touched = event.timeStamp), { capture: true });
  addEventListener('click', take, { capture: true });
  // Whoever looks before the next tap without taking the time for it: a journey in the browser (journeys/touch.ts).
  addEventListener('looked', () => (isMeant = true));
}
