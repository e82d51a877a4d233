import { expect, test, vi } from 'vitest';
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

test('a vehicle that was added while a ride has led its driver home is told, and not there to be added again', async () => {
  let answer = () => {};
  vi.spyOn(repository, 'addOtherAuto').mockReturnValue(new Promise(done => (answer = done)));
  goHome();
  const state = await open();
  state.form.immatriculation.type('BR 1234 RB');
  await phone.tick(1);
  void state.submit({} as Parameters<typeof state.submit>[0]);
  await phone.tick(1);
  goHome();
  answer();
  await phone.tick(1);
  expect(messages.current?.text).toBe('Votre auto/moto a été ajouté avec succès.');
  expect((await open()).form.immatriculation.text).toBe('');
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
