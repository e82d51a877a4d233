import { runInAction } from 'mobx';
import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Stamp } from '../../../lib/stamp';
import { simulatePhone } from '../../../phone/simulated';
import { User } from '../../../records/account';
import { Travel } from '../../../records/trip';
import { session } from '../../../services/session';
import { _PublishTravelState } from './PublishTravel.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

/** The platform takes every trip; its first answer is lost, and so is the first question after it. */
const trips: Stamp[] = [];
const create = vi.spyOn(repository, 'createTravel').mockImplementation(async trip => {
  trips.push(Travel.fromJson(trip).dateHeureDepart!);
  if (trips.length === 1) throw new HttpFailure('POST /trajets');
});
const coming = vi.spyOn(repository, 'asWritten').mockImplementation(async () => ({
  trajetConducteur: trips.map(dateHeureDepart => ({ dateHeureDepart: dateHeureDepart.toIso() })),
}));
const count = vi.spyOn(repository, 'fetchTrajetsAvenir');
const tellPassengers = vi.spyOn(repository, 'createAlertePassager').mockResolvedValue(undefined);

const open = async () => {
  void nav.restart('PublishTravel');
  const state = new _PublishTravelState(nav.top as Page<'PublishTravel'>);
  await phone.tick(10);
  return state;
};
const leaveAt = ({ wizard }: _PublishTravelState, hour: number) =>
  wizard.trip.answer({ dateHeureDepart: Stamp.of(2077, 3, 1, hour) });

test.each<[string, (state: _PublishTravelState) => void, screen: string]>([
  ['leaves it as it is', () => {}, 'TravelPublishSuccessPage'],
  ['changes its price', ({ wizard }) => wizard.trip.answer({ prixPublie: 900 }), 'Trajets'],
  ['changes its hour', state => leaveAt(state, 9), 'Trajets'],
])('after a lost answer, a driver who %s is led to the trip as it stands', async (_, change, screen) => {
  trips.length = 0;
  const state = await open();
  leaveAt(state, 8);
  coming.mockRejectedValueOnce(new HttpFailure('GET /trajets-by-date'));
  await state.publish();
  expect([nav.top?.name, messages.current?.tone]).toEqual(['PublishTravel', 'error']);
  change(state);
  await state.publish();
  expect([nav.top?.name, trips.length]).toEqual([screen, 1]);
});

const given = {
  typeTrajet: 'REGULIER',
  natureTrajet: 'ALLERRETOUR',
  lieuDepart: { nom: 'Cotonou', latitude: 6.37, longitude: 2.39 },
  nombrePlace: 3,
  modeReservation: 'MANUEL',
  detour: false,
  tailleBagage: 'Moyen',
  flexibilite: 10,
  repeatHebdo: true,
};

test('the answers of a day come back whole, and no others, until the driver leaves', async () => {
  const { trip } = (await open()).wizard;
  const today = Stamp.local().startOfDay();
  trip.answer(given);
  trip.meeting.text.type('Devant la gare');
  trip.comment.type('Un sac par personne');
  trip.addStartDays(today.addDays(9));
  trip.addReturnDays(today.addDays(10));
  trip.setStartHour({ hour: 7, minute: 35 });
  await phone.tick(10);
  const { wizard } = await open();
  const { travel, meeting, comment } = wizard.trip;
  expect(travel).toMatchObject({
    ...given,
    dateHeureDepart: { hour: 7, minute: 35 },
    regulierDepartAller: [today.addDays(9)],
    regulierDepartRetour: [today.addDays(10)],
  });
  expect([travel.womenOnly, travel.lieuArrivee]).toEqual([undefined, undefined]);
  expect([meeting.text.text, comment.text]).toEqual(['Devant la gare', 'Un sac par personne']);

  wizard.page.onBack!();
  expect((await open()).wizard.trip.travel.typeTrajet).toBeUndefined();
  (await open()).wizard.trip.answer(given);
  await phone.tick(10);
  const now = Date.now();
  vi.spyOn(Date, 'now').mockReturnValue(now + 86_400_000);
  expect((await open()).wizard.trip.travel.typeTrajet).toBeUndefined();
  vi.mocked(Date.now).mockRestore();
});

test('the answers of an evening come back after midnight', async () => {
  vi.setSystemTime(new Date(2026, 2, 4, 23, 50));
  (await open()).wizard.trip.answer(given);
  await phone.tick(10);
  vi.setSystemTime(new Date(2026, 2, 5, 0, 10));
  expect((await open()).wizard.trip.travel.typeTrajet).toBe('REGULIER');
  vi.useRealTimers();
});

test('as soon as a trip stands it is counted, and its answers are gone, while passengers are still being told', async () => {
  trips.length = 1;
  const state = await open();
  leaveAt(state, 10);
  state.wizard.trip.answer({ typeTrajet: 'PONCTUEL' });
  tellPassengers.mockReturnValueOnce(new Promise(() => {}));
  runInAction(() => (session.user = User.fromJson({ id: 7 })));
  count.mockClear();
  void state.publish();
  await phone.tick(10);
  expect(trips).toHaveLength(2);
  expect(count).toHaveBeenCalledOnce();
  expect((await open()).wizard.trip.travel.typeTrajet).toBeUndefined();
});

test('a trip that a ride leaves behind on a slow line neither comes back nor touches the next one', async () => {
  let take = () => {};
  create.mockReturnValueOnce(new Promise<void>(done => (take = done)));
  const first = await open();
  first.wizard.trip.answer({ typeTrajet: 'PONCTUEL' });
  leaveAt(first, 11);
  void first.publish();
  await phone.tick(0);
  const { trip } = (await open()).wizard;
  expect(trip.travel.typeTrajet).toBeUndefined();
  trip.answer({ typeTrajet: 'REGULIER' });
  take();
  await phone.tick(10);
  expect(trip.travel.typeTrajet).toBe('REGULIER');
  expect((await open()).wizard.trip.travel.typeTrajet).toBe('REGULIER');
});

test('a trip that has come back for its driver to publish goes when the platform turns out to have it', async () => {
  trips.length = 0;
  const first = await open();
  first.wizard.trip.answer({ typeTrajet: 'PONCTUEL' });
  leaveAt(first, 12);
  coming.mockRejectedValueOnce(new HttpFailure('GET /trajets-by-date'));
  await first.publish();
  const { wizard } = await open();
  wizard.goToNext();
  expect(wizard.trip.travel.typeTrajet).toBe('PONCTUEL');
  await phone.tick(15_000);
  expect([wizard.question, wizard.trip.travel.typeTrajet]).toEqual(['TravelTypeSelector', undefined]);
});

test('a driver whose session has ended is led to sign in again, and finds the answers as they were', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'old' }));
  const state = await open();
  state.wizard.trip.answer({ typeTrajet: 'PONCTUEL' });
  leaveAt(state, 13);
  create.mockRejectedValueOnce(new HttpFailure('POST /trajets', 401, undefined, 'old'));
  await state.publish();
  expect(nav.top?.name).toBe('HomePage');
  await session.start(User.fromJson({ id: 7, tokenSalt: 'new' }));
  expect((await open()).wizard.trip.travel.typeTrajet).toBe('PONCTUEL');
});
