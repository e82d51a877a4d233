// What a frame of the map costs the main thread while it is moved: full of colleagues and demand, beside an empty one.
import type { CDPSession, Page } from '@playwright/test';
import { median } from '../median';
import { openBrowser } from '../phone';

/** Moves the map with a finger for two seconds: milliseconds of the main thread for each frame. */
async function costOfFrame(page: Page, devtools: CDPSession): Promise<number> {
  const read = async () => {
    const { metrics } = await devtools.send('Performance.getMetrics');
    const frames = await page.evaluate(() => (window as unknown as { frames: number }).frames);
    return { frames, seconds: metrics.find(({ name }) => name === 'ThreadTime')!.value };
  };
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x = 0) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: type === 'touchEnd' ? [] : [{ x, y: 150 }] });
  const before = await read();
  await touch('touchStart', 200);
  for (let step = 0; step < 120; step++) await touch('touchMove', 200 + 120 * Math.sin(step / 12));
  await touch('touchEnd');
  const after = await read();
  return ((after.seconds - before.seconds) * 1000) / (after.frames - before.frames);
}

export async function bench() {
  const { address, browser, close } = await openBrowser();
  try {
    const page = await browser.newPage({ viewport: { width: 412, height: 820 }, hasTouch: true, isMobile: true });
    // Only the map asks for frames.
    await page.addInitScript(() => {
      const counted = Object.assign(window, { frames: 0 });
      const ask = requestAnimationFrame;
      window.requestAnimationFrame = call =>
        ask(time => {
          counted.frames++;
          call(time);
        });
    });
    const devtools = await page.context().newCDPSession(page);
    await devtools.send('Performance.enable');
    await page.goto(`${address}development`);
    await page.getByRole('button', { name: 'HeatMap' }).tap();
    await page.locator('[data-map=loaded]').waitFor();

    const costs: Record<string, number[]> = { 'Carte vide': [], 'Carte pleine': [] };
    for (let round = 0; round < 9; round++) {
      for (const [name, found] of Object.entries(costs)) {
        await page.getByRole('button', { name }).tap();
        await page.waitForTimeout(800);
        const cost = await costOfFrame(page, devtools);
        // The first round only warms up.
        if (round > 0) found.push(cost);
      }
    }
    const [empty, full] = Object.values(costs).map(median) as [number, number];
    const detail = `${full.toFixed(2)} ms with 200 colleagues and 2,000 places, ${empty.toFixed(2)} ms empty`;
    return [{ name: 'Moving a full map', ratio: full / empty, goal: 1.5, detail }];
  } finally {
    await close();
  }
}
