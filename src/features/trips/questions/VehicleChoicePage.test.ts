import { expect, test, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { AutoMoto } from '../../../records/account';
import { VehicleChoicePageState } from './VehicleChoicePage.state';
import { Wizard } from './Wizard';

const phone = simulatePhone();
vi.spyOn(repository, 'getCovoitureAuto').mockResolvedValue([]);
vi.stubGlobal('fetch', () => new Promise(() => {}));

const [small, large] = [0, 4].map(nombreSieges => AutoMoto.fromJson({ id: nombreSieges, nombreSieges }));

test.each([
  ['does nothing more is led back to the seats', [small], 'DepartureTimeWidget'],
  ['picks a larger one at once stays', [small, large], 'VehicleChoicePage'],
])('whoever picks a vehicle with too few seats and %s', async (_, picked, question) => {
  const wizard = new Wizard(new Page('PublishTravel', {}));
  wizard.goBackTo('VehicleChoicePage');
  const state = new VehicleChoicePageState(wizard);
  for (const vehicle of picked) void state.pick(vehicle!);
  await phone.tick(10_000);
  expect([messages.current, wizard.question]).toEqual([undefined, question]);
});
