import { beforeEach, expect, test, vi } from 'vitest';
import { nav } from '../../flow/navigator';
import { ignoreSecondTaps } from './second-tap';

const listeners: Record<string, (event: object) => void> = {};
vi.stubGlobal('addEventListener', (name: string, listener: (event: object) => void) => (listeners[name] = listener));
ignoreSecondTaps();

let time = 0;
/** Whether a tap reaches what lies under the finger; that has come down so many ms after the last tap. */
function tap(after: number, x = 30, detail = 1): boolean {
  const stopPropagation = vi.fn();
  listeners.pointerdown!({ timeStamp: (time += after) });
  const at = { clientX: x, clientY: 30, timeStamp: (time += 80) };
  listeners.click!({ ...at, detail, preventDefault: vi.fn(), stopPropagation });
  return stopPropagation.mock.calls.length === 0;
}

beforeEach(() => {
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  expect(tap(1000)).toBe(true);
});

test.each<[what: string, change: () => unknown]>([
  ['opened a page', () => nav.push('ServiceZel')],
  ['opened a menu', () => nav.top!.cover({ back: () => undefined })],
])('when a tap has %s, the next ones of a quick finger are lost', (_, change) => {
  void change();
  expect([tap(150), tap(150), tap(400)]).toEqual([false, false, true]);
});

test('a tap elsewhere, a key, or a button that opens nothing is not held back', () => {
  expect([tap(100), tap(100)]).toEqual([true, true]);
  void nav.push('ServiceZel');
  expect([tap(100, 30, 0), tap(100, 200)]).toEqual([true, true]);
});
