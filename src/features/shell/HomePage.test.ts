// Tests which ride the home shell takes for the driver's own.
import { afterEach, expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { DemandeCourse } from '../../records/ride';
import { session } from '../../services/session';
import { _HomePageState } from './HomePage.state';

const phone = simulatePhone();
const read = vi.spyOn(repository, 'getCurrentCourse');
const ride = DemandeCourse.fromJson({ id: 5, passager: {} });

afterEach(() => session.end());

test('a ride accepted above the shell is found on the way back, not while its own screen is open', async () => {
  read.mockResolvedValue(undefined);
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  const shell = new _HomePageState(nav.top as Page<'HomePage'>);
  await phone.tick(0);
  expect(shell.body).toBe('HomeWithoutCourse');

  let answer!: (found: DemandeCourse) => void;
  void nav.push('Courses');
  read.mockReturnValueOnce(new Promise(done => (answer = done)));
  nav.close(nav.top!);
  void nav.push('DetailsCourses', { travelRequest: ride, back: true });
  answer(ride);
  await phone.tick(0);
  expect(shell.body).toBe('HomeWithoutCourse');

  read.mockResolvedValue(ride);
  nav.close(nav.top!);
  await phone.tick(0);
  expect(shell.body).toBe('DetailsCourses');
});
