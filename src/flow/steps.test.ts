// Tests when a step counts as done, and when the buttons are free again: on the road answers hang, come late or get lost.
import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { simulatePhone } from '../phone/simulated';
import { RecordFollower } from './follow-record';
import { Page } from './page';
import { Steps } from './steps';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const lost = () => Promise.reject(new HttpFailure('PUT /demarrer-course'));

/** Takes the step from "ACCEPTEE" to "ENCOURS"; the platform answers each reading with what `there` says by then. */
function take(call: () => Promise<unknown>, there = 'ACCEPTEE') {
  const platform = { statut: there };
  const read = vi.fn(async () => ({ ...platform }));
  const page = new Page('LandingPage', {});
  const follower = new RecordFollower(page, { statut: 'ACCEPTEE' }, { read, isOver: () => false });
  const steps = new Steps(page, follower, ({ statut }) => statut);
  const told: string[] = [];
  follower.follow();
  void steps.take({
    call,
    isDone: ({ statut }) => statut === 'ENCOURS',
    succeeded: () => told.push('done'),
    failed: () => told.push('failed'),
  });
  return { platform, read, steps, told, page };
}

test('an answer that hangs holds nobody up once the record shows the step', async () => {
  const { platform, steps, told, page } = take(() => new Promise(() => {}));
  await phone.tick(3000);
  expect([told, steps.isBusy, page.dialogs.length]).toEqual([[], true, 1]);
  platform.statut = 'ENCOURS';
  await phone.tick(1000);
  expect([told, steps.isBusy, page.dialogs.length]).toEqual([['done'], false, 0]);
});

test.each([
  ['has arrived is a success', lost, 'ENCOURS', 'done'],
  ['has not arrived is a failure', lost, 'ACCEPTEE', 'failed'],
  [
    'was refused is one, whatever the record says',
    () => Promise.reject(new HttpFailure('PUT /demarrer-course', 409)),
    'ENCOURS',
    'failed',
  ],
])('a step without a yes that %s', async (_, call, there, outcome) => {
  const { steps, told } = take(call, there);
  await phone.tick(0);
  expect([told, steps.isBusy]).toEqual([[outcome], false]);
});

test.each([
  ['lost', undefined],
  ['late', new DOMException('', 'TimeoutError')],
])('whoever leaves the page hears that a step has arrived though its reply was %s', async (_, cause) => {
  let fail = (_error: unknown) => {};
  const { page, platform, told } = take(() => new Promise((_, failed) => (fail = failed)));
  page.end(undefined);
  platform.statut = 'ENCOURS';
  fail(new HttpFailure('PUT /demarrer-course', undefined, undefined, undefined, cause));
  await phone.tick(0);
  expect(told).toEqual(['done']);
});

test('a step of which nobody knows whether it has arrived is looked for before it is taken again', async () => {
  const read = vi.fn(async () => ({ statut: 'ENCOURS' })).mockRejectedValueOnce(new HttpFailure('GET /one-course'));
  const page = new Page('LandingPage', {});
  const follower = new RecordFollower(page, { statut: 'ACCEPTEE' }, { read, isOver: () => false });
  const steps = new Steps(page, follower, ({ statut }) => statut);
  const call = vi.fn(lost);
  const outcome = { succeeded: vi.fn(), failed: vi.fn() };
  for (let taps = 0; taps < 2; taps++) {
    await steps.take({ call, isDone: ({ statut }) => statut === 'ENCOURS', ...outcome });
  }
  expect(outcome.failed).toHaveBeenCalledTimes(1);
  expect(outcome.succeeded).toHaveBeenCalledTimes(1);
  expect(call).toHaveBeenCalledTimes(1);
});

test('after a yes the buttons rest until the record follows, but not for ever', async () => {
  const { platform, steps, told } = take(async () => undefined);
  await phone.tick(4000);
  expect([told, steps.isSettling]).toEqual([['done'], true]);
  platform.statut = 'ENCOURS';
  await phone.tick(1000);
  expect(steps.isSettling).toBe(false);

  const slow = take(async () => undefined);
  await phone.tick(9999);
  expect(slow.steps.isSettling).toBe(true);
  await phone.tick(1);
  expect(slow.steps.isSettling).toBe(false);
});
