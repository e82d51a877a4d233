// What goes wrong while a driver works: on the line, on the platform, in the app, on the phone, and in the driver's hand.
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import { pressBack } from '../../journeys/find';
import type { Simulator } from '../../journeys/fixtures';
import { pass } from '../../journeys/time';
import type { Answer } from '../../simulator/answers';
import type { Point } from './driver';

export interface Scene {
  page: Page;
  simulator: Simulator;
  phone: { setVisible(visible: boolean): Promise<void> };
}
/** The programs in which the browser runs the app's page and its workers. */
async function programs(page: Page): Promise<number[]> {
  const devtools = await page.context().browser()!.newBrowserCDPSession();
  const { processInfo } = await devtools.send('SystemInfo.getProcessInfo');
  await devtools.detach();
  return processInfo.filter(({ type }) => type === 'renderer').map(({ id }) => id);
}

/** What becomes of the call that a tap leads to, or what happens around the driver right after a tap. */
type Trouble = Omit<Answer, 'path'> | ((scene: Scene, tapped?: Point) => Promise<unknown>);

export const troubles: Record<string, Trouble> = {
  'slow answer': { delay: 4000 },
  'dead line': { delay: 30_000, none: true },
  'lost request': { none: true },
  'lost answer': { lost: true },
  'closed line': { closed: true },
  'doubled request': { twice: true },
  'refused request': { status: 503, body: {} },

  'unreadable ride': ({ simulator }) =>
    simulator.network.nextAnswer({ path: '/one-course', status: 502, body: {}, times: 4 }),
  'late readings': ({ simulator }) => simulator.network.nextAnswer({ path: '/one-course', delay: 2500, times: 3 }),
  'no network': async ({ page }) => {
    await page.context().setOffline(true);
    // The driver taps on meanwhile.
    setTimeout(() => void page.context().setOffline(false), 5000);
  },
  'new start of the platform': ({ simulator }) => simulator.network.restart(),
  'hidden app': async ({ phone }) => {
    await phone.setVisible(false);
    await wait(4000);
    await phone.setVisible(true);
  },
  'sleeping phone': async ({ page, phone }) => {
    await phone.setVisible(false);
    const stopped = await programs(page);
    for (const id of stopped) process.kill(id, 'SIGSTOP');
    await wait(2000);
    for (const id of stopped) process.kill(id, 'SIGCONT');
    await pass(page, 120);
    await phone.setVisible(true);
  },
  'second tap': async ({ page }, tapped) => tapped && page.touchscreen.tap(tapped.x, tapped.y),
  'back key': ({ page }) => pressBack(page),
  'new start of the app': async ({ page }) => {
    await page.context().setOffline(false);
    await page.reload();
  },
  'new start on a bad line': async ({ page, simulator }) => {
    await page.context().setOffline(false);
    await simulator.network.nextAnswer({ path: '/conducteur/course-encours', none: true });
    await simulator.network.nextAnswer({ path: '/conducteur/course-encours', status: 502, body: {} });
    await page.reload();
  },
};
/** Not while the app's memory is watched: it begins anew with them. */
export const restarts = ['new start of the app', 'new start on a bad line'];
/** An offer closes when it cannot be read, when its time is over, and when the driver leaves it. */
export const losesOffers = /^(no network|unreadable ride|sleeping phone|back key)/;
