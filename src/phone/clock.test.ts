import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clock } from './clock';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('calls again and again until it is stopped, and once after a while', () => {
  const calls: string[] = [];
  const stop = clock.every(1000, () => calls.push('every'));
  clock.after(1500, () => calls.push('after'));
  clock.after(1500, () => calls.push('never'))();
  vi.advanceTimersByTime(2500);
  stop();
  vi.advanceTimersByTime(5000);
  expect(calls).toEqual(['every', 'after', 'every']);
});
