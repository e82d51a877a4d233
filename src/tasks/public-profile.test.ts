import { expect, test, vi } from 'vitest';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import { UserDetailsObject } from '../records/statistics';
import { nav } from '../flow/navigator';
import { openProfile } from './public-profile';

simulatePhone();

test('a profile is that of the person asked for, also where the reply does not repeat the id', async () => {
  vi.spyOn(repository, 'getPersonDetails').mockResolvedValue(UserDetailsObject.fromJson({ profile: 'photo' }));
  void nav.restart('LandingPage');
  await openProfile(nav.top!, 7);
  expect(nav.top!.needs).toMatchObject({ conducteur: { id: 7, profile: 'photo' } });
});
