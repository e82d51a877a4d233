// How soon the inbox stands on the screen of a driver who has two thousand ride offers behind them.
import type { Page } from '@playwright/test';
import { median } from '../median';
import { openPhone } from '../phone';

/** From the tap on the bell until the first rows are painted, in ms; and how many there are. */
async function open(page: Page) {
  await page.waitForTimeout(1000);
  const found = await page.evaluate(async () => {
    const start = performance.now();
    document.querySelector<HTMLElement>('[aria-label^="Messages et notifications"]')!.click();
    const rows = () => document.querySelectorAll('[data-screen=Inbox] li').length;
    while (rows() === 0) await new Promise(requestAnimationFrame);
    const ms = performance.now() - start;
    await new Promise(done => setTimeout(done, 1000));
    return { ms, rows: rows() };
  });
  await page.evaluate(() => history.back());
  return found;
}

export async function bench() {
  const { page, simulator, close } = await openPhone();
  try {
    const time = async () => {
      const rounds = [];
      for (let round = 0; round < 7; round++) rounds.push(await open(page));
      // The first one also fetches the screen.
      return { ms: median(rounds.slice(1).map(({ ms }) => ms)), rows: rounds.at(-1)!.rows };
    };
    await simulator.messages.addOldOffers({ count: 20 });
    const few = await time();
    await simulator.messages.addOldOffers({ count: 2000 });
    const many = await time();
    const detail = `${many.rows} rows in ${Math.round(many.ms)} ms; ${few.rows} rows in ${Math.round(few.ms)} ms`;
    return [
      {
        name: 'Opening an inbox with 2,000 notifications, beside one with 20',
        ratio: many.ms / few.ms,
        goal: 1.5,
        detail,
      },
    ];
  } finally {
    await close();
  }
}
