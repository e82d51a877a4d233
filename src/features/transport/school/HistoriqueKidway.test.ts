import { expect, test, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { DriverTravel } from '../../../records/school';
import { _HistoriqueKidwayState } from './HistoriqueKidway.state';

const phone = simulatePhone();
const trip = (id: number) => DriverTravel.fromJson({ id });

test('a trip that was called off on a slow line does not open in place of the next one', async () => {
  vi.spyOn(repository, 'getkidwayHistory').mockResolvedValue([]);
  let answer!: (trip: DriverTravel) => void;
  const read = vi.spyOn(repository, 'getOneTripInfo').mockReturnValueOnce(new Promise(done => (answer = done)));
  read.mockResolvedValue(trip(2));
  void nav.clearTo('HistoriqueKidway');
  const page = nav.top as Page<'HistoriqueKidway'>;
  const state = new _HistoriqueKidwayState(page);
  void state.open(trip(1));
  page.layers.at(-1)!.back();
  await phone.tick(0);
  await state.open(trip(2));
  answer(trip(1));
  await phone.tick(0);
  expect(nav.top?.needs).toMatchObject({ trip: { id: 2 } });
});
