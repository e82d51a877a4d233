// Tests when the platform is asked for a ride that may have begun.
import { beforeEach, expect, it, vi } from 'vitest';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import type { AppNotification } from '../../data/documents/queries';
import type { Found } from '../../data/documents/query';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { DemandeCourse } from '../../records/ride';
import { currentRide } from '../../services/current-ride';
import { session } from '../../services/session';
import { _AllerCoursePlaniferState } from './AllerCoursePlanifer.state';

const phone = simulatePhone();
let tell: (reminders: Found<AppNotification>[]) => void;
vi.spyOn(FirebaseAPI, 'allerCoursePlanifierListen').mockReturnValue({
  listen: told => ((tell = told), () => {}),
});
const reminder = (id: number) => ({ data: { course: { id } } }) as unknown as Found<AppNotification>;
const look = vi.spyOn(repository, 'getCurrentCourse').mockResolvedValue(undefined);

let state: _AllerCoursePlaniferState;
beforeEach(async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  look.mockClear();
  state = new _AllerCoursePlaniferState(nav.top!);
  state.follow();
  tell([reminder(12)]);
});

it('looks once the platform has closed the reminder', () => {
  tell([]);
  expect([state.course, look.mock.calls.length]).toEqual([undefined, 1]);
});

it('finds the ride though the reply hangs', async () => {
  vi.spyOn(repository, 'allerCoursePlanifier').mockReturnValueOnce(new Promise(() => {}));
  void state.setOff();
  look.mockResolvedValue(DemandeCourse.fromJson({ id: 12 }));
  await phone.tick(9000);
  expect([messages.current?.text, currentRide.ride?.id]).toEqual(['Confirmation effectuée.', 12]);
  look.mockResolvedValue(undefined);
});

it('looks after the platform’s yes, though no word comes from the reminders, and not for a further one', async () => {
  vi.spyOn(repository, 'allerCoursePlanifier').mockResolvedValue();
  tell([reminder(13)]);
  expect([look.mock.calls.length, state.course?.id]).toEqual([0, 13]);
  await state.setOff();
  expect(look).toHaveBeenCalledTimes(1);
});
