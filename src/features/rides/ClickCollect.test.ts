import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { DemandeCourse } from '../../records/ride';
import { _ClickCollectState } from './ClickCollect.state';

const phone = simulatePhone();
const depart = { latitude: 6.37, longitude: 2.41 };
const ride = (statut: string) => DemandeCourse.fromJson({ id: 12, statut, departLat: 6.3701, departLng: 2.4101 });
const top = () => nav.top!;

const read = vi.spyOn(repository, 'getDemandeCourse');
const finish = vi.spyOn(repository, 'finishPickup');
vi.spyOn(console, 'warn').mockReturnValue();

async function open() {
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  void nav.push('ClickCollect', { course: ride('ENCOURS'), depart });
  const state = new _ClickCollectState(top() as Page<'ClickCollect'>);
  await phone.tick(0);
  return state;
}
/** Taps a button that asks first, and answers the question. */
async function tap(action: () => Promise<void>, answer = true, meanwhile = async () => {}) {
  const done = action();
  const question = top().dialogs[0];
  if (question?.kind === 'question') question.answer(answer);
  await phone.tick(0);
  await meanwhile();
  return done;
}

beforeEach(() => {
  phone.permit('positionService', 'granted');
  phone.moveTo(depart);
  read.mockReset().mockImplementation(async () => ride('ENCOURS'));
  finish.mockReset().mockResolvedValue(ride('TERMINEE'));
});
afterEach(() => void nav.clearTo('LoginPage'));

test('the way grows only by points that lie 10 metres apart', async () => {
  const state = await open();
  const north = (metres: number) => ({ ...depart, latitude: depart.latitude + metres / 111_319.49 });
  for (const metres of [5, 9.9, 10.1, 19, 20.2, 11]) phone.moveTo(north(metres));
  expect(state.tracePoints).toEqual([0, 10.1, 20.2].map(north));
});

test('the ride ends where its driver stands, only when they say so', async () => {
  const state = await open();
  await tap(state.sendCurrentPosition, false);
  const asked = state.sendCurrentPosition();
  nav.back();
  await asked;
  expect(finish).not.toHaveBeenCalled();

  phone.moveTo({ latitude: 6.4, longitude: 2.42 });
  await tap(state.sendCurrentPosition);
  expect(finish.mock.calls).toEqual([
    [
      {
        courseId: 12,
        lieuArrive: { id: null, nom: null, nameDepartVtc: null, latitude: 6.4, longitude: 2.42, placeId: null },
      },
    ],
  ]);
  expect(nav.pages.map(({ name }) => name)).toEqual(['HomePage', 'PickupDetails']);
  expect(top().needs).toMatchObject({ fromHistory: false, polylines: [depart, { latitude: 6.4, longitude: 2.42 }] });
});

test.each([
  ['the exact place, when the phone finds it soon', 1000, 6.4],
  ['the best guess, when it does not', 5000, 6.39],
])('the ride ends at %s', async (_, after, latitude) => {
  const state = await open();
  phone.moveTo({ latitude: 6.38, longitude: 2.42, accuracy: 2000 });
  await tap(state.sendCurrentPosition, true, async () => {
    phone.moveTo({ latitude: 6.39, longitude: 2.42, accuracy: 300 });
    await phone.tick(after);
    phone.moveTo({ latitude: 6.4, longitude: 2.42, accuracy: 10 });
  });
  expect(finish.mock.calls).toMatchObject([[{ lieuArrive: { latitude } }]]);
  // The phone may close the app before its price was seen.
  expect(await repository.getEndedRides()).toEqual([{ id: 12 }]);
});

test.each([
  [
    'without a location service',
    () => phone.permit('positionService', 'prompt'),
    'Veuillez activer les services de localisation.',
    0,
  ],
  [
    'that the platform refuses',
    () => finish.mockRejectedValueOnce(new HttpFailure('', 402)),
    'Une erreur est survenue',
    1,
  ],
])('an end %s leaves the ride as it was', async (_, prepare, text, calls) => {
  const state = await open();
  prepare();
  await tap(state.sendCurrentPosition);
  expect(finish).toHaveBeenCalledTimes(calls);
  expect(messages.current?.text).toBe(text);
  expect(top().name).toBe('ClickCollect');
  phone.permit('positionService', 'granted');
  await tap(state.sendCurrentPosition);
  expect(top().name).toBe('PickupDetails');
});

test('a tap after the wait dialog was put away brings it back, and asks nothing twice', async () => {
  const state = await open();
  const pause = vi.spyOn(repository, 'pickPauseInitiate').mockReturnValue(new Promise(() => {}));
  void tap(state.pauseInit);
  await phone.tick(0);
  nav.back();
  // The buttons must hear the tap.
  expect([top().dialogs.length, state.isResting]).toEqual([0, false]);
  void tap(state.pauseInit);
  await phone.tick(0);
  expect(top().dialogs.map(({ kind }) => kind)).toEqual(['wait']);
  expect(pause).toHaveBeenCalledTimes(1);
});

test('a ride that the platform ends is read until its figures come, then shown without a word', async () => {
  await open();
  messages.clearError();
  read.mockResolvedValueOnce(ride('TERMINEE')).mockRejectedValueOnce(new Error('no network'));
  const last = { ...ride('TERMINEE'), prixFinal: 700 };
  read.mockResolvedValueOnce(last);
  await phone.tick(2000);
  expect(top().name).toBe('ClickCollect');
  await phone.tick(1000);
  expect(top().needs).toMatchObject({ travelRequest: { prixFinal: 700 } });
  expect(messages.current).toBeUndefined();
  expect(read).toHaveBeenCalledTimes(3);
});

test('the back key leads home once the ride is cancelled, and nowhere before', async () => {
  const state = await open();
  nav.back();
  expect(top().name).toBe('ClickCollect');
  read.mockResolvedValue(ride('ANNULEE'));
  await phone.tick(3000);
  const { elapsed } = state;
  await phone.tick(3000);
  expect(state.elapsed).toBe(elapsed);
  expect(top().name).toBe('ClickCollect');
  nav.back();
  expect(nav.pages.map(({ name }) => name)).toEqual(['HomePage']);
});
