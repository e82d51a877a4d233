// Screens that are opened and closed again and again: nothing of them may stay in the phone's memory.
import { allowed, signIn } from '../../journeys/driver';
import { button, greeting, pressBack, role, screen, screens } from '../../journeys/find';
import { expect, test } from '../../journeys/fixtures';

test.use(allowed);

test('thirty screens opened and closed leave nothing behind', async ({ page, simulator }) => {
  // Timers of the page, and those of its steady clock.
  await page.addInitScript(() => {
    const running = new Set<unknown>();
    Object.assign(window, { running });
    const { setInterval: start, clearInterval: stop } = window;
    window.setInterval = ((...given: Parameters<typeof start>) => {
      const id = start(...given);
      running.add(id);
      return id;
    }) as typeof start;
    window.clearInterval = id => (running.delete(id), stop(id));
    const post = Worker.prototype.postMessage;
    Worker.prototype.postMessage = function (this: Worker, message: unknown) {
      // The simulated phone also counts by it how long a request may take.
      if (Array.isArray(message) && message[1] !== 20_000)
        running[message.length === 2 ? 'add' : 'delete'](`clock ${message[0]}`);
      return post.call(this, message);
    };
  });
  await signIn(page);
  await simulator.wallet.set({ balance: 5000 });
  await page.goto('/');
  await expect(greeting(page)).toBeVisible();

  const back = async (left: number) => {
    await pressBack(page);
    await expect.poll(async () => (await screens(page)).length).toBe(left);
  };
  /** Five screens, one above the menu and four above that. */
  const openAndClose = async (times: number) => {
    for (let i = 0; i < times; i++) {
      await button(page, 'Menu').tap();
      await button(role(page, 'dialog', 'Menu'), 'Historique').tap();
      for (const name of ['Covoiturage', 'Courses', 'Trivano', 'Navette aéroport']) {
        await button(screen(page, 'ServiceZel'), name).tap();
        await expect.poll(async () => (await screens(page)).length).toBe(3);
        await back(2);
      }
      await back(1);
    }
  };
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable');
  const measure = async () => {
    await page.waitForTimeout(1000);
    for (let i = 0; i < 3; i++) await devtools.send('HeapProfiler.collectGarbage');
    const { metrics } = await devtools.send('Performance.getMetrics');
    const { Nodes, JSEventListeners, JSHeapUsedSize } = Object.fromEntries(metrics.map(m => [m.name, m.value]));
    const timers = await page.evaluate(() => (window as unknown as { running: Set<unknown> }).running.size);
    return { nodes: Nodes!, listeners: JSEventListeners!, heap: JSHeapUsedSize!, timers };
  };
  await openAndClose(2);
  const before = await measure();
  await openAndClose(6);
  const after = await measure();
  expect(after.timers).toBeLessThanOrEqual(before.timers);
  // The one closed last may still be held for a while; thirty of them would be far more than this.
  expect(after.listeners).toBeLessThanOrEqual(before.listeners + 15);
  expect(after.nodes).toBeLessThanOrEqual(before.nodes + 400);
  // The browser's own ups and downs are half of this.
  expect(after.heap).toBeLessThan(before.heap + 1_200_000);
});
