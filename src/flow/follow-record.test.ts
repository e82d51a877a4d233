import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { simulatePhone } from '../phone/simulated';
import { RecordFollower } from './follow-record';
import { Page } from './page';

const phone = simulatePhone();
const record = (statut: string) => ({ id: 12, statut });

/** A record that is followed; each reading is answered when the test says so. */
function start(statut = 'ENCOURS') {
  const replies: ((statut: string) => void)[] = [];
  const read = () => new Promise<ReturnType<typeof record>>(answer => replies.push(statut => answer(record(statut))));
  const page = new Page('LandingPage', {});
  const follower = new RecordFollower(page, record(statut), read);
  const [tick, end] = [vi.fn(), vi.fn()];
  follower.follow({ tick, end });
  return { page, follower, replies, tick, end };
}

test('a record that is over is shown at once, ends its readings a second later, and never comes back', async () => {
  const { follower, replies, tick, end } = start();
  await phone.tick(1000);
  void follower.read();
  replies[1]!('TERMINEE');
  replies[0]!('ENCOURS');
  await phone.tick(0);
  expect(follower.record.statut).toBe('TERMINEE');
  expect(end).not.toHaveBeenCalled();
  await phone.tick(5000);
  expect(tick).toHaveBeenCalledTimes(1);
  expect(end).toHaveBeenCalledTimes(1);
  expect(replies).toHaveLength(2);
  void follower.read();
  replies[2]!('ENCOURS');
  await phone.tick(0);
  expect(follower.record.statut).toBe('TERMINEE');
});

test('a slow network gets one question at a time, and the clock goes on meanwhile', async () => {
  const { page, follower, replies } = start('PAUSE');
  const began = follower.second;
  await phone.tick(60_000);
  expect(replies).toHaveLength(1);
  expect(follower.second).toBe(began + 60_000);
  replies[0]!('ENCOURS');
  await phone.tick(1000);
  expect(follower.record.statut).toBe('ENCOURS');
  expect(replies).toHaveLength(2);
  // Nobody asks any more once the screen has closed.
  page.end(undefined);
  replies[1]!('ANNULEE');
  await phone.tick(2000);
  expect(replies).toHaveLength(2);
});

test('what an action has brought holds against a reading that left before it', async () => {
  const { follower, replies } = start('ATTRIBUEE');
  await phone.tick(1000);
  follower.put(record('ENCOURS'));
  replies[0]!('ATTRIBUEE');
  await phone.tick(0);
  expect(follower.record.statut).toBe('ENCOURS');
});

test('the line counts as gone once replies have been missing for two seconds, and until the next one', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const read = vi.fn(async () => record('ENCOURS'));
  const follower = new RecordFollower(new Page('LandingPage', {}), record('ENCOURS'), read);
  follower.follow();
  read.mockRejectedValue(new HttpFailure('GET /one-course'));
  await phone.tick(2000);
  expect(follower.isLineGone).toBe(false);
  await phone.tick(1000);
  expect(follower.isLineGone).toBe(true);
  // The platform has its troubles, but the line is there.
  read.mockRejectedValue(new HttpFailure('GET /one-course', 500));
  await phone.tick(1000);
  expect(follower.isLineGone).toBe(false);
});

test('whoever waits for a new reading goes on when its page closes', async () => {
  const page = new Page('LandingPage', {});
  const lost = () => Promise.reject(new HttpFailure('A reading', undefined));
  const renewed = new RecordFollower(page, record('ENCOURS'), lost).renew();
  await phone.tick(0);
  page.end();
  await expect(renewed).resolves.toBeUndefined();
});
