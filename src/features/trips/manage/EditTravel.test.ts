import { expect, test, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { goHome } from '../../../flow/home';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { Travel } from '../../../records/trip';
import { Wizard } from '../questions/Wizard';
import { _EditTravelState } from './EditTravel.state';

const phone = simulatePhone();

test('changes that arrive late leave alone what the driver has answered about a new trip since', async () => {
  vi.spyOn(repository, 'getTrajetById').mockResolvedValue(Travel.fromJson({ id: 5 }));
  let take = () => {};
  vi.spyOn(repository, 'updateTravel').mockReturnValue(new Promise(done => (take = done)));
  void nav.restart('EditTravel', { id: 5, conducteur: 7 });
  const state = new _EditTravelState(nav.top as Page<'EditTravel'>);
  await phone.tick(0);
  void state.update();
  await phone.tick(0);
  goHome();
  const { trip } = new Wizard(nav.top!);
  trip.answer({ typeTrajet: 'REGULIER' });
  take();
  await phone.tick(0);
  expect(trip.travel.typeTrajet).toBe('REGULIER');
});
