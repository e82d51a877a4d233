import { expect, it, vi } from 'vitest';
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import type { AppNotification } from '../../data/documents/queries';
import type { Found } from '../../data/documents/query';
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

it('tells the end of a reminder once nothing lies over the screen, where the driver may be writing', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  const closed = vi.fn();
  const state = new _AllerCoursePlaniferState(nav.top!, closed);
  state.follow();
  tell([reminder(12)]);
  const uncover = nav.top!.cover({ back() {} });
  tell([]);
  expect(state.course).toBeUndefined();
  expect(closed).not.toHaveBeenCalled();
  uncover();
  expect(closed).toHaveBeenCalledTimes(1);
});
