import { runInAction } from 'mobx';
import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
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
const coming = vi.spyOn(repository, 'fetchTrajetsAvenir').mockImplementation(async () => ({
  trajetConducteur: trips.map(dateHeureDepart => Travel.fromJson({ dateHeureDepart: dateHeureDepart.toIso() })),
  trajetPassager: [],
}));
const tellPassengers = vi.spyOn(repository, 'createAlertePassager').mockResolvedValue(undefined);

const leaveAt = ({ wizard }: _PublishTravelState, hour: number) => {
  const dateHeureDepart = Stamp.of(2077, 3, 1, hour);
  wizard.trip.answer({ dateHeureDepart });
  wizard.trip.keepSlot({ typeTrajet: '', natureTrajet: '', dateHeureDepart: dateHeureDepart.toIso() });
};

test.each<[string, (state: _PublishTravelState) => void, screen: string]>([
  ['leaves it as it is', () => {}, 'TravelPublishSuccessPage'],
  ['changes its price', ({ wizard }) => wizard.trip.answer({ prixPublie: 900 }), 'Trajets'],
  ['changes its hour', state => leaveAt(state, 9), 'Trajets'],
])('after a lost answer, a driver who %s is led to the trip as it stands', async (_, change, screen) => {
  trips.length = 0;
  void nav.restart('PublishTravel');
  const state = new _PublishTravelState(nav.top as Page<'PublishTravel'>);
  leaveAt(state, 8);
  coming.mockRejectedValueOnce(new HttpFailure('GET /trajets/avenir'));
  await state.publish();
  expect([nav.top?.name, messages.current?.tone]).toEqual(['PublishTravel', 'error']);
  change(state);
  await state.publish();
  expect([nav.top?.name, trips.length]).toEqual([screen, 1]);
});

test('what the driver tells passengers is there again when a ride comes before they go on', async () => {
  const open = async () => {
    void nav.restart('PublishTravel');
    const { wizard } = new _PublishTravelState(nav.top as Page<'PublishTravel'>);
    await phone.tick(10);
    return wizard.trip.comment;
  };
  (await open()).type('Un sac par personne');
  await phone.tick(10);
  expect((await open()).text).toBe('Un sac par personne');
  await repository.saveTripAnswers(undefined);
});

test('as soon as a trip stands it is counted, and its answers are gone, while passengers are still being told', async () => {
  trips.length = 1;
  void nav.restart('PublishTravel');
  const state = new _PublishTravelState(nav.top as Page<'PublishTravel'>);
  leaveAt(state, 10);
  await repository.saveTripAnswers({ day: '2027-03-01' });
  tellPassengers.mockReturnValueOnce(new Promise(() => {}));
  runInAction(() => (session.user = User.fromJson({ id: 7 })));
  coming.mockClear();
  void state.publish();
  await phone.tick(10);
  expect(trips).toHaveLength(2);
  expect(await repository.fetchTripAnswers()).toBeUndefined();
  expect(coming).toHaveBeenCalledOnce();
});

test('a trip that a ride leaves behind on a slow line neither comes back nor touches the next one', async () => {
  const open = async () => {
    void nav.restart('PublishTravel');
    const state = new _PublishTravelState(nav.top as Page<'PublishTravel'>);
    await phone.tick(0);
    return state;
  };
  let take = () => {};
  create.mockReturnValueOnce(new Promise<void>(done => (take = done)));
  const answerFirst = ({ wizard }: _PublishTravelState, kind: 'PONCTUEL' | 'REGULIER') => {
    createTravelProvider.setTrajetType(kind);
    wizard.trip.answer({ typeTrajet: kind });
    wizard.goToNext();
  };
  const first = await open();
  answerFirst(first, 'PONCTUEL');
  leaveAt(first, 11);
  void first.publish();
  await phone.tick(0);
  const second = await open();
  expect(second.wizard.trip.travel.typeTrajet).toBeUndefined();
  answerFirst(second, 'REGULIER');
  take();
  await phone.tick(0);
  expect(createTravelProvider.trajetType).toBe('REGULIER');
  expect((await open()).wizard.trip.travel.typeTrajet).toBe('REGULIER');
});
