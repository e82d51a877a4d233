import { beforeEach, expect, test, vi } from 'vitest';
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

/** The platform answers a driver who withdraws the trip. */
let answer: { take: () => void; refuse: (error: Error) => void };
beforeEach(async () => {
  const answered = new Promise<void>((take, refuse) => (answer = { take, refuse }));
  vi.spyOn(repository, 'annulerTrajet').mockReturnValue(answered);
  void nav.restart('Trajets');
  void nav.push('TrajetDetails', { count: 0 });
  const page = nav.top as Page<'TrajetDetails'>;
  void new _TrajetDetailsState(page).cancelTrip();
  (page.dialogs[0] as Question).answer(true);
  await phone.tick(0);
  (page.dialogs[0] as ReasonQuestion).answer('Panne');
  await phone.tick(0);
});

test('a driver whom a ride has led home hears that passengers still count on the trip', async () => {
  goHome();
  answer.refuse(new HttpFailure('PUT /trajets', 409));
  await phone.tick(0);
  expect(messages.current?.text).toBe('Une erreur est survenue.');
});

test('what the driver has opened above a withdrawn trip stays, and leads home', async () => {
  void nav.push('InboxItem', { chat: 'a', person: 2 });
  answer.take();
  await phone.tick(0);
  expect(nav.top!.name).toBe('InboxItem');
  nav.close(nav.top!);
  expect(nav.pages.map(({ name }) => name)).toEqual(['HomePage']);
});
