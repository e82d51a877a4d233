// What a journey works with: the app on a phone's screen, the phone's hardware, and the simulator's controls.
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { test as base, expect } from '@playwright/test';
import { connect } from '../simulator/remote';
import type { Simulator } from '../simulator/remote';
import type { SimulatorMessage } from '../src/phone/simulated-browser';
import { BEGINNING } from './time';
import { lookBeforeTaps } from './touch';

export type { Simulator };

/** The phone in the test's hand. */
interface Phone {
  move(position: NonNullable<SimulatorMessage['position']>): Promise<void>;
  permit(...permission: NonNullable<SimulatorMessage['permission']>): Promise<void>;
  setOnline(online: boolean): Promise<void>;
  setVisible(visible: boolean): Promise<void>;
}

/**
 * Starts the app and its simulator on a port of their own. With UNBUILT=1 the app is served from its source; with SLOW=8 the
 * phone is eight times slower.
 */
export async function startApp() {
  const words = ['--port', '0', '--no-life', ...(process.env.UNBUILT ? [] : ['--preview'])];
  const server = fork('scripts/start.mjs', words, { stdio: ['ignore', 'ignore', 'inherit', 'ipc'] });
  const ended = once(server, 'exit');
  const [address] = (await Promise.race([
    once(server, 'message'),
    ended.then(() => Promise.reject(new Error('The app and its simulator did not start.'))),
  ])) as [string];
  const stop = () => {
    server.kill();
    return ended;
  };
  return { address, simulator: connect(address), stop };
}

const ground = {
  version: 8,
  sources: {},
  layers: [{ id: 'ground', type: 'background', paint: { 'background-color': 'linen' } }],
};
const GROUND = `data:application/json,${JSON.stringify(ground)}`;

/** The app and its libraries do without what is newer than the oldest browser that it is built for (vite.config.ts). */
const NEWER = `
  AbortSignal.any Array.fromAsync ArrayBuffer.prototype.transfer Blob.prototype.bytes Error.isError
  HTMLDialogElement.prototype.requestClose HTMLElement.prototype.showPopover Iterator.prototype.filter
  Iterator.prototype.find Iterator.prototype.map Iterator.prototype.some Iterator.prototype.toArray Iterator Map.groupBy
  Map.prototype.getOrInsert Object.groupBy Promise.try Promise.withResolvers Response.prototype.bytes RegExp.escape
  Set.prototype.difference Set.prototype.intersection Set.prototype.union Temporal Uint8Array.fromBase64
  Uint8Array.prototype.toBase64 URL.canParse URL.parse
`;

export interface Fixtures {
  /** How long the logo stands at the least, in ms; the app's own time is two seconds. */
  logoTime: number;
  /** How fast the app's time passes by itself: ten times slower than life, its limits are out of reach and its order stays. */
  pace: number;
  /** Whether the map has more than its ground: drawing streets takes a tenth of the machine. */
  streets: boolean;
  simulator: Simulator;
  phone: Phone;
  policy: void;
}

export const test = base.extend<Fixtures, { address: string }>({
  /** Where this worker's own app and simulator are. */
  address: [
    // oxlint-disable-next-line no-empty-pattern -- Playwright reads the fixtures that are needed out of this pattern.
    async ({}, use) => {
      const { address, stop } = await startApp();
      await use(address);
      await stop();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ address }, use) => use(address),
  context: async ({ context }, use) => {
    await context.addInitScript(names => {
      for (const name of names) {
        const path = name.split('.');
        const last = path.pop()!;
        const owner = path.reduce<any>((owner, part) => owner?.[part], globalThis);
        delete owner?.[last];
      }
    }, NEWER.trim().split(/\s+/));
    await use(context);
  },
  page: async ({ page }, use) => {
    lookBeforeTaps(page);
    const rate = Number(process.env.SLOW ?? 1);
    if (rate > 1) await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate });
    await use(page);
  },
  viewport: { width: 412, height: 820 },
  hasTouch: true,
  isMobile: true,

  logoTime: [1, { option: true }],
  pace: [0.1, { option: true }],
  streets: [false, { option: true }],
  simulator: [
    async ({ address, logoTime, pace, streets }, use) => {
      const simulator = connect(address);
      await simulator.reset({ at: BEGINNING, pace, settings: { logoTime, ...(!streets && { mapStyle: GROUND }) } });
      await use(simulator);
    },
    { auto: true },
  ],

  /** Whatever the app does, it lives with what its own server allows the browser. */
  policy: [
    async ({ context }, use) => {
      const refused: string[] = [];
      context.on('console', line => /Content Security Policy/.test(line.text()) && refused.push(line.text()));
      await use();
      expect(refused).toEqual([]);
    },
    { auto: true },
  ],

  phone: async ({ page }, use) => {
    const send = (message: SimulatorMessage) =>
      page.evaluate(async message => {
        const [channel, heard] = [1, 2].map(() => new BroadcastChannel('simulator-phone'));
        // By then the app has heard it, too.
        await new Promise(done => {
          heard!.onmessage = done;
          channel!.postMessage(message);
        });
        for (const one of [channel, heard]) one!.close();
      }, message);
    await use({
      move: position => send({ position }),
      permit: (...permission) => send({ permission }),
      setOnline: online => send({ online }),
      setVisible: visible => send({ visible }),
    });
  },
});

export { expect };
