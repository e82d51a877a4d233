// Runs one errand as its driver would, with trouble on the way, and compares it with the platform's count.
import { setTimeout as wait } from 'node:timers/promises';
import type { Locator } from '@playwright/test';
import { field, greeting, pressBack, role, screens, text } from '../../journeys/find';
import { pass } from '../../journeys/time';
import type { Point } from './driver';
import type { Errand, Step } from './errands';
import { troubles } from './troubles';
import type { Scene } from './troubles';

/** Milliseconds without a next step: the driver looks for another one, tries the back key, and gives up. */
const [PUZZLED, LOST, STUCK] = [3000, 12_000, 60_000];
/** More steps than any errand needs. */
const CIRCLES = 90;
const LEAVE = "Voulez-vous vraiment fermer l'application ?";
/** Asked where nobody knows what became of the last try: the platform's count says that it has not arrived. */
const AGAIN = /Recommencer quand même\s\?/;

/** Other subjects that come between. */
const visitors: Record<string, (scene: Scene) => Promise<unknown>> = {
  'a ride offer that is withdrawn': async ({ simulator }) => {
    const ride = await simulator.rides.request();
    await wait(2500);
    await simulator.rides.cancel(ride);
  },
  'a call that is given up': async ({ simulator }) => {
    const call = await simulator.messages.ring();
    await wait(2500);
    await simulator.messages.hangUp(call);
  },
  'a notification': ({ simulator }) => simulator.messages.notify({ kind: 'information', text: 'Le pont est fermé.' }),
};
const aboutRides = ['unreadable ride', 'late readings', 'new start on a bad line'];
/** What may happen at a step. */
export const happenings = [
  ...Object.keys(troubles).filter(name => !aboutRides.includes(name)),
  ...Object.keys(visitors),
];

export class Run {
  readonly faults: string[] = [];
  /** The troubles met, and all that the driver did. */
  readonly met: string[] = [];
  readonly trail: string[] = [];
  private readonly scene: Scene;
  private readonly errand: Errand;
  /** What happens at the next step, if anything does. */
  private readonly draw: () => string | undefined;

  constructor(scene: Scene, errand: Errand, draw: () => string | undefined) {
    this.scene = scene;
    this.errand = errand;
    this.draw = draw;
  }

  async carryOut() {
    const {
      scene: { page, simulator },
      errand,
    } = this;
    await errand.begin?.(simulator);
    const before = await errand.count(simulator);
    let [next, moved, isBack] = [0, Date.now(), false];
    let puzzles = 0;
    while ((await errand.count(simulator)) <= before) {
      const { steps } = errand;
      const idle = Date.now() - moved;
      const isSent = errand.isTrusted && next === steps.length;
      // A tap that went beside it leaves the words where they are.
      if (isSent && (await this.isLeft())) next--;
      if (idle > STUCK || this.trail.length > CIRCLES) {
        const line = (await page.evaluate(() => navigator.onLine)) ? 'with' : 'without';
        const end = isSent ? 'it was sent, and never arrived' : 'no way on';
        this.faults.push(`${end}, ${line} a network, on ${(await screens(page)).join(', ')}`);
        await page.screenshot({ path: `test-results/no-way-on-${Date.now()}.png` });
        break;
      }
      if (await text(page, LEAVE).isVisible()) await this.take('Non');
      else if (await text(page, AGAIN).isVisible()) await this.take('Oui');
      else if (isSent) await pass(page, 5);
      else if (next < steps.length && (await this.take(steps[next]!))) {
        [next, moved, isBack] = [next + 1, Date.now(), false];
        continue;
      } else if (idle > LOST && !isBack && (await screens(page)).length > 1) {
        isBack = true;
        this.trail.push('back key');
        await pressBack(page);
      } else if (idle > PUZZLED) {
        // A later one, or the last one again; and the next time from the beginning. What was tapped last has not led on.
        const all = [...steps.entries()];
        const inOrder = puzzles++ % 2 ? all : [...all.slice(next), ...all.slice(0, next).toReversed()];
        const isAgain = ([, step]: (typeof all)[number]) => String(step) === this.trail.at(-1);
        for (const [index, step] of inOrder.toSorted((a, b) => Number(isAgain(a)) - Number(isAgain(b)))) {
          if (!(await this.take(step))) continue;
          [next, moved, isBack] = [index + 1, Date.now(), false];
          break;
        }
      }
      await wait(200);
    }
    await this.leave();
    const times = (await errand.count(simulator)) - before;
    if (times !== 1 && !this.faults.length) this.faults.push(`done ${times} times`);
  }

  private isLeft = () =>
    field(this.scene.page, 'Message')
      .inputValue({ timeout: 500 })
      .then(Boolean, () => false);
  /** Takes a step, if it is there to be taken. */
  private async take(step: Step): Promise<boolean> {
    const { page } = this.scene;
    const isField = Array.isArray(step);
    const named = (kind: 'button' | 'tab' | 'radio') => role(page, kind, step as string);
    const all = isField ? field(page, step[0]) : named('button').or(named('tab')).or(named('radio'));
    const found = this.errand.isLast ? all.last() : all.first();
    if (!(await found.isVisible()) || !(await found.isEnabled({ timeout: 1000 }).catch(() => false))) return false;
    const trouble = this.draw();
    await this.prepare(trouble);
    try {
      if (isField) await found.fill(step[1], { timeout: 2000 });
      const place = isField ? undefined : await this.tap(found);
      this.trail.push(String(step));
      await this.happen(trouble, place);
      return true;
    } catch {
      // It has gone, or something lies over it.
      return false;
    }
  }
  /** As a finger does, which taps where the eye has seen something a moment ago. */
  private async tap(found: Locator) {
    const { page } = this.scene;
    await found.scrollIntoViewIfNeeded({ timeout: 2000 });
    const look = (element: Element) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      const place = { x: x + width / 2, y: y + height / 2 };
      if (!element.contains(document.elementFromPoint(place.x, place.y))) throw new Error('Something lies over it.');
      return place;
    };
    await wait(500);
    const place = await found.evaluate(look, undefined, { timeout: 2000 });
    await page.touchscreen.tap(place.x, place.y);
    return place;
  }
  private async prepare(name = '') {
    const trouble = troubles[name];
    const { path } = this.errand;
    if (typeof trouble !== 'object' || !path) return;
    this.met.push(`${name} at ${this.trail.length}`);
    await this.scene.simulator.network.nextAnswer({ path, ...trouble });
  }
  private async happen(name = '', tapped?: Point) {
    const trouble = visitors[name] ?? troubles[name];
    if (typeof trouble !== 'function') return;
    this.trail.push(`(${name})`);
    this.met.push(`${name} after ${this.trail.at(-2)}`);
    await trouble(this.scene, tapped);
  }

  /** Every screen can be left by the back key. */
  private async leave() {
    const { page, simulator } = this.scene;
    await page.context().setOffline(false);
    await simulator.network.forgetAnswers();
    const isHome = async () => (await greeting(page).count()) > 0;
    const end = Date.now() + 40_000;
    while (!(await isHome()) && Date.now() < end) {
      await pressBack(page);
      await wait(700);
    }
    if (await isHome()) return;
    this.faults.push(`no way home from ${(await screens(page)).join(', ')}`);
    await page.screenshot({ path: `test-results/no-way-home-${Date.now()}.png` });
    await page.goto('/');
  }
}
