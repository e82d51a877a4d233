// Time that passes at once, for the phone and the platform together: what falls due meanwhile happens now.
import type { Page } from '@playwright/test';
import type { Simulator } from './fixtures';

export async function pass(page: Page, simulator: Simulator, seconds: number): Promise<void> {
  const time = await simulator.passTime({ seconds });
  await page.evaluate(time => new BroadcastChannel('simulator-phone').postMessage(time), time);
}
