// Tests that a vehicle is made once, however the first try to save it has ended.
import { beforeEach, expect, test, vi } from 'vitest';
import type { VehicleForm } from '../../data/operations/account';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { AutoMoto } from '../../records/account';
import { RecordError } from '../../records/codec';
import { _ForceUpdateAutoMotoState } from './ForceUpdateAutoMoto.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

const none = AutoMoto.fromJson({});
const auto = AutoMoto.fromJson({ id: 3, autoMotoName: 'Bajaj' });
const lost = new HttpFailure('POST /auto_moto/vtc');
const post = vi.spyOn(repository, 'addAutoMotoVtc');
const put = vi.spyOn(repository, 'updateAutoMoto');
const find = vi.spyOn(repository, 'getUserAuto');
beforeEach(() => {
  for (const call of [post, put]) call.mockReset().mockResolvedValue(auto);
  find.mockReset();
});

async function open() {
  void nav.clearTo('ForceUpdateAutoMoto', { auto: none });
  const state = new _ForceUpdateAutoMotoState(nav.top as Page<'ForceUpdateAutoMoto'>);
  await phone.tick(0);
  const save = async (autoMotoName: string) => {
    void state.submit({ autoMotoName } as VehicleForm);
    await phone.tick(0);
    return state.isSaved;
  };
  return save;
}

test.each([
  ['a refusal makes none', new HttpFailure('POST /auto_moto/vtc', 422), false, 2],
  ['a lost call makes none', lost, false, 2],
  ['a lost reply is looked up', lost, true, 1],
  ['so is one that cannot be read', new RecordError('no vehicle'), true, 1],
])('%s', async (_, error, isMade, posts) => {
  const save = await open();
  find.mockResolvedValueOnce(none).mockResolvedValue(isMade ? auto : none);
  post.mockRejectedValueOnce(error);
  expect(await save('Bajaj')).toBe(isMade);
  if (!isMade) expect(await save('Bajaj')).toBe(true);
  expect([post.mock.calls.length, put.mock.calls.length]).toEqual([posts, 0]);
});

test('what is corrected after a lost reply changes the vehicle that was made', async () => {
  const save = await open();
  find.mockResolvedValueOnce(none).mockRejectedValueOnce(lost).mockResolvedValue(auto);
  post.mockRejectedValueOnce(lost);
  expect(await save('Bajai')).toBe(false);
  expect(await save('Bajaj')).toBe(true);
  expect([post.mock.calls, put.mock.calls]).toEqual([[[{ autoMotoName: 'Bajai' }]], [[{ autoMotoName: 'Bajaj' }]]]);
});
