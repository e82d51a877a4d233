// Tests when the screen around the card looks for a ride that may have begun.
import { beforeEach, expect, it, vi } from 'vitest';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import type { AppNotification } from '../../data/documents/queries';
import type { Found } from '../../data/documents/query';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { session } from '../../services/session';
import { _AllerCoursePlaniferState } from './AllerCoursePlanifer.state';

simulatePhone();
let tell: (reminders: Found<AppNotification>[]) => void;
vi.spyOn(FirebaseAPI, 'allerCoursePlanifierListen').mockReturnValue({
  listen: told => ((tell = told), () => {}),
});
const reminder = (id: number) => ({ data: { course: { id } } }) as unknown as Found<AppNotification>;
const closed = vi.fn();

let state: _AllerCoursePlaniferState;
beforeEach(async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  closed.mockClear();
  state = new _AllerCoursePlaniferState(nav.top!, closed);
  state.follow();
  tell([reminder(12)]);
});

it('waits until nothing lies over the screen, where the driver may be writing', () => {
  const uncover = nav.top!.cover({ back() {} });
  tell([]);
  expect(state.course).toBeUndefined();
  expect(closed).not.toHaveBeenCalled();
  uncover();
  expect(closed).toHaveBeenCalledTimes(1);
});

it('looks after the platform’s yes, though no word comes from the reminders, and not for a further one', async () => {
  vi.spyOn(repository, 'allerCoursePlanifier').mockResolvedValue();
  tell([reminder(13)]);
  expect([closed.mock.calls.length, state.course?.id]).toEqual([0, 13]);
  await state.setOff();
  expect(closed).toHaveBeenCalledTimes(1);
});
