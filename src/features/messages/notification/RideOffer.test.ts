import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import { websocketProvider } from '../../../holders/WebsocketProvider';
import { simulatePhone } from '../../../phone/simulated';
import { User } from '../../../records/account';
import { DemandeCourse } from '../../../records/ride';
import { session } from '../../../services/session';
import { _RideOfferState } from './RideOffer.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const lost = new HttpFailure('PUT /action-course');
const late = new HttpFailure('PUT /action-course', undefined, {}, '', new DOMException('', 'TimeoutError'));
const send = vi.spyOn(repository, 'acceptOrRejetDemandeCourse');
const ask = vi.spyOn(repository, 'checkIfConducteurReply');
const join = vi.spyOn(websocketProvider, 'joinCourse').mockReturnValue();

const read = vi.spyOn(repository, 'getDemandeCourse');
async function reset() {
  await session.end();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  for (const mock of [send, ask, join, read]) mock.mockReset();
  read.mockResolvedValue(DemandeCourse.fromJson({ id: 3 }));
  void nav.restart('Inbox');
}
beforeEach(reset);

test('what the line holds back is asked for again, and what the platform refuses is not', async () => {
  read.mockRejectedValueOnce(lost);
  ask.mockRejectedValueOnce(lost).mockResolvedValueOnce({ statut: 'ATTENTE' });
  const { ride, status } = new _RideOfferState(nav.top!, 3);
  await phone.tick(0);
  expect([ride.hasFailed, ride.isRefused, status.isRefused]).toEqual([true, false, false]);
  await phone.tick(7000);
  expect([ride.answer?.id, status.answer]).toEqual([3, 'ATTENTE']);
  read.mockReset().mockRejectedValue(new HttpFailure('GET /one-course', 404));
  const refused = new _RideOfferState(nav.top!, 3);
  await phone.tick(7000);
  const { answer, isComing, isRefused } = refused.ride;
  expect([read.mock.calls.length, answer, isComing, isRefused]).toEqual([1, undefined, false, true]);
});

/** What the platform says of the ride from now on; nothing when it cannot be reached. */
const ride = (driver?: number) =>
  read.mockImplementation(async () => DemandeCourse.fromJson({ id: 3, ...(driver && { conducteur: { id: driver } }) }));
const accepted = () => [messages.current?.text, join.mock.calls.length, send.mock.calls.length];

test('a ride that the driver has after all is neither accepted again nor declined', async () => {
  for (const answer of ['accept', 'decline'] as const) {
    await reset();
    const state = new _RideOfferState(nav.top!, 3);
    send.mockRejectedValue(lost);
    read.mockRejectedValue(lost);
    await state.accept();
    expect(accepted()).toEqual(['Une erreur est survenue.', 0, 1]);
    ride(7);
    await state[answer]();
    expect(accepted()).toEqual(['Demande de course acceptée', 1, 1]);
  }
});

test('an accept that turns out to have arrived is the driver’s ride, without another tap', async () => {
  const state = new _RideOfferState(nav.top!, 3);
  send.mockRejectedValue(lost);
  read.mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  ask.mockResolvedValue({ statut: 'ACCEPTEE' });
  await state.accept();
  await phone.tick(4000);
  expect([state.status.answer, join.mock.calls.length]).toEqual(['ACCEPTEE', 1]);
  await state.status.renew();
  expect(join).toHaveBeenCalledTimes(1);
});

test('one that has not arrived is sent again, and a refusal is told', async () => {
  const state = new _RideOfferState(nav.top!, 3);
  send.mockRejectedValueOnce(lost).mockResolvedValue();
  ride();
  await state.accept();
  expect(accepted()).toEqual(['Une erreur est survenue.', 0, 1]);
  await state.accept();
  expect(accepted()).toEqual(['Demande de course acceptée', 1, 2]);
});

test('an accept that takes long has not failed', async () => {
  const state = new _RideOfferState(nav.top!, 3);
  ask.mockResolvedValue({ statut: 'ATTENTE' });
  messages.close(messages.current?.id ?? 0);
  send.mockRejectedValue(late);
  await state.accept();
  expect(messages.current).toBeUndefined();
  ask.mockResolvedValue({ statut: 'ACCEPTEE' });
  await state.status.renew();
  expect(accepted()).toEqual(['Demande de course acceptée', 1, 1]);
});

test('an old reading does not offer a ride anew that the driver has just accepted', async () => {
  let answer: (reply: { statut: string }) => void = () => {};
  ask.mockReturnValueOnce(new Promise(done => (answer = done)));
  send.mockResolvedValue();
  const state = new _RideOfferState(nav.top!, 3);
  await phone.tick(0);
  await state.accept();
  answer({ statut: 'ATTENTE' });
  await phone.tick(0);
  expect(state.status.answer).toBe('ACCEPTEE');
});

test('a driver who is home again when their accept comes through finds the ride there', async () => {
  const current = vi.spyOn(repository, 'getCurrentCourse').mockResolvedValue(undefined);
  void nav.push('NotificationItem', { message: {} as never });
  const page = nav.top!;
  const state = new _RideOfferState(page, 3);
  let reply = () => {};
  send.mockReturnValue(new Promise(done => (reply = () => done(undefined))));
  void state.accept();
  await phone.tick(0);
  nav.close(page);
  current.mockClear();
  reply();
  await phone.tick(0);
  expect([join.mock.calls.length, current.mock.calls.length]).toEqual([1, 1]);
});

test('a driver who comes back from the ride finds no more buttons that would call it off', async () => {
  ask.mockResolvedValueOnce({ statut: 'ATTENTE' }).mockResolvedValue({ statut: 'ACCEPTEE' });
  const state = new _RideOfferState(nav.top!, 3);
  await phone.tick(0);
  // The same offer, in front of the driver once more, was accepted there.
  void nav.push('DetailsCourses', { travelRequest: DemandeCourse.fromJson({ id: 3 }) });
  nav.back();
  await phone.tick(0);
  expect(state.status.answer).toBe('ACCEPTEE');
});
