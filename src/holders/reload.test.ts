import { expect, test, vi } from 'vitest';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import { AccountValidation, User } from '../records/account';
import { session } from '../services/session';
import { reloadActionNotification } from './reload';

test('a push brings the driver’s records up to date, and fetches nothing for one who has signed out', async () => {
  const phone = simulatePhone();
  const asked = [
    vi.spyOn(repository, 'fetchAutoMoto').mockResolvedValue(),
    vi.spyOn(repository, 'getUser').mockResolvedValue(undefined),
    vi.spyOn(repository, 'checkAccountValidate').mockResolvedValue(AccountValidation.fromJson({})),
  ];
  const calls = () => asked.map(({ mock }) => mock.calls.length);

  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  // An app that the phone had frozen hears of a whole night's pushes at once.
  for (let push = 0; push < 20; push++) reloadActionNotification();
  await phone.tick(299);
  expect(calls()).toEqual([0, 0, 0]);
  await phone.tick(1);
  expect(calls()).toEqual([1, 1, 1]);

  reloadActionNotification();
  await session.end();
  await phone.tick(300);
  expect(calls()).toEqual([1, 1, 1]);
});
