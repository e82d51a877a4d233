import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import type { Question, ReasonQuestion } from '../../../flow/dialogs';
import { goHome } from '../../../flow/home';
import { messages } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { _TrajetDetailsState } from './TrajetDetails.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

test('a driver whom a ride has led home hears that passengers still count on the trip', async () => {
  let refuse = () => {};
  vi.spyOn(repository, 'annulerTrajet').mockReturnValue(
    new Promise((_, fail) => (refuse = () => fail(new HttpFailure('PUT /trajets', 409)))),
  );
  void nav.restart('TrajetDetails', { count: 0 });
  const page = nav.top as Page<'TrajetDetails'>;
  void new _TrajetDetailsState(page).cancelTrip();
  (page.dialogs[0] as Question).answer(true);
  await phone.tick(0);
  (page.dialogs[0] as ReasonQuestion).answer('Panne');
  await phone.tick(0);
  goHome();
  refuse();
  await phone.tick(0);
  expect(messages.current?.text).toBe('Une erreur est survenue.');
});
