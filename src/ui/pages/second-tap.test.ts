import { beforeEach, expect, test, vi } from 'vitest';
import { ignoreSecondTaps } from './second-tap';

type Part = { parentElement: Part | null; closest: () => null };
const inside = (parentElement: Part | null): Part => ({ parentElement, closest: () => null });

const listeners: Record<string, (event: object) => void> = {};
let tellChanges: (changes: object[]) => void;
let time = 0;
vi.stubGlobal('addEventListener', (name: string, listener: (event: object) => void) => (listeners[name] = listener));
vi.stubGlobal('document', { body: {} });
vi.spyOn(performance, 'now').mockImplementation(() => time);
let drawFrame = () => {};
vi.stubGlobal('requestAnimationFrame', (draw: () => void) => (drawFrame = draw));
vi.stubGlobal(
  'MutationObserver',
  class {
    observe = vi.fn();
    constructor(tell: typeof tellChanges) {
      tellChanges = tell;
    }
  },
);
ignoreSecondTaps();

const page = inside(null);
const next = inside(inside(page));

/** Whether a tap reaches what lies under the finger; that has come down so many ms after the last tap. */
function tap(after: number, target = next, x = 30, detail = 1): boolean {
  const stopPropagation = vi.fn();
  listeners.pointerdown!({ timeStamp: (time += after) });
  time += 80;
  listeners.click!({ target, clientX: x, clientY: 30, detail, preventDefault: vi.fn(), stopPropagation });
  return stopPropagation.mock.calls.length === 0;
}

beforeEach(() => {
  expect(tap(1000)).toBe(true);
});

test.each([
  ['a step has come', () => [{ type: 'childList', addedNodes: [next.parentElement] }]],
  ['the page is in reach again', () => [{ type: 'attributes', target: page, addedNodes: [] }]],
])('when %s under the finger, the next taps of a quick one are lost until it has paused', (_, change) => {
  time += 200;
  tellChanges(change());
  expect([tap(150), tap(170), tap(170), tap(170), tap(450)]).toEqual([false, false, false, false, true]);
});

test('a finger that taps on in one place is free again elsewhere', () => {
  tellChanges([{ type: 'childList', addedNodes: [next] }]);
  expect([tap(50), tap(170, next, 200), tap(170, next, 200)]).toEqual([false, true, true]);
});

test('a tap elsewhere, a key, or one on what has stood there all along is not held back', () => {
  tellChanges([{ type: 'childList', addedNodes: [next] }]);
  expect([tap(50, page), tap(50, next, 30, 0), tap(50, next, 200)]).toEqual([true, true, true]);
});

test('what has just come counts every tap from the first one on that was meant for it', () => {
  tellChanges([{ type: 'childList', addedNodes: [next] }]);
  expect([tap(50, next, 200), tap(50, next, 200), tap(50, next, 200)]).toEqual([true, true, true]);
});

test.each([
  ['has gone by itself', 1000, 0, [false, true]],
  ['has gone by itself, and a slow phone is late to show it', 1000, 700, [false, true]],
  ['its driver has just ended', 0, 0, [true, true]],
])('where a call %s, the next taps reach only what they were meant for', (_, later, drawing, reach) => {
  time += later;
  tellChanges([{ type: 'attributes', target: { dataset: { vanishes: 'true' } }, addedNodes: [] }]);
  time += drawing;
  for (let frame = 0; frame < 2; frame++) drawFrame();
  expect([tap(200, next, 200), tap(600, next, 200)]).toEqual(reach);
});
