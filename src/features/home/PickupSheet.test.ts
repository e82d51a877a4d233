import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { profileProvider } from '../../holders/ProfileProvider';
import { userPickupProvider as form } from '../../holders/UserPickupProvider';
import { metresBetween } from '../../lib/distance';
import { simulatePhone } from '../../phone/simulated';
import type { SimulatedPhone } from '../../phone/simulated';
import { AutoMoto, User } from '../../records/account';
import { OfferData } from '../../records/offer';
import { DemandeCourse } from '../../records/ride';
import { currentRide } from '../../services/current-ride';
import { session } from '../../services/session';
import { _PickupSheetState } from './PickupSheet.state';

vi.mock('../../lib/distance');
const distance = vi.mocked(metresBetween);
const createPickup = vi.spyOn(repository, 'createPickup');
const getCurrentCourse = vi.spyOn(repository, 'getCurrentCourse');
vi.spyOn(console, 'warn').mockReturnValue();
const created = DemandeCourse.fromJson({ id: 9, lieuDepart: 'Étoile Rouge', tel: '01 61 00' });
const close = vi.fn();

let phone: SimulatedPhone;
let state: _PickupSheetState;

beforeEach(async () => {
  phone = simulatePhone();
  // With what the last test has left in doubt.
  await session.end();
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  distance.mockReturnValue(3000);
  phone.moveTo({ latitude: 0, longitude: 0 });
  createPickup.mockReset().mockResolvedValue(created);
  getCurrentCourse.mockReset().mockResolvedValue(undefined);
  close.mockReset();
  void nav.restart('HomePage', { start: 'INSIDE' });
  state = new _PickupSheetState(nav.top!, close);
  form.phoneController.number.type('01 61 00');
  form.initPickupList('BASIC');
  form.setDestination({ nom: 'Dantokpa', latitude: 1, longitude: 0 });
});

// Each message goes before the next test.
afterEach(() => phone.tick(5000));

/** Confirms the form, and says yes where the question is asked; the answer is what the driver is told. */
async function confirm(): Promise<string | undefined> {
  void state.confirm();
  await phone.tick(0);
  const [question] = nav.top!.dialogs;
  if (question?.kind === 'question') question.answer(true);
  await phone.tick(0);
  return messages.current?.text;
}

it.each<[string, () => void, string | undefined]>([
  ['is complete', () => {}, undefined],
  ['has no sponsor', () => form.codeParrainController.type(''), undefined],
  ['lacks the number', () => form.phoneController.number.type(''), 'Veuillez renseigner le contact'],
  ['lacks the type', () => form.setTypePickup(''), 'Veuillez choisir le type de véhicule'],
  ['lacks the destination', () => form.setDestination(), "Veuillez définir votre point d'arrivée"],
  [
    'lacks number and type',
    () => {
      form.setTypePickup('');
      form.phoneController.number.type('');
    },
    'Veuillez renseigner le contact',
  ],
  ['goes 49.9 m', () => distance.mockReturnValue(49.9), 'Vous ne pouvez pas lancer une course de moins de 50m'],
  ['goes 50 m', () => distance.mockReturnValue(50), undefined],
])('a form that %s', async (_, change, refusal) => {
  change();
  expect(await confirm()).toBe(refusal);
  expect(createPickup).toHaveBeenCalledTimes(refusal ? 0 : 1);
  expect(close).toHaveBeenCalledTimes(refusal ? 0 : 1);
});

it('offers the vehicle of a driver whose phone learns of it only now', async () => {
  await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
  form.initPickupList('ZEM');
  await repository.saveUserAuto(AutoMoto.fromJson({ type: 'BASIC' }));
  await profileProvider.refresh();
  expect(form.pickupList).toEqual(['FLEX', 'BASIC']);
});

it('sends what was entered as it was typed, and opens the ride where it began', async () => {
  await confirm();
  const place = { id: null, nom: null, nameDepartVtc: null, latitude: 0, longitude: 0, placeId: null };
  const sent = createPickup.mock.lastCall![0];
  expect(JSON.stringify(sent)).toBe(
    JSON.stringify({
      lieuDepart: place,
      lieuArrive: { ...place, nom: 'Dantokpa', latitude: 1 },
      indicatifTel: '+229',
      tel: '01 61 00',
      type: 'FLEX',
      codeParrain: '',
    }),
  );
  expect(nav.top).toMatchObject({
    name: 'ClickCollect',
    needs: { course: created, depart: { nom: 'Étoile Rouge', latitude: 0, longitude: 0 } },
  });
});

it('begins where the phone is, not at its first guess', async () => {
  phone.moveTo({ latitude: 0.5, longitude: 0, accuracy: 2000 });
  await confirm();
  expect(createPickup).not.toHaveBeenCalled();
  phone.moveTo({ latitude: 0.6, longitude: 0 });
  await phone.tick(0);
  expect(createPickup.mock.lastCall![0].lieuDepart).toMatchObject({ latitude: 0.6 });
});

it('stays behind an offer that has come meanwhile, which rings', async () => {
  let begin!: (ride: DemandeCourse) => void;
  createPickup.mockReturnValue(new Promise(done => (begin = done)));
  await confirm();
  void nav.push('ShowCourseAppLaunch', OfferData.fromJson({ docId: 'a', courseId: 1, courseInfo: {} }));
  begin(created);
  await phone.tick(0);
  expect([nav.top?.name, close.mock.calls.length]).toEqual(['ShowCourseAppLaunch', 1]);
});

it('is known to the home screen to which a planned ride has led its driver meanwhile', async () => {
  let begin!: (ride: DemandeCourse) => void;
  createPickup.mockReturnValue(new Promise(done => (begin = done)));
  await confirm();
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  getCurrentCourse.mockResolvedValue(created);
  begin(created);
  await phone.tick(0);
  expect([nav.pages.map(({ name }) => name), currentRide.ride?.id]).toEqual([['HomePage'], 9]);
  expect(messages.current?.text).toBe("Course Vokalo : c'est fait.");
});

it('begins no ride for a driver who has closed the sheet while the phone was looking for its position', async () => {
  phone.moveTo({ latitude: 0, longitude: 0, accuracy: 2000 });
  await confirm();
  nav.back();
  state.close();
  await phone.tick(5000);
  expect([createPickup.mock.calls, nav.top?.name]).toEqual([[], 'HomePage']);
});

const refused = (status?: number, message?: string) => new HttpFailure('POST /initiate-course', status, { message });
it.each([
  [400, 'Ce code parrain n’existe pas.', 'Ce code parrain n’existe pas.', 5],
  [409, 'Vous avez déjà une course en cours.', 'Vous avez déjà une course en cours.', 5],
  [402, 'Insuffisant', 'Solde insuffisant ! Veuillez recharger votre portefeuille SVP !', 5],
  [500, 'Stack trace', 'Une erreur est survenue. Veuillez réessayer.', 3],
  [undefined, undefined, 'Une erreur est survenue. Veuillez réessayer.', 3],
])('a refusal with status %s and "%s" leaves the sheet as it was', async (status, message, told, seconds) => {
  createPickup.mockRejectedValue(refused(status, message));
  expect(await confirm()).toBe(told);
  await phone.tick((seconds + 1) * 1000 - 1);
  expect(messages.current?.text).toBe(told);
  expect(nav.top?.name).toBe('HomePage');
  await phone.tick(1);
  expect(messages.current).toBeUndefined();
  expect(nav.top?.name).toBe(status === 402 ? 'Wallet' : 'HomePage');
  expect(close).not.toHaveBeenCalled();
  expect([form.phoneController.number.text, form.destination?.nom]).toEqual(['01 61 00', 'Dantokpa']);
});

it('leads to a new home screen when the session has ended, which no further try would change', async () => {
  const home = nav.top;
  createPickup.mockRejectedValue(new HttpFailure('POST /initiate-course', 401, {}, 'secret'));
  await confirm();
  expect([nav.top?.name, nav.top === home]).toEqual(['HomePage', false]);
});

it('leaves a driver alone who has closed the sheet before the wallet opens', async () => {
  createPickup.mockRejectedValue(refused(402));
  await confirm();
  state.close();
  await phone.tick(5000);
  expect(nav.top?.name).toBe('HomePage');
});

it('knows the ride that is under way already', async () => {
  createPickup.mockRejectedValue(refused(409));
  getCurrentCourse.mockResolvedValue(DemandeCourse.fromJson({ id: 8, passager: {} }));
  await confirm();
  expect([nav.top?.name, currentRide.ride?.id]).toEqual(['HomePage', 8]);
});

it.each([
  ['no reply came', undefined],
  ['the platform was starting anew', 502],
])('finds the ride that has begun although %s', async (_, status) => {
  createPickup.mockRejectedValue(refused(status, 'Vous avez déjà une course en cours.'));
  getCurrentCourse.mockResolvedValue(created);
  expect(await confirm()).toBeUndefined();
  expect(nav.top).toMatchObject({ name: 'ClickCollect', needs: { course: created } });
});

it('begins no second ride while it is not known what has become of the first', async () => {
  getCurrentCourse.mockRejectedValue(refused());
  createPickup.mockRejectedValue(refused(502));
  for (const _ of [1, 2]) {
    expect(await confirm()).toBe('Une erreur est survenue. Veuillez réessayer.');
    await phone.tick(5000);
  }
  expect(createPickup).toHaveBeenCalledTimes(1);
  getCurrentCourse.mockResolvedValue(undefined);
  await confirm();
  expect(createPickup).toHaveBeenCalledTimes(2);
  await phone.tick(5000);
  getCurrentCourse.mockResolvedValue(created);
  await confirm();
  expect(createPickup).toHaveBeenCalledTimes(2);
  expect(nav.top).toMatchObject({ name: 'ClickCollect', needs: { course: created } });
});

it.each<[string, () => void, string | undefined]>([
  ['another client', () => form.phoneController.number.type('01 99 99'), 'Course Vokalo 01 61 00'],
  ['another price', () => form.setTypePickup('BASIC'), 'Course Vokalo 01 61 00'],
  ['the same from a few steps further', () => phone.moveTo({ latitude: 0.001, longitude: 0 }), undefined],
])('says whose ride has begun after all when its driver goes on with %s', async (_, change, thing) => {
  getCurrentCourse.mockRejectedValue(refused());
  createPickup.mockRejectedValue(refused());
  await confirm();
  await phone.tick(5000);
  change();
  getCurrentCourse.mockResolvedValue(created);
  expect(await confirm()).toBe(thing && `${thing} : c'est fait, mais sans vos derniers changements.`);
  expect([nav.top?.name, createPickup.mock.calls.length]).toEqual(['ClickCollect', 1]);
});
