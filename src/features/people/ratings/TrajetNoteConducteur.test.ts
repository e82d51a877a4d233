import { expect, test, vi } from 'vitest';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import { repository } from '../../../data/repository';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { UserDetailsObject } from '../../../records/statistics';
import { _TrajetNoteConducteurState } from './TrajetNoteConducteur.state';

simulatePhone();
vi.spyOn(FirebaseAPI, 'seeNotification').mockResolvedValue();
vi.spyOn(repository, 'checkAvisPosted').mockResolvedValue(false);
vi.spyOn(repository, 'getPersonDetails').mockResolvedValue(UserDetailsObject.fromJson({}));

test.each([
  [
    'whoever has booked twice is rated once',
    { idTrajet: 1, passagers: [{ passager: 2 }, { passager: 3 }, { passager: 2 }] },
    [2, 3],
  ],
  ['ids may be texts, or missing', { idTrajet: '1', passagers: [{ passager: '2' }, { username: 'Afi' }, null] }, [2]],
  ['a trip without passengers', { idTrajet: 1 }, []],
  ['a notice without its trip', { passagers: [{ passager: 2 }] }, undefined],
])('%s', (_, data, ids) => {
  const state = new _TrajetNoteConducteurState(new Page('TrajetNoteConducteur', { data, notification: 'a' }));
  expect(state.passengers?.map(({ id }) => id)).toEqual(ids);
});
