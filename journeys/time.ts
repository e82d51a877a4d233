// Time that passes at once: the clocks of phone and platform jump ahead together, as after a sleep.
import type { Page } from '@playwright/test';
import type { Simulator } from './fixtures';

/** To be called before the app opens. */
export const letTimePass = (page: Page) =>
  page.addInitScript(() => {
    const { now } = Date;
    Date.now = () => now() + Number(localStorage.ahead ?? 0);
  });

export async function pass(page: Page, simulator: Simulator, seconds: number): Promise<void> {
  await simulator.passTime({ seconds });
  await page.evaluate(seconds => {
    localStorage.ahead = Number(localStorage.ahead ?? 0) + seconds * 1000;
  }, seconds);
}
