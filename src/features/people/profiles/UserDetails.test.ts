import { beforeEach, expect, test, vi } from 'vitest';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import { repository } from '../../../data/repository';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { Avis, UserDetailsObject } from '../../../records/statistics';
import { Conducteur } from '../../../records/trip';
import { _UserDetailsState } from './UserDetails.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const details = vi.spyOn(repository, 'getPersonDetails');
const vip = vi.spyOn(repository, 'verifyVipByUser');
const avis = vi.spyOn(repository, 'getUserAvisRecus');
const chat = vi.spyOn(FirebaseAPI, 'checkIfChatAlreadyExists');

beforeEach(() => {
  details.mockReset().mockResolvedValue(UserDetailsObject.fromJson({ id: 2 }));
  vip.mockReset().mockResolvedValue({ Done: true });
  avis.mockReset().mockResolvedValue([]);
  chat.mockReset().mockResolvedValue('');
});
const open = (hideContact = false) =>
  new _UserDetailsState(new Page('UserDetails', { conducteur: Conducteur.fromJson({ id: 2 }), hideContact }));

test('a part that fails takes nothing else with it, and comes later', async () => {
  details.mockRejectedValueOnce(new Error('lost'));
  chat.mockRejectedValueOnce(new Error('lost'));
  const state = open();
  await phone.tick(0);
  expect(state).toMatchObject({ details: undefined, isVip: true, isReachable: false });
  vip.mockClear();
  await phone.tick(3000);
  expect(state).toMatchObject({ details: { id: 2 }, isVip: true, isReachable: true });
  expect(vip).not.toHaveBeenCalled();
});

test('nobody looks for a conversation that is not offered', async () => {
  const state = open(true);
  await phone.tick(3000);
  expect(state.isReachable).toBe(false);
  expect(chat).not.toHaveBeenCalled();
});

test.each([
  [{ eatInCar: 'NEVER' }, false],
  [{ acceptPeopleDisabilities: 'NEVER' }, false],
  [{ eatInCar: 'NEVER', acceptPeopleDisabilities: 'NEVER' }, true],
  [{ tolerateStops: 'DEPEND' }, true],
  [{ enjoyMusicInCar: '', genre: 'F', userType: 'PASSAGER' }, false],
])('%j tells how somebody travels: %s', async (preferences, isTold) => {
  details.mockResolvedValue(UserDetailsObject.fromJson({ preferences }));
  const state = open();
  await phone.tick(0);
  expect(state.preferences !== undefined).toBe(isTold);
});

test('reviews are read when they are unfolded, the newest first, without those of members who have left', async () => {
  const review = (id: number, dateAvis: string | null, active: boolean | null) =>
    Avis.fromJson({ id, dateAvis, sender: { active } });
  avis.mockResolvedValue([
    review(1, '2026-01-05T10:00:00Z', true),
    review(2, '2026-02-05T10:00:00Z', true),
    review(3, '2026-02-06T10:00:00Z', false),
    review(4, null, true),
    review(5, null, null),
  ]);
  const state = open();
  await phone.tick(0);
  expect(avis).not.toHaveBeenCalled();
  state.toggleAvis();
  expect(state.avis).toBeUndefined();
  await phone.tick(0);
  expect(state.avis?.map(({ id }) => id)).toEqual([4, 2, 1]);
  state.toggleAvis();
  state.toggleAvis();
  expect(avis).toHaveBeenCalledTimes(2);
});
