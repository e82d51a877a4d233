// Tests that a vehicle is made once, however the first try to save it has ended.
import { afterEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { goHome } from '../../flow/home';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { Page } from '../../flow/page';
import { userProvider } from '../../holders/UserProvider';
import { simulatePhone } from '../../phone/simulated';
import { AccountValidation, AutoMoto, User } from '../../records/account';
import { RecordError } from '../../records/codec';
import { session } from '../../services/session';
import { _ForceUpdateAutoMotoState } from './ForceUpdateAutoMoto.state';

simulatePhone();
afterEach(() => vi.restoreAllMocks());

const auto = AutoMoto.fromJson({ id: 3, autoMotoName: 'Bajaj' });
const refused = new HttpFailure('POST /auto_moto/vtc', 422, { message: 'Cette plaque est déjà enregistrée.' });

test.each<[string, error: Error, isMade: boolean, isKept: boolean, then: 'POST' | 'PUT']>([
  ['a refusal makes none', refused, false, true, 'POST'],
  ['a lost call makes none', new HttpFailure('POST /auto_moto/vtc'), false, true, 'POST'],
  ['a lost reply', new HttpFailure('POST /auto_moto/vtc'), true, true, 'PUT'],
  ['a reply that cannot be read', new RecordError('no vehicle'), true, true, 'PUT'],
  ['a phone that cannot keep it', new Error('The phone is full'), true, false, 'PUT'],
])('%s', async (_, error, isMade, isKept, then) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const post = vi.spyOn(repository, 'addAutoMotoVtc').mockResolvedValue(auto);
  const put = vi.spyOn(repository, 'updateAutoMoto').mockResolvedValue(auto);
  vi.spyOn(repository, 'getUserAuto').mockImplementation(async () => (isMade ? auto : AutoMoto.fromJson({})));
  if (isKept) post.mockRejectedValueOnce(error);
  else vi.spyOn(repository, 'saveUserAuto').mockRejectedValueOnce(error);
  void nav.clearTo('ForceUpdateAutoMoto', { auto: AutoMoto.fromJson({}) });
  const state = new _ForceUpdateAutoMotoState(nav.top as Page<'ForceUpdateAutoMoto'>);
  const form = {} as Parameters<typeof state.submit>[0];
  await state.submit(form);
  expect(state.isSaved).toBe(false);
  await state.submit(form);
  expect(state.isSaved).toBe(true);
  expect([post.mock.calls.length, put.mock.calls.length]).toEqual(then === 'POST' ? [2, 0] : [1, 1]);
});

test.each([
  ['saved', () => Promise.resolve(auto), 'Vos changements ont été enregistrés avec succès.'],
  ['refused', () => Promise.reject(refused), 'Cette plaque est déjà enregistrée.'],
])('a driver whom a ride has led away hears that the vehicle was %s', async (_, reply, said) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(repository, 'addAutoMotoVtc').mockImplementation(reply);
  if (messages.current) messages.close(messages.current.id);
  void nav.clearTo('ForceUpdateAutoMoto', { auto: AutoMoto.fromJson({}) });
  const state = new _ForceUpdateAutoMotoState(nav.top as Page<'ForceUpdateAutoMoto'>);
  const saving = state.submit({} as Parameters<typeof state.submit>[0]);
  goHome();
  await saving;
  expect(messages.current?.text).toBe(said);
});

test('a vehicle that is saved after its driver has signed out is no matter of the next one', async () => {
  const answer = AccountValidation.fromJson({ vehicule: false });
  vi.spyOn(repository, 'checkAccountValidate').mockResolvedValue(answer);
  let save = () => {};
  vi.spyOn(repository, 'addAutoMotoVtc').mockReturnValue(new Promise(done => (save = () => done(auto))));
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  const state = new _ForceUpdateAutoMotoState(new Page('ForceUpdateAutoMoto', { auto: AutoMoto.fromJson({}) }));
  const saving = state.submit({} as Parameters<typeof state.submit>[0]);
  await session.end();
  save();
  await saving;
  await session.start(User.fromJson({ id: 8, tokenSalt: 'other' }));
  await userProvider.checkAccountValidate();
  expect(await repository.fetchUserAuto()).toBeUndefined();
  expect(userProvider.accountValidation?.vehicule).toBe(false);
});
