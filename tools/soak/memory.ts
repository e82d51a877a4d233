// What the app's page holds in memory, from one job of the day to the next.
import type { Page } from '@playwright/test';

/** What ten jobs and more may add: the browser keeps code and requests, but a screen that stays would hold far more. */
const LIMITS = { JSHeapUsedSize: 5_000_000, Nodes: 200, JSEventListeners: 30 };
type Name = keyof typeof LIMITS;

export class Memory {
  private readonly page: Page;
  private readonly readings: Record<Name, number>[] = [];

  constructor(page: Page) {
    this.page = page;
  }

  /** Once the app has tidied up. */
  async read(): Promise<void> {
    const { page } = this;
    await page.waitForTimeout(1500);
    // Playwright's own listeners, which come with the first such look, count from the beginning.
    await page.locator('body').evaluate(() => undefined);
    const devtools = await page.context().newCDPSession(page);
    await devtools.send('HeapProfiler.collectGarbage');
    await devtools.send('Performance.enable');
    const { metrics } = await devtools.send('Performance.getMetrics');
    await devtools.detach();
    this.readings.push(Object.fromEntries(metrics.map(({ name, value }) => [name, value])) as Record<Name, number>);
  }

  /**
   * What has grown too much. The screen closed last may still be held for a while: the lowest reading of each half of the day
   * tells what stays for good.
   */
  compare(): string[] {
    const { readings } = this;
    const half = Math.floor(readings.length / 2);
    const lowest = (name: Name, some: typeof readings) => Math.min(...some.map(reading => reading[name]));
    return (Object.keys(LIMITS) as Name[]).flatMap(name => {
      const grown = lowest(name, readings.slice(half)) - lowest(name, readings.slice(0, half));
      console.log(`${name} has grown by ${grown} in ${readings.length} readings`);
      return grown > LIMITS[name] ? [`${name} grows`] : [];
    });
  }
}
