import { expect, it, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { UserDetailsObject } from '../../../records/statistics';
import { People } from './People';

simulatePhone();

it('asks for each person and their VIP mark once, and again only for somebody who could not be had', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const details = vi.spyOn(repository, 'getPersonDetailsWithPlace').mockImplementation(({ id }) => {
    return id === 1 ? Promise.resolve(UserDetailsObject.fromJson({ id })) : Promise.reject(new Error('no reply'));
  });
  const vip = vi.spyOn(repository, 'verifyVipByUser').mockResolvedValue({ Done: true });
  const people = new People(new Page('TrajetDetails', { count: 0 }), 7);
  await vi.waitFor(() => expect([1, 2].map(id => people.get(id).details.isComing)).toEqual([false, false]));
  await vi.waitFor(() => expect(people.get(1).vip.answer).toBe(true));
  expect(people.get(2).details.hasFailed).toBe(true);
  people.askAgain();
  expect(details.mock.calls.map(([{ id }]) => id)).toEqual([1, 2, 2]);
  expect(details).toHaveBeenCalledWith({ id: 1, idTrajet: 7 });
  expect(vip.mock.calls).toEqual([[{ idConducteur: 1 }]]);
});
