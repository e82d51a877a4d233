// Time that passes at once, for the phone and the platform together: what falls due meanwhile happens now.
import type { Page } from '@playwright/test';
import { connect } from '../simulator/remote';
import { text } from './find';

export async function pass(page: Page, seconds: number): Promise<void> {
  const time = await connect(`${new URL(page.url()).origin}/`).passTime({ seconds });
  await page.evaluate(time => new BroadcastChannel('simulator-phone').postMessage(time), time);
}

/** The driver reads a message for as long as it stands. */
export async function read(page: Page, message: string | RegExp): Promise<void> {
  await text(page, message).waitFor();
  await pass(page, 5);
}
