// How soon a ride offer stands on the screen of an app in front, and what its two polls a second cost the phone.
import type { Browser, Page } from '@playwright/test';
import type { Simulator } from '../../simulator/remote';
import { median } from '../median';
import { openPhone } from '../phone';

/** Seconds of processor time that the app's page and workers have used. */
async function used(browser: Browser): Promise<number> {
  const devtools = await browser.newBrowserCDPSession();
  const { processInfo } = await devtools.send('SystemInfo.getProcessInfo');
  await devtools.detach();
  return processInfo.filter(({ type }) => type === 'renderer').reduce((sum, { cpuTime }) => sum + cpuTime, 0);
}

/** How much of one core they take for some seconds. */
async function shareOfCore(browser: Browser, seconds: number): Promise<number> {
  const before = await used(browser);
  await new Promise(done => setTimeout(done, seconds * 1000));
  return ((await used(browser)) - before) / seconds;
}
const percent = (share: number) => `${(share * 100).toFixed(1)} %`;

/** Its whole road: written, heard, rung for, opened and painted; 500 ms of it the intake waits on purpose. */
async function offerShown(page: Page, simulator: Simulator): Promise<number> {
  const shown = page.evaluate(
    () =>
      new Promise<number>(resolve => {
        const look = () =>
          [...document.querySelectorAll('button')].some(button => button.textContent === 'Accepter')
            ? setTimeout(() => resolve(Date.now()))
            : requestAnimationFrame(look);
        look();
      }),
  );
  const written = Date.now();
  await simulator.rides.request();
  return (await shown) - written;
}

export async function bench() {
  const { browser, page, simulator, close } = await openPhone();
  try {
    await page.waitForTimeout(3000);

    const delays: number[] = [];
    for (let round = 0; round < 9; round++) {
      delays.push(await offerShown(page, simulator));
      await simulator.rides.cancel();
      await page.getByRole('button', { name: 'Accepter' }).waitFor({ state: 'detached' });
      await page.waitForTimeout(1500);
    }
    const ms = median(delays);

    await offerShown(page, simulator);
    // The map has been drawn by then.
    await page.waitForTimeout(4000);
    const whole = await shareOfCore(browser, 5);
    // Without what moves on the screen, and without the app at rest, the polls are left, and what they draw anew.
    await page.evaluate(() => {
      const sheet = new CSSStyleSheet();
      sheet.replaceSync('* { animation: none !important; transition: none !important }');
      document.adoptedStyleSheets.push(sheet);
    });
    const still = await shareOfCore(browser, 10);
    await simulator.rides.cancel();
    await page.waitForTimeout(4000);
    const polls = still - (await shareOfCore(browser, 10));
    return [
      {
        name: 'Showing a ride offer',
        ratio: ms / 800,
        goal: 1,
        detail: `${ms} ms in the middle, ${Math.max(...delays)} ms at worst of ${delays.length}`,
      },
      {
        name: 'Polling for an offer',
        ratio: polls / 0.03,
        goal: 1,
        detail: `${percent(polls)} of a core for two polls a second, ${percent(whole)} with all that moves on the screen`,
      },
    ];
  } finally {
    await close();
  }
}
