import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import type { VehicleForm } from '../../data/operations/account';
import { repository } from '../../data/repository';
import { goHome } from '../../flow/home';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { simulatePhone } from '../../phone/simulated';
import { AutoMoto } from '../../records/account';
import { _AutoMotoFormState } from './AutoMotoForm.state';

const phone = simulatePhone();

async function open(auto?: AutoMoto) {
  void nav.push('AddAutoMoto');
  const state = new _AutoMotoFormState(nav.top!, auto);
  await phone.tick(1);
  return state;
}

const described = (autoMotoModel: string) =>
  ({ autoMotoName: 'Suzuki', autoMotoModel, autoMotoImmatriculation: 'BR 1234 RB' }) as VehicleForm;
/** As the platform keeps it. */
const made = AutoMoto.fromJson({ id: 3, autoMotoImmatriculation: 'br1234rb' });

test('a vehicle that was added while a ride has led its driver home is told, and not there to be added again', async () => {
  let answer = () => {};
  vi.spyOn(repository, 'addOtherAuto').mockReturnValue(new Promise(done => (answer = done)));
  goHome();
  const state = await open();
  state.form.immatriculation.type('BR 1234 RB');
  await phone.tick(1);
  void state.submit(described('Swift'));
  await phone.tick(1);
  goHome();
  answer();
  await phone.tick(1);
  expect(messages.current?.text).toBe("Nouveau véhicule Suzuki Swift : c'est fait.");
  expect((await open()).form.immatriculation.text).toBe('');
});

test('a vehicle whose reply was lost is not made again: what its driver has corrected since changes it', async () => {
  const lost = new HttpFailure('POST /auto_moto_second');
  const add = vi.spyOn(repository, 'addOtherAuto').mockReset().mockRejectedValue(lost);
  const change = vi.spyOn(repository, 'updateOtherAuto').mockResolvedValue();
  vi.spyOn(repository, 'asWritten').mockRejectedValueOnce(lost).mockResolvedValue([made]);
  goHome();
  const state = await open();
  for (const model of ['Swif', 'Swift', 'Swift']) {
    void state.submit(described(model));
    await phone.tick(1);
  }
  expect(state.isSaved).toBe(true);
  expect(add).toHaveBeenCalledTimes(1);
  expect(change.mock.calls).toEqual([[{ ...described('Swift'), autoId: 3 }]]);
});

test('a vehicle whose reply was lost stays as it is when its driver goes on with another one', async () => {
  const lost = new HttpFailure('POST /auto_moto_second');
  const add = vi.spyOn(repository, 'addOtherAuto').mockReset().mockRejectedValueOnce(lost).mockResolvedValue();
  const change = vi.spyOn(repository, 'updateOtherAuto').mockReset();
  vi.spyOn(repository, 'asWritten').mockRejectedValueOnce(lost).mockResolvedValue([made]);
  goHome();
  void (await open()).submit(described('Swift'));
  await phone.tick(1);
  nav.back();
  const next = { ...described('Alto'), autoMotoImmatriculation: 'CD 5678 RB' };
  const state = await open();
  for (const _ of [1, 2]) {
    void state.submit(next);
    await phone.tick(1);
  }
  expect([add.mock.lastCall, change.mock.calls]).toEqual([[next], []]);
});

test('a changed vehicle stands there again after a ride, and not once its driver has given the change up', async () => {
  const auto = AutoMoto.fromJson({ id: 3, autoMotoCouleur: 'Verte', autoMotoMotorisation: 'Essence' });
  const words = ({ form }: _AutoMotoFormState) => [form.couleur.text, form.motorisation.text, form.aClimatisation];
  goHome();
  const { form } = await open(auto);
  form.couleur.type('Rouge');
  form.motorisation.type('Diesel');
  form.cool(true);
  await phone.tick(1);
  goHome();
  expect(words(await open(auto))).toEqual(['Rouge', 'Diesel', true]);
  nav.back();
  await phone.tick(1);
  expect(words(await open(auto))).toEqual(['Verte', 'Essence', false]);
});
