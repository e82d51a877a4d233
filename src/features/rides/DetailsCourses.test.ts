// Tests what a journey through the app cannot show at leisure: a phone that sleeps, replies that are lost or come late.
import { autorun } from 'mobx';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { client } from '../../data/client';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { Page } from '../../flow/page';
import { formatDuration } from '../../lib/formats';
import { Stamp } from '../../lib/stamp';
import { clock } from '../../phone/clock';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { DemandeCourse } from '../../records/ride';
import { currentRide } from '../../services/current-ride';
import { endedRides } from '../../services/ended-rides';
import { sendRideInvoice } from '../../services/invoices/jobs';
import { session } from '../../services/session';
import { _AttenteCountdownTimerState } from './AttenteCountdownTimer.state';
import { _DetailsCoursesState } from './DetailsCourses.state';

vi.mock('../../data/socket', () => ({ initSocket: () => undefined }));
vi.mock('../../data/maps', () => ({ getWay: () => new Promise(() => {}) }));
vi.mock('../../services/invoices/jobs', () => ({ sendRideInvoice: vi.fn(async () => true) }));

const phone = simulatePhone();
await session.start(User.fromJson({ id: 7, tokenSalt: 'secret' }));
/** The ride as the platform has it. */
let there: Record<string, unknown>;
/** What the driver has been told, in turn. */
const told: string[] = [];
autorun(() => messages.current && told.push(messages.current.text));
const screens = () => nav.pages.map(({ name }) => name);
const isoAt = (ms: number) => Stamp.local(ms).toIso();

async function open(ride: Record<string, unknown>) {
  there = { id: 12, passager: { id: 2, firstname: 'Ayaba' }, ...ride };
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  void nav.push('DetailsCourses', { travelRequest: DemandeCourse.fromJson(there) });
  const state = new _DetailsCoursesState(nav.top as Page<'DetailsCourses'>);
  await phone.tick(0);
  return state;
}

beforeEach(() => {
  told.length = 0;
  vi.spyOn(repository, 'getAnnulationPenalite').mockRejectedValue(new Error('no network'));
  vi.spyOn(repository, 'getDemandeCourse').mockImplementation(async () => DemandeCourse.fromJson(there));
  vi.spyOn(console, 'warn').mockReturnValue();
});
afterEach(async () => {
  void nav.restart('LoginPage');
  await phone.tick(5000);
  vi.clearAllMocks();
});

const RIDE = ['HomePage', 'DetailsCourses'];
test.each<[string, number, number | undefined, 'InboxItem' | 'VoiceCallerScreen' | undefined, string[]]>([
  ['ACCEPTEE', 401, 401, undefined, ['HomePage']],
  ['ACCEPTEE', 401, 401, 'InboxItem', ['HomePage']],
  ['ACCEPTEE', 401, 401, 'VoiceCallerScreen', [...RIDE, 'VoiceCallerScreen']],
  ['ACCEPTEE', 401, undefined, undefined, RIDE],
  ['ACCEPTEE', 403, 403, undefined, RIDE],
  ['ENCOURS', 401, 401, undefined, RIDE],
])('in a ride that is "%s" refusals by %s and %s, under %s, leave %j', async (statut, status, next, above, left) => {
  const refusal = (status: number) => new HttpFailure('GET /', status, {}, 'secret');
  vi.spyOn(repository, 'fetchPrefs').mockImplementation(async failed => void (next && failed?.(refusal(next))));
  await open({ statut });
  if (above) void nav.push(above, {} as never);
  vi.mocked(repository.getDemandeCourse).mockRejectedValue(refusal(status));
  await phone.tick(1000);
  expect(screens()).toEqual(left);
});

test('the waiting goes on while the phone sleeps, and ends with the start of the ride', async () => {
  const minute = clock.now() - (clock.now() % 60_000);
  const state = await open({ statut: 'ACCEPTEE', debutAttente: isoAt(minute - 20_000) });
  const waited = new _AttenteCountdownTimerState(state.page, state.follower);
  const before = waited._elapsedTime;
  expect(before).toBe(clock.now() - minute + 60_000);
  // One tick stands for all that the phone has missed.
  const awake = clock.now;
  const began = awake();
  const slept = vi.spyOn(clock, 'now').mockImplementation(() => awake() + 600_000);
  await phone.tick(1000);
  expect(waited._elapsedTime).toBe(before + 601_000);
  expect(phone.overlay).toEqual(['Attente payante', formatDuration(before + 601_000).trim()]);
  // The ride began while the phone slept.
  Object.assign(there, { statut: 'ENCOURS', dateHeureDepart: isoAt(began + 120_000) });
  await phone.tick(3000);
  expect(waited._elapsedTime).toBe(before + 120_000);
  expect(phone.overlay).toBeUndefined();
  expect(state.duration).toBe('00:08:04');
  slept.mockRestore();
});

test.each([-2, 3])('a phone whose clock is %i hours ahead counts a ride by the platform’s time', async hours => {
  const right = clock.now;
  await phone.tick(1000 - (right() % 1000));
  const wrong = vi.spyOn(clock, 'now').mockImplementation(() => right() + hours * 3_600_000);
  vi.stubGlobal('fetch', async () => Response.json(there, { headers: { Date: new Date(right()).toUTCString() } }));
  vi.mocked(repository.getDemandeCourse).mockImplementation(client.getDemandeCourse);
  const state = await open({ statut: 'ENCOURS', dateHeureDepart: isoAt(right() - 120_000) });
  await phone.tick(2000);
  expect(state.duration).toBe('00:02:02');
  // Their driver sets them right.
  wrong.mockRestore();
  await phone.tick(2000);
  expect(state.duration).toBe('00:02:04');
  vi.unstubAllGlobals();
});

test('a ride that is left before it was read shows no time above other apps', async () => {
  let reply!: (ride: DemandeCourse) => void;
  vi.spyOn(repository, 'getDemandeCourse').mockReturnValueOnce(new Promise(done => (reply = done)));
  const { travelRequest } = await open({ statut: 'ACCEPTEE', debutAttente: isoAt(clock.now()) });
  void nav.restart('LoginPage');
  reply(travelRequest);
  await phone.tick(0);
  expect(phone.overlay).toBeUndefined();
});

test('a ride cancelled long ago has taken no longer since', async () => {
  const began = Date.UTC(2026, 0, 5, 8);
  const state = await open({
    statut: 'ANNULEE',
    debutAttente: isoAt(began),
    dateHeureDepart: isoAt(began + 120_000),
    dateAnnulation: isoAt(began + 300_000),
  });
  expect(state.duration).toBe('00:03:00');
  const { page, follower } = await open({
    statut: 'ANNULEE',
    debutAttente: isoAt(began),
    dateAnnulation: isoAt(began + 300_000),
  });
  expect(new _AttenteCountdownTimerState(page, follower)._elapsedTime).toBe(300_000);
});

test.each([
  ['the driver', true, "Votre course vient d'être annulée"],
  ['the passenger', false, "Cette course vient d'être annulée"],
])('a cancellation by %s is told once, and spares what is opened meanwhile', async (_, isOwn, text) => {
  const state = await open({ statut: 'ACCEPTEE' });
  const cancel = vi.spyOn(repository, 'CancelCourse').mockImplementation(async () => {
    there.statut = 'ANNULEE';
  });
  state.action.run('cancel');
  const [question] = nav.top!.dialogs;
  if (question?.kind !== 'reason') expect.unreachable();
  if (isOwn) {
    expect([question.reason.test(), question.reason.fault]).toEqual([false, 'Veuillez renseigner le motif.']);
    question.answer(' ');
  } else there.statut = 'ANNULEE';
  await phone.tick(2500);
  // The driver's own word comes too late.
  question.answer('Crevaison');
  expect(cancel.mock.calls).toEqual(isOwn ? [[{ courseId: 12, motifAnnulation: ' ' }]] : []);
  void nav.push('Wallet');
  await phone.tick(5000);
  expect(screens()).toEqual(['HomePage', 'DetailsCourses', 'Wallet']);
  nav.back();
  expect(screens()).toEqual(['HomePage']);
  void nav.push('Wallet');
  await phone.tick(5000);
  expect(screens()).toEqual(['HomePage', 'Wallet']);
  expect(told).toEqual([text]);
});

const THIS = "Cette course vient d'être annulée";
const LAST = "Votre course précédente vient d'être annulée";
test.each([
  ['the next one that comes while it is told', 2500, 'ACCEPTEE', [THIS, LAST]],
  ['the next one', 0, 'ACCEPTEE', [LAST]],
  ['one of yesterday', 0, 'TERMINEE', [THIS]],
])('the cancellation of a ride beneath %s is told of the right ride', async (_, after, statut, texts) => {
  await open({ statut: 'ACCEPTEE' });
  there.statut = 'ANNULEE';
  await phone.tick(after);
  void nav.push('DetailsCourses', { travelRequest: DemandeCourse.fromJson({ id: 13, statut }) });
  await phone.tick(2500);
  nav.close(nav.top!);
  await phone.tick(0);
  expect(told).toEqual(texts);
});

test('a cancellation whose reply was lost has arrived, also when the next driver is there already', async () => {
  const state = await open({ statut: 'ACCEPTEE', conducteur: { id: 7 } });
  const cancel = vi.spyOn(repository, 'CancelCourse').mockImplementation(async () => {
    there.conducteur = { id: 8 };
    throw new HttpFailure('PUT /driver/annuler-course');
  });
  state.action.run('cancel');
  const [question] = nav.top!.dialogs;
  if (question?.kind === 'reason') question.answer('Crevaison');
  await phone.tick(5000);
  expect(cancel).toHaveBeenCalledTimes(1);
  expect([told, screens()]).toEqual([["Votre course vient d'être annulée"], ['HomePage']]);
});

test('a ride in the home shell holds its driver until the platform looks for another one', async () => {
  there = { id: 12, statut: 'ACCEPTEE', conducteur: { id: 7 } };
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  const shell = nav.top!;
  const needs = { travelRequest: DemandeCourse.fromJson(there) };
  const state = new _DetailsCoursesState(new Page('DetailsCourses', needs, 'instant', shell));
  nav.back();
  expect([state.isOver, nav.top]).toEqual([false, shell]);
  // The reply to their cancellation was lost.
  Object.assign(there, { statut: 'ATTENTE', conducteur: null });
  await phone.tick(2000);
  nav.back();
  expect(nav.top).not.toBe(shell);
  expect(screens()).toEqual(['HomePage']);
});

test.each([
  ['another driver has it', { conducteur: { id: 8 } }],
  ['nobody has it', { statut: 'ATTENTE', conducteur: null }],
  ['nobody has taken it in time', { statut: 'EXPIREE', conducteur: null }],
])('a ride that the platform takes from its driver is over for them: %s', async (_, now) => {
  const state = await open({ statut: 'ACCEPTEE', conducteur: { id: 7 } });
  expect(currentRide.ride?.id).toBe(12);
  Object.assign(there, now);
  await phone.tick(2000);
  expect([state.action.buttons, currentRide.ride, told]).toEqual([[], null, ["Cette course vient d'être annulée"]]);
  await phone.tick(5000);
  expect(screens()).toEqual(['HomePage']);
});

test('a ride that the platform ends stays there with its invoice, and nothing is said', async () => {
  const state = await open({ statut: 'ENCOURS' });
  there.statut = 'TERMINEE';
  await phone.tick(5000);
  expect([state.action.buttons, screens(), told]).toEqual([['invoice'], ['HomePage', 'DetailsCourses'], []]);
});

test('a ride that names its driver before it counts as accepted is not cancelled', async () => {
  const state = await open({ statut: 'ATTENTE', conducteur: { id: 7 } });
  await phone.tick(3000);
  there.statut = 'ACCEPTEE';
  await phone.tick(2000);
  expect([state.action.buttons, currentRide.ride?.id, told]).toEqual([['arrive', 'cancel'], 12, []]);
});

test('a ride that its driver has given back does not come back to the home screen when the line breaks just then', async () => {
  const state = await open({ statut: 'ACCEPTEE', conducteur: { id: 7 } });
  vi.spyOn(repository, 'CancelCourse').mockImplementation(async () => {
    vi.spyOn(repository, 'getDemandeCourse').mockRejectedValue(new HttpFailure('GET /one-course'));
  });
  state.action.run('cancel');
  const [question] = nav.top!.dialogs;
  if (question?.kind === 'reason') question.answer('Crevaison');
  await phone.tick(10_000);
  expect([told, screens(), currentRide.ride]).toEqual([["Votre course vient d'être annulée"], ['HomePage'], null]);
});

test('a ride that has started under the question is not started again', async () => {
  const state = await open({ statut: 'ACCEPTEE', debutAttente: isoAt(clock.now()) });
  const start = vi.spyOn(repository, 'demarrerCourse').mockResolvedValue();
  state.action.run('start');
  Object.assign(there, { statut: 'ENCOURS', dateHeureDepart: isoAt(clock.now()) });
  await phone.tick(2000);
  const [question] = nav.top!.dialogs;
  if (question?.kind === 'question') question.answer(true);
  await phone.tick(0);
  expect(start).not.toHaveBeenCalled();
});

test('a driver who follows another app to the passenger still learns that the ride is cancelled', async () => {
  await open({ statut: 'ACCEPTEE' });
  phone.setVisible(false);
  there.statut = 'ANNULEE';
  await phone.tick(60_000);
  phone.setVisible(true);
  await phone.tick(2000);
  expect(messages.current?.text).toBe("Cette course vient d'être annulée");
  await phone.tick(2000);
  expect(screens()).toEqual(['HomePage']);
});

test('the way leads to where the passenger wants to go by now', async () => {
  phone.moveTo({ latitude: 6.3, longitude: 2.4 });
  const state = await open({ statut: 'ENCOURS', departLat: 6.1, departLng: 2.1, arriveeLat: 6.2, arriveeLng: 2.2 });
  Object.assign(there, { arriveeLat: 6.5, arriveeLng: 2.5 });
  await phone.tick(2000);
  state.openItineraire();
  expect(phone.links.at(-1)).toContain('/6.3,2.4/6.1,2.1/6.5,2.5?');
});

test('the price comes as soon as the end of the ride has been read, which no reading tells again', async () => {
  const state = await open({ statut: 'ENCOURS' });
  vi.spyOn(repository, 'terminerCourser').mockImplementation(async () =>
    DemandeCourse.fromJson((there = { ...there, statut: 'TERMINEE' })),
  );
  state.action.run('finish');
  const [question] = nav.top!.dialogs;
  if (question?.kind === 'question') question.answer(true);
  await phone.tick(0);
  await phone.tick(4000);
  expect(screens()).toEqual(['DetailsCourses']);
});

test('a ride whose driver has opened the invoice does not come back at the next start', async () => {
  const state = await open({ statut: 'ENCOURS' });
  vi.spyOn(repository, 'terminerCourser').mockImplementation(async () =>
    DemandeCourse.fromJson((there = { ...there, statut: 'TERMINEE' })),
  );
  state.action.run('finish');
  const [question] = nav.top!.dialogs;
  if (question?.kind === 'question') question.answer(true);
  await phone.tick(1000);
  expect((await endedRides.findUnseen())?.id).toBe(12);
  state.action.run('invoice');
  expect(screens()).toEqual(['HomePage', 'DetailsCourses', 'FactureDetails']);
  await phone.tick(0);
  expect(await endedRides.findUnseen()).toBeUndefined();
});

test('a ride whose end has arrived, but not its reply, still ends with its invoice', async () => {
  const state = await open({ statut: 'ENCOURS' });
  const end = vi.spyOn(repository, 'terminerCourser').mockImplementation(async () => {
    there.statut = 'TERMINEE';
    throw new HttpFailure('PUT /terminer-course');
  });
  state.action.run('finish');
  const [question] = nav.top!.dialogs;
  if (question?.kind === 'question') question.answer(true);
  await phone.tick(6000);
  expect(end).toHaveBeenCalledExactlyOnceWith(12, false);
  expect(told).toEqual(['Course terminée']);
  expect(vi.mocked(sendRideInvoice).mock.calls).toMatchObject([[{ id: 12, statut: 'TERMINEE' }]]);
  expect(nav.pages.map(({ name, needs }) => [name, needs])).toMatchObject([
    ['DetailsCourses', { back: true, home: true, travelRequest: { statut: 'TERMINEE' } }],
  ]);
});
