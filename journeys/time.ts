// Time that passes at once, for the phone and the platform together: what falls due meanwhile happens now.
import type { Page } from '@playwright/test';
import { connect } from '../simulator/remote';
import type { Simulator } from '../simulator/remote';
import { text } from './find';

export async function pass(page: Page, seconds: number): Promise<void> {
  const time = await connect(`${new URL(page.url()).origin}/`).passTime({ seconds });
  await page.evaluate(time => new BroadcastChannel('simulator-phone').postMessage({ time }), time);
}

/** Each journey begins on the same Wednesday, at noon in Benin, so that nothing in it depends on the day or the hour. */
export const BEGINNING = Date.parse('2026-03-11T11:00Z');
/** It begins on another day: to be called before the app is opened. */
export const beginAt = (simulator: Simulator, day: string) =>
  simulator.passTime({ seconds: (Date.parse(`${day}T11:00Z`) - BEGINNING) / 1000 });

/** The driver reads a message for as long as it stands. */
export async function read(page: Page, message: string | RegExp): Promise<void> {
  await text(page, message).waitFor();
  await pass(page, 6);
}

/** So many days from the beginning, by the phone's clock: as the platform writes it, and as calendars name it. */
export function dayAfter(days: number): { iso: string; name: string } {
  const date = new Date(BEGINNING + days * 86_400_000);
  const iso = date.toLocaleDateString('sv-SE', { timeZone: 'Africa/Porto-Novo' });
  const parts = { weekday: 'long', day: 'numeric', month: 'long', timeZone: 'Africa/Porto-Novo' } as const;
  return { iso, name: date.toLocaleDateString('fr-FR', parts) };
}
