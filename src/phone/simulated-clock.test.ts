import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clock } from './clock';
import { ports } from './ports';
import { simulateClock } from './simulated-clock';
import type { Time } from './simulated-clock';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('what falls due while time is moved happens at once, and what is left goes on from there', async () => {
  const hour = 3_600_000;
  let hear!: (message: { time: Time }) => void;
  Object.assign(ports, { listen: (_: string, listener: typeof hear) => void (hear = listener) });
  vi.stubGlobal('fetch', async () => Response.json({ at: hour, since: 0, pace: 1 }));
  const real = Date.now();
  await simulateClock();
  expect(clock.now() - real).toBe(hour);

  const calls: string[] = [];
  clock.every(1000, () => calls.push('every'));
  clock.after(5000, () => calls.push('after'));
  clock.after(3000, () => calls.push('never'))();
  hear({ time: { at: hour + 4500, since: 0, pace: 1 } });
  vi.advanceTimersByTime(499);
  expect(calls).toEqual(['every']);
  vi.advanceTimersByTime(1);
  expect(calls).toEqual(['every', 'after']);
  vi.advanceTimersByTime(5000);
  expect(calls).toEqual(['every', 'after', ...Array(5).fill('every')]);
});

test('on a slow clock limits are far away, and what is asked again and again keeps its pace', async () => {
  let hear!: (message: { time: Time }) => void;
  Object.assign(ports, { listen: (_: string, listener: typeof hear) => void (hear = listener) });
  const since = Date.now();
  const time: Time = { at: 0, since, pace: 0.1 };
  vi.stubGlobal('fetch', async () => Response.json(time));
  await simulateClock();

  const calls: string[] = [];
  clock.every(1000, () => calls.push('asked'));
  clock.after(300, () => calls.push('typed'));
  clock.after(5000, () => calls.push('limit'));
  const request = AbortSignal.timeout(5000);
  vi.advanceTimersByTime(10_000);
  expect(clock.now()).toBe(1000);
  expect(calls).toEqual(['typed', ...Array(10).fill('asked')]);
  hear({ time: { ...time, at: 5000 } });
  vi.advanceTimersByTime(0);
  expect(calls).toContain('limit');
  expect(request.reason.name).toBe('TimeoutError');
});
