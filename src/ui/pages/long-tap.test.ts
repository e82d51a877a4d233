import { expect, test, vi } from 'vitest';
import { takeLongTaps } from './long-tap';

const listeners: Record<string, (event: object) => void> = {};
vi.stubGlobal('addEventListener', (name: string, listener: (event: object) => void) => (listeners[name] = listener));
vi.stubGlobal('MouseEvent', Event);
takeLongTaps();

const makeButton = () => {
  const button = { closest: () => button, contains: (part: unknown) => part === button, dispatchEvent: vi.fn() };
  return button;
};
const [accept, decline] = [makeButton(), makeButton()];

test.each([
  ['rests on a button', accept, accept, 4, 1],
  ['has moved on', accept, accept, 40, 0],
  ['has another button under it by the time of the menu', accept, decline, 4, 0],
  ['has another button under it when it lifts', decline, accept, 4, 0],
])('a finger that %s taps only what it meant', (_, atMenu, atEnd, moved, taps) => {
  accept.dispatchEvent.mockClear();
  vi.stubGlobal('document', { elementFromPoint: () => atEnd });
  listeners.pointerdown!({ pointerType: 'touch', isPrimary: true, target: accept, clientX: 0, clientY: 0 });
  listeners.contextmenu!({ target: atMenu, preventDefault: vi.fn() });
  listeners.pointerup!({ target: accept, clientX: moved, clientY: 0 });
  expect([accept.dispatchEvent.mock.calls.length, decline.dispatchEvent.mock.calls.length]).toEqual([taps, 0]);
});
