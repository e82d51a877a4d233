// A finger on the phone's screen, for what a tap cannot do.
import type { Locator, Page } from '@playwright/test';

/**
 * Waits until it is at rest and in sight: Playwright scrolls about to reach what something else covers for a moment, and would
 * leave a sheet pulled up.
 */
async function look(element: Element): Promise<void> {
  const end = performance.now() + 1000;
  let last: DOMRect | undefined;
  let isScrolled = false;
  for (;;) {
    const box = element.getBoundingClientRect();
    const touched = document.elementFromPoint(box.x + box.width / 2, box.y + box.height / 2);
    const isFree = touched !== null && (element.contains(touched) || touched.contains(element));
    const rests = last?.x === box.x && last.y === box.y;
    if ((rests && isFree) || performance.now() > end) break;
    if (rests && !isScrolled) {
      isScrolled = true;
      (element as Element & { scrollIntoViewIfNeeded(): void }).scrollIntoViewIfNeeded();
    }
    last = box;
    await new Promise(requestAnimationFrame);
  }
  // The app takes a faster tap in the same place for a slip.
  dispatchEvent(new Event('looked'));
}

let doesLook = false;

/** Each tap comes from somebody who has looked first; a finger that does not is `tapTwice`. */
export function lookBeforeTaps(page: Page): void {
  if (doesLook) return;
  doesLook = true;
  const all = Object.getPrototypeOf(page.locator('html')) as Locator;
  for (const way of ['tap', 'click'] as const) {
    const touch = all[way];
    all[way] = async function (this: Locator, options) {
      // What goes away meanwhile is looked for again by the tap itself.
      await this.evaluate(look).catch(() => undefined);
      return touch.call(this, options);
    };
  }
}

/**
 * A nervous finger taps again, however slow the phone is: at the moment in which something else stands under it that can be
 * tapped. `at` is the place in the button, from its upper left corner.
 */
export async function tapTwice(on: Locator, at?: { x: number; y: number }): Promise<void> {
  const element = (await on.elementHandle())!;
  await element.waitForElementState('stable');
  const box = (await element.boundingBox())!;
  const { x, y } = at ? { x: box.x + at.x, y: box.y + at.y } : { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  const again = on.page().evaluate(
    async ([clientX, clientY]) => {
      const underFinger = () => document.elementFromPoint(clientX, clientY)?.closest('button, a, input, label');
      const first = underFinger();
      const end = performance.now() + 2000;
      while (performance.now() < end) {
        await new Promise(requestAnimationFrame);
        const next = underFinger();
        if (!next || next === first) continue;
        const tap = { clientX, clientY, detail: 1, bubbles: true, cancelable: true };
        next.dispatchEvent(new PointerEvent('pointerdown', tap));
        next.dispatchEvent(new MouseEvent('click', tap));
        return;
      }
    },
    [x, y] as const,
  );
  await on.page().touchscreen.tap(x, y);
  await again;
}

/** Puts the finger on the middle of something, draws it aside and lets go once it rests. */
export async function swipe(on: Locator, { x = 0, y = 0 }): Promise<void> {
  const page = on.page();
  const element = (await on.elementHandle())!;
  await element.waitForElementState('stable');
  const box = (await element.boundingBox())!;
  const screen = await page.context().newCDPSession(page);
  const steps = 12;
  for (let step = 0; step <= steps; step++) {
    const point = {
      x: box.x + box.width / 2 + (x * step) / steps,
      y: box.y + box.height / 2 + (y * step) / steps,
    };
    await screen.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints: [point] });
    await page.waitForTimeout(16);
  }
  await page.waitForTimeout(120);
  await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await screen.detach();
}

/** Two fingers that go apart enlarge the whole page, where it does not use them itself. */
export async function enlarge(on: Locator): Promise<void> {
  const page = on.page();
  const { x, y, width, height } = (await on.boundingBox())!;
  const screen = await page.context().newCDPSession(page);
  for (let apart = 80; apart <= 110; apart += 3) {
    const touchPoints = [-apart, apart].map((by, id) => ({ x: x + width / 2 + by, y: y + height / 2, id }));
    await screen.send('Input.dispatchTouchEvent', { type: apart > 80 ? 'touchMove' : 'touchStart', touchPoints });
    await page.waitForTimeout(16);
  }
  await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await screen.detach();
}

/** A thumb that rests on something for a second; it may draw that down then, and put it back. */
export async function press(on: Locator, { down = 0 } = {}): Promise<void> {
  const page = on.page();
  // What has only just come takes no touch.
  await on.evaluate(async element => {
    const isFree = () => {
      const { x, y, width, height } = element.getBoundingClientRect();
      return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    };
    while (!isFree()) await new Promise(requestAnimationFrame);
  });
  const { x, y, width, height } = (await on.boundingBox())!;
  const screen = await page.context().newCDPSession(page);
  // Only a finger that a mouse stands for is watched for how long it rests.
  const asFinger = { enabled: true, configuration: 'mobile' } as const;
  await screen.send('Emulation.setEmitTouchEventsForMouse', asFinger);
  const moves = (down ? [down, 0] : []).map(by => ['mouseMoved', by] as const);
  for (const [type, by] of [['mousePressed', 0], ...moves, ['mouseReleased', 0]] as const) {
    const at = { x: x + width / 2, y: y + height / 2 + by, button: 'left', clickCount: 1 } as const;
    // Nobody answers for the mouse.
    screen.send('Input.dispatchMouseEvent', { type, ...at }).catch(() => undefined);
    await page.waitForTimeout(1000);
  }
}

/** A tap beside a thumb that rests on the lower edge of the screen and lets go first: the browser tells of no click. */
export async function tapBesideThumb(on: Locator): Promise<void> {
  const { x, y, width, height } = (await on.boundingBox())!;
  const thumb = { x: 4, y: on.page().viewportSize()!.height - 4, id: 0 };
  const finger = { x: x + width / 2, y: y + height / 2, id: 1 };
  const screen = await on.page().context().newCDPSession(on.page());
  for (const [type, touchPoints] of [
    ['touchStart', [thumb]],
    ['touchStart', [thumb, finger]],
    ['touchEnd', [thumb]],
    ['touchEnd', []],
  ] as const)
    await screen.send('Input.dispatchTouchEvent', { type, touchPoints: [...touchPoints] });
}

/** A finger comes down just after a button has: it was meant for what was there before. */
export const tapAsItComes = (page: Page, selector: string): Promise<void> =>
  page.evaluate(async selector => {
    await new Promise<void>(come => {
      const changes = new MutationObserver(() => document.querySelector(selector) && come());
      changes.observe(document.body, { subtree: true, childList: true });
    });
    // Sooner than the next picture, which on a busy machine comes so late that a driver could have looked.
    await Promise.all(document.getAnimations().map(({ ready }) => ready));
    const place = document.querySelector(selector)!.getBoundingClientRect();
    const finger = { clientX: place.x + place.width / 2, clientY: place.y + 30, detail: 1, bubbles: true };
    const touched = document.elementFromPoint(finger.clientX, finger.clientY)!;
    touched.dispatchEvent(new PointerEvent('pointerdown', finger));
    touched.dispatchEvent(new MouseEvent('click', finger));
  }, selector);
