import { beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import { websocketProvider } from '../../../holders/WebsocketProvider';
import { simulatePhone } from '../../../phone/simulated';
import { DemandeCourse } from '../../../records/ride';
import { _RideOfferState } from './RideOffer.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const lost = new HttpFailure('PUT /action-course');
const send = vi.spyOn(repository, 'acceptOrRejetDemandeCourse');
const ask = vi.spyOn(repository, 'checkIfConducteurReply');
const join = vi.spyOn(websocketProvider, 'joinCourse').mockReturnValue();

beforeEach(() => {
  for (const mock of [send, ask, join]) mock.mockReset();
  void nav.restart('Inbox');
});

test('what the line holds back is asked for again, and what the platform refuses is not', async () => {
  const read = vi.spyOn(repository, 'getDemandeCourse').mockRejectedValueOnce(lost);
  read.mockResolvedValue(DemandeCourse.fromJson({ id: 3 }));
  ask.mockRejectedValueOnce(lost).mockResolvedValueOnce({ statut: 'ATTENTE' });
  const state = new _RideOfferState(nav.top!, 3);
  await state.load();
  await phone.tick(7000);
  expect([state.ride?.id, state.status, state.isLoading]).toEqual([3, 'ATTENTE', false]);
  read.mockRejectedValue(new HttpFailure('GET /one-course', 404));
  await state.load();
  const { length } = read.mock.calls;
  await phone.tick(7000);
  expect([read.mock.calls.length, state.status, state.isLoading]).toEqual([length, undefined, false]);
});

test('an accept that may have arrived is not sent again', async () => {
  const state = new _RideOfferState(nav.top!, 3);
  send.mockRejectedValue(lost);
  ask.mockRejectedValue(lost);
  await state.accept();
  expect([messages.current?.text, join.mock.calls.length]).toEqual(['Une erreur est survenue.', 0]);

  ask.mockResolvedValue({ statut: 'ACCEPTEE' });
  await state.accept();
  expect([messages.current?.text, join.mock.calls.length]).toEqual(['Demande de course acceptée', 1]);
  expect(send).toHaveBeenCalledTimes(1);
});

test('an accept that turns out to have arrived is the driver’s ride, without another tap', async () => {
  vi.spyOn(repository, 'getDemandeCourse').mockResolvedValue(DemandeCourse.fromJson({ id: 3 }));
  const state = new _RideOfferState(nav.top!, 3);
  send.mockRejectedValue(lost);
  ask.mockRejectedValueOnce(lost).mockRejectedValueOnce(lost).mockResolvedValue({ statut: 'ACCEPTEE' });
  await state.accept();
  await phone.tick(4000);
  expect([state.status, join.mock.calls.length]).toEqual(['ACCEPTEE', 1]);
  await state.load();
  expect(join).toHaveBeenCalledTimes(1);
});

test('a ride that the driver has after all is not declined', async () => {
  const state = new _RideOfferState(nav.top!, 3);
  send.mockRejectedValueOnce(lost);
  ask.mockRejectedValueOnce(lost).mockResolvedValue({ statut: 'ACCEPTEE' });
  await state.accept();
  await state.decline();
  expect([messages.current?.text, join.mock.calls.length]).toEqual(['Demande de course acceptée', 1]);
  expect(send).toHaveBeenCalledTimes(1);
});

test('one that has not arrived is sent again, and a refusal is told', async () => {
  const state = new _RideOfferState(nav.top!, 3);
  send.mockRejectedValueOnce(lost).mockResolvedValue();
  ask.mockResolvedValue({ statut: 'ATTENTE' });
  await state.accept();
  expect([messages.current?.text, join.mock.calls.length]).toEqual(['Une erreur est survenue.', 0]);
  await state.accept();
  expect([messages.current?.text, send.mock.calls.length]).toEqual(['Demande de course acceptée', 2]);
});

test('an old reading does not offer a ride anew that the driver has just accepted', async () => {
  vi.spyOn(repository, 'getDemandeCourse').mockResolvedValue(DemandeCourse.fromJson({ id: 3 }));
  let answer: (reply: { statut: string }) => void = () => {};
  ask.mockReturnValueOnce(new Promise(done => (answer = done)));
  send.mockResolvedValue();
  const state = new _RideOfferState(nav.top!, 3);
  const loading = state.load();
  await phone.tick(0);
  await state.accept();
  answer({ statut: 'ATTENTE' });
  await loading;
  expect(state.status).toBe('ACCEPTEE');
});
