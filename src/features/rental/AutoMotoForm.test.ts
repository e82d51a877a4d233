import { expect, test, vi } from 'vitest';
import { repository } from '../../data/repository';
import { goHome } from '../../flow/home';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { simulatePhone } from '../../phone/simulated';
import { _AutoMotoFormState } from './AutoMotoForm.state';

const phone = simulatePhone();

async function open() {
  void nav.push('AddAutoMoto');
  const state = new _AutoMotoFormState(nav.top!);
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
