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
import { session } from '../../../services/session';
import { _PublishTravelState } from './PublishTravel.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

/** The platform takes every trip, and tells its times from those that are free; its first answer is lost. */
const trips: Stamp[] = [];
vi.spyOn(repository, 'publishTravel').mockImplementation(async ({ dateHeureDepart }) => {
  trips.push(dateHeureDepart!);
  if (trips.length === 1) throw new HttpFailure('POST /trajets');
});
vi.spyOn(repository, 'checkIfTrajetExiste').mockImplementation(async ({ dateHeureDepart }) => ({
  Done: trips.every(trip => trip.toIso() !== dateHeureDepart),
}));
const tellPassengers = vi.spyOn(repository, 'createAlertePassager').mockResolvedValue(undefined);

const leaveAt = ({ wizard }: _PublishTravelState, hour: number) => {
  const dateHeureDepart = Stamp.of(2027, 3, 1, hour);
  wizard.trip.answer({ dateHeureDepart });
  wizard.trip.keepSlot({ typeTrajet: '', natureTrajet: '', dateHeureDepart: dateHeureDepart.toIso() });
};

test.each<[string, (state: _PublishTravelState) => void, said: string[], hours: number[]]>([
  ['leaves it as it is', () => {}, ['success'], [8]],
  ['changes its price', ({ wizard }) => wizard.trip.answer({ prixPublie: 900 }), ['STOP', 'STOP'], [8]],
  ['changes its hour', state => leaveAt(state, 9), ['STOP', 'success'], [8, 9]],
])('after a lost answer, a driver who %s gets no second trip without knowing', async (_, change, said, hours) => {
  trips.length = 0;
  void nav.restart('PublishTravel');
  const state = new _PublishTravelState(nav.top as Page<'PublishTravel'>);
  leaveAt(state, 8);
  await state.publish();
  change(state);
  const heard: string[] = [];
  for (const _ of said) {
    await state.publish();
    await phone.tick(10);
    heard.push(nav.top!.name === 'TravelPublishSuccessPage' ? 'success' : messages.current!.text.slice(0, 4));
  }
  expect(heard).toEqual(said);
  expect(trips.map(({ hour }) => hour)).toEqual(hours);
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
  session.user = User.fromJson({ id: 7 });
  const count = vi.spyOn(repository, 'fetchTrajetsAvenir');
  void state.publish();
  await phone.tick(10);
  expect(trips).toHaveLength(2);
  expect(await repository.fetchTripAnswers()).toBeUndefined();
  expect(count).toHaveBeenCalledOnce();
});

test('a trip that a ride leaves behind on a slow line neither comes back nor touches the next one', async () => {
  const open = async () => {
    void nav.restart('PublishTravel');
    const state = new _PublishTravelState(nav.top as Page<'PublishTravel'>);
    await phone.tick(0);
    return state;
  };
  let take = () => {};
  vi.mocked(repository.publishTravel).mockReturnValueOnce(new Promise(done => (take = done)));
  const answerFirst = ({ wizard }: _PublishTravelState, kind: 'PONCTUEL' | 'REGULIER') => {
    createTravelProvider.setTrajetType(kind);
    wizard.trip.answer({ typeTrajet: kind });
    wizard.goToNext();
  };
  const first = await open();
  answerFirst(first, 'PONCTUEL');
  void first.publish();
  const second = await open();
  expect(second.wizard.trip.travel.typeTrajet).toBeUndefined();
  answerFirst(second, 'REGULIER');
  take();
  await phone.tick(0);
  expect(createTravelProvider.trajetType).toBe('REGULIER');
  expect((await open()).wizard.trip.travel.typeTrajet).toBe('REGULIER');
});
