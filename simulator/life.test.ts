import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createSimulator } from './server';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  { life: true, online: true, asked: true },
  { life: true, online: false, asked: false },
  { life: false, online: true, asked: false },
])(
  'with life $life and the driver online $online, a passenger comes within 20 s: $asked',
  ({ life, online, asked }) => {
    const { calls, close } = createSimulator({ life });
    // A path of the control page has changed it, and the page is opened anew.
    calls.life({ on: !life });
    calls.life();
    calls.accounts.set({ online });
    vi.advanceTimersByTime(20_000);
    expect(calls.state().ride?.status === 'ATTENTE').toBe(asked);
    close();
  },
);

test('a passenger who got no answer makes room for the next one', () => {
  const { calls, close } = createSimulator({ life: true });
  calls.accounts.set({ online: true });
  const asked = new Set<number>();
  const { other } = calls.messages.state();
  for (let second = 0; second < 100; second++) {
    vi.advanceTimersByTime(1000);
    const { ride } = calls.state();
    if (ride?.status === 'ATTENTE') asked.add(ride.id);
  }
  expect(asked.size).toBeGreaterThan(1);
  // Who has only asked takes nobody's place in the chat.
  expect(calls.messages.state().other).toBe(other);
  close();
});
