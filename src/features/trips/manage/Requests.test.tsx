import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { UserDetailsObject } from '../../../records/statistics';
import { Passager } from '../../../records/trip';
import { Frame } from '../../../ui/pages/Frame';
import { Requests } from './Requests';
import { _TrajetDetailsState } from './TrajetDetails.state';

const phone = simulatePhone();

test('whoever asks again for more seats asks for these, whatever is known of their first booking', async () => {
  vi.spyOn(repository, 'verifyVipByUser').mockResolvedValue({ Done: false });
  vi.spyOn(repository, 'getPersonDetailsWithPlace').mockResolvedValue(
    UserDetailsObject.fromJson({ id: 2, nbrPlaceReserve: 1 }),
  );
  void nav.restart('TrajetDetails', { count: 0 });
  const page = nav.top as Page<'TrajetDetails'>;
  const state = new _TrajetDetailsState(page);
  state.people.get(2);
  await phone.tick(0);
  const requests = [Passager.fromJson({ id: 5, idClient: 2, statut: 'PASSIF', nbrPlaceReserve: 3 })];
  const shown = <Requests state={state} requests={requests} />;
  expect(renderToStaticMarkup(<Frame value={{ page, overlay: null }}>{shown}</Frame>)).toContain('3 place(s)');
});
