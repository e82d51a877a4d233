// A finger on the phone's screen, for what a tap cannot do.
import type { Locator, Page } from '@playwright/test';

/** Between two taps in one place: the app takes a second one that follows at once for a slip. */
export const liftFinger = (page: Page) => page.waitForTimeout(250);

/** Puts the finger on the middle of something, draws it aside and lets go once it rests. */
export async function swipe(on: Locator, { x = 0, y = 0 }): Promise<void> {
  const page = on.page();
  const box = (await on.boundingBox())!;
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
