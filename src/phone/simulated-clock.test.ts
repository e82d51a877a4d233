import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clock } from './clock';
import { ports } from './ports';
import { simulateClock } from './simulated-clock';
import type { Start } from './simulated-clock';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('what falls due while time is moved happens at once, and what is left goes on from there', async () => {
  let hear!: (message: Partial<Start>) => void;
  Object.assign(ports, { listen: (_: string, listener: typeof hear) => void (hear = listener) });
  vi.stubGlobal('fetch', async () => Response.json({ ahead: 3_600_000 }));
  const real = Date.now();
  await simulateClock();
  expect(clock.now() - real).toBe(3_600_000);

  const calls: string[] = [];
  clock.every(1000, () => calls.push('every'));
  clock.after(5000, () => calls.push('after'));
  clock.after(3000, () => calls.push('never'))();
  hear({ ahead: 3_604_500 });
  vi.advanceTimersByTime(499);
  expect(calls).toEqual(['every']);
  vi.advanceTimersByTime(1);
  expect(calls).toEqual(['every', 'after']);
  vi.advanceTimersByTime(5000);
  expect(calls).toEqual(['every', 'after', ...Array(5).fill('every')]);
});
