import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { simulatePhone } from '../../phone/simulated';
import { DemandeCourse } from '../../records/ride';
import { Page } from '../../flow/page';
import { RideFollower } from './ride-follower';

const phone = simulatePhone();
const ride = (statut: string) => DemandeCourse.fromJson({ id: 12, statut });

/** A ride that is followed; each reading is answered when the test says so. */
function start(statut = 'ENCOURS') {
  const replies: ((statut: string) => void)[] = [];
  vi.spyOn(repository, 'getDemandeCourse').mockImplementation(
    () => new Promise(answer => replies.push(statut => answer(ride(statut)))),
  );
  const page = new Page('DetailsCourses', { travelRequest: ride(statut) });
  const follower = new RideFollower(page, page.needs.travelRequest);
  const [tick, end] = [vi.fn(), vi.fn()];
  follower.follow({ tick, end });
  return { page, follower, replies, tick, end };
}

test('a ride that is over is shown at once, ends its readings a second later, and never comes back', async () => {
  const { follower, replies, tick, end } = start();
  await phone.tick(1000);
  void follower.read();
  replies[1]!('TERMINEE');
  replies[0]!('ENCOURS');
  await phone.tick(0);
  expect(follower.ride.statut).toBe('TERMINEE');
  expect(end).not.toHaveBeenCalled();
  await phone.tick(5000);
  expect(tick).toHaveBeenCalledTimes(1);
  expect(end).toHaveBeenCalledTimes(1);
  expect(replies).toHaveLength(2);
  void follower.read();
  replies[2]!('ENCOURS');
  await phone.tick(0);
  expect(follower.ride.statut).toBe('TERMINEE');
});

test('a slow network gets one question at a time, and the clock goes on meanwhile', async () => {
  const { page, follower, replies } = start('PAUSE');
  const began = follower.second;
  await phone.tick(60_000);
  expect(replies).toHaveLength(1);
  expect(follower.second).toBe(began + 60_000);
  replies[0]!('ENCOURS');
  await phone.tick(1000);
  expect(follower.ride.statut).toBe('ENCOURS');
  expect(replies).toHaveLength(2);
  // Nothing changes any more once the screen has closed.
  page.end(undefined);
  replies[1]!('ANNULEE');
  await phone.tick(2000);
  expect(follower.ride.statut).toBe('ENCOURS');
  expect(replies).toHaveLength(2);
});
