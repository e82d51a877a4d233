import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { Once } from './once';

const late = new HttpFailure('POST /x', undefined, undefined, undefined, new DOMException('', 'TimeoutError'));

// What the call meets, whether the platform has taken it then, and what comes of two tries.
test.each([
  { fault: new HttpFailure('POST /x'), isTaken: true, outcomes: ['taken'], calls: 1 },
  { fault: new HttpFailure('POST /x', 500), isTaken: false, outcomes: ['failed', undefined], calls: 2 },
  { fault: late, isTaken: true, outcomes: ['failed', 'taken'], calls: 1 },
  { fault: new TypeError('not JSON'), isTaken: true, outcomes: ['failed', 'taken'], calls: 1 },
  { fault: new HttpFailure('POST /x', 409), isTaken: true, outcomes: ['failed', undefined], calls: 2 },
])('$fault, taken: $isTaken', async ({ fault, isTaken, outcomes, calls }) => {
  const once = new Once(() => Promise.resolve(isTaken ? 'taken' : undefined));
  const call = vi.fn(() => Promise.resolve()).mockRejectedValueOnce(fault);
  for (const outcome of outcomes) expect(await once.send(call).catch(() => 'failed')).toBe(outcome);
  expect(call).toHaveBeenCalledTimes(calls);
});

test('nothing is sent again as long as nobody knows what has become of it', async () => {
  const once = new Once(() => Promise.reject(new HttpFailure('GET /x')));
  const call = vi.fn(() => Promise.reject(new HttpFailure('POST /x')));
  for (let tries = 0; tries < 2; tries++) await expect(once.send(call)).rejects.toThrow('no reply');
  expect(call).toHaveBeenCalledTimes(1);
});
