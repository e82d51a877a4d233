import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import type { Question, ReasonQuestion } from '../../../flow/dialogs';
import { goHome } from '../../../flow/home';
import { messages } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { researchProvider } from '../../../holders/ResearchProvider';
import { simulatePhone } from '../../../phone/simulated';
import { User } from '../../../records/account';
import { Travel } from '../../../records/trip';
import type { Passager } from '../../../records/trip';
import { session } from '../../../services/session';
import { _TrajetDetailsState } from './TrajetDetails.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

let booking = 0;
/** The platform answers a driver who withdraws the trip. */
let answer: { take: () => void; refuse: (error: Error) => void };
async function cancel() {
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
}

test('a driver whom a ride has led home hears that passengers still count on the trip', async () => {
  await cancel();
  goHome();
  answer.refuse(new HttpFailure('PUT /trajets', 409));
  await phone.tick(0);
  expect(messages.current?.text).toBe("Annulation du trajet : ce n'est pas fait. Veuillez recommencer.");
});

test('what the driver has opened above a withdrawn trip stays, and leads home', async () => {
  await cancel();
  void nav.push('InboxItem', { chat: 'a', person: 2 });
  answer.take();
  await phone.tick(0);
  expect(nav.top!.name).toBe('InboxItem');
  nav.close(nav.top!);
  expect(nav.pages.map(({ name }) => name)).toEqual(['HomePage']);
});

test('a trip whose withdrawal got no reply is looked for, and not the one that its driver has in front of them by then', async () => {
  const trip = (id: number) => Travel.fromJson({ id, statutTrajet: id === 5 ? 'ANNULE' : 'ATTENTE' });
  vi.spyOn(repository, 'getTrajetById').mockImplementation(async ({ id }) => trip(Number(id)));
  researchProvider.setSelectedTravel(trip(5));
  await cancel();
  goHome();
  researchProvider.setSelectedTravel(trip(6));
  answer.refuse(new HttpFailure('PUT /trajets'));
  await phone.tick(0);
  expect(messages.current?.text).toBe("Annulation du trajet : c'est fait.");
});

test.each([
  ['to come', '2077-03-01T08:00:00'],
  ['whose hour has passed', '2026-03-01T08:00:00'],
])('a trip %s stays if somebody has paid while its driver was deleting it as an empty one', async (_, departure) => {
  const tripWith = (...passagers: object[]) => Travel.fromJson({ id: 8, dateHeureDepart: departure, passagers });
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  researchProvider.setSelectedTravel(tripWith());
  const remove = vi.spyOn(repository, 'annulerTrajet').mockReset().mockResolvedValue();
  void nav.restart('Trajets');
  void nav.push('TrajetDetails', { count: 0 });
  const page = nav.top as Page<'TrajetDetails'>;
  const state = new _TrajetDetailsState(page);
  void state.deleteTrip();
  (page.dialogs[0] as Question).answer(true);
  await phone.tick(0);
  let find!: (trip: Travel) => void;
  vi.spyOn(repository, 'getTrajetById').mockReturnValue(new Promise(done => (find = done)));
  (page.dialogs[0] as ReasonQuestion).answer('Personne ne vient');
  await phone.tick(0);
  // On a slow line the driver grows impatient.
  for (let press = 0; press < 2; press++) nav.back();
  await phone.tick(0);
  find(tripWith({ id: 80, idClient: 2, statut: 'ACTIF' }));
  await phone.tick(0);
  expect([remove.mock.calls.length, state.trip!.passagers.length]).toEqual([0, 1]);
  expect(messages.current?.text).toMatch(/^Un passager a réservé/);
});

const late = new HttpFailure('POST /x', undefined, undefined, undefined, new DOMException('', 'TimeoutError'));
test.each([
  { fault: late, known: 'ACTIF', shown: 'ACCEPTE', said: 'Vous avez déjà répondu à cette demande.', refusals: 0 },
  { fault: late, known: 'PASSIF', shown: 'REFUSE', said: undefined, refusals: 1 },
  { fault: new HttpFailure('POST /x', 409), known: 'REFUSE', shown: 'REFUSE', said: undefined, refusals: 1 },
])('a yes meets $fault, then a no: $known', async ({ fault, known, shown, said, refusals }) => {
  const id = ++booking;
  const tripWith = (statut: string) => Travel.fromJson({ id: 7, passagers: [{ id, idClient: 2, statut }] });
  vi.spyOn(repository, 'acceptReservation').mockRejectedValue(fault);
  const reject = vi.spyOn(repository, 'rejectReservation').mockReset().mockResolvedValue();
  vi.spyOn(repository, 'getTrajetById').mockImplementation(async () => tripWith(known));
  researchProvider.setSelectedTravel(tripWith('PASSIF'));
  void nav.restart('TrajetDetails', { count: 0 });
  const state = new _TrajetDetailsState(nav.top as Page<'TrajetDetails'>);
  for (const isWelcome of [true, false]) await state.answer({ id, idClient: 2 } as Passager, isWelcome);
  expect([state.trip!.passagers[0]!.statut, messages.current?.text, reject.mock.calls.length]).toEqual([
    shown,
    said,
    refusals,
  ]);
});

test('whoever takes the phone out of the pocket sees who has paid for a seat meanwhile', async () => {
  const tripWith = (statut: string) => Travel.fromJson({ id: 9, passagers: [{ id: 90, idClient: 2, statut }] });
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  researchProvider.setSelectedTravel(tripWith('ACCEPTE'));
  void nav.restart('TrajetDetails', { count: 0 });
  const state = new _TrajetDetailsState(nav.top as Page<'TrajetDetails'>);
  phone.setVisible(false);
  vi.spyOn(repository, 'getTrajetById')
    .mockRejectedValueOnce(new HttpFailure('GET /trajet'))
    .mockResolvedValue(tripWith('ACTIF'));
  phone.setVisible(true);
  await phone.tick(60_000);
  expect(state.trip!.passagers[0]!.statut).toBe('ACTIF');
});
