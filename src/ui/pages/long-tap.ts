// A thumb that rests on a button means it: the phone takes that for the wish for a menu, and tells of no tap.

/** From where the finger came down, in px: whoever has moved on has changed their mind. */
const STILL = 15;
/** Whoever holds what can be drawn was about to do so, and a number or an address in a text is held to be copied. */
const TO_TAP = 'button:enabled:not([data-can-be-drawn], [role=link])';

export function takeLongTaps(): void {
  /** The button on which a finger has come down; what comes under it later was not meant. */
  let button: Element | null = null;
  let from = { x: 0, y: 0 };
  let isLong = false;
  addEventListener(
    'pointerdown',
    ({ pointerType, isPrimary, target, clientX: x, clientY: y }) => {
      button = pointerType === 'touch' && isPrimary ? (target as Element).closest(TO_TAP) : null;
      from = { x, y };
      isLong = false;
    },
    { capture: true },
  );
  addEventListener('pointercancel', () => (button = null));
  addEventListener('contextmenu', event => {
    isLong = button?.contains(event.target as Element) === true;
    // Nor has the picture on it a menu of its own.
    if (isLong) event.preventDefault();
  });
  addEventListener('pointerup', ({ target, clientX, clientY }) => {
    // What has been drawn aside keeps the finger, also where it was put back.
    const held = isLong && button?.contains(target as Element) ? button : null;
    // With it, a page that has closed would stay in memory.
    button = null;
    const isStill = Math.hypot(clientX - from.x, clientY - from.y) < STILL;
    if (!isStill || !held?.contains(document.elementFromPoint(clientX, clientY))) return;
    const tap = { clientX, clientY, detail: 1, bubbles: true, cancelable: true, composed: true };
    held.dispatchEvent(new MouseEvent('click', tap));
  });
}
