import type { IncomingMessage } from 'node:http';
import { beforeEach, expect, test, vi } from 'vitest';
import { createErrands } from '../../../scripts/errands.mjs';
import { http, HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { read } from '../../data/store/keys';
import { clock } from '../../phone/clock';
import { simulatePhone } from '../../phone/simulated';
import { secureStore } from '../../phone/store';
import { User } from '../../records/account';
import { DemandeCourse } from '../../records/ride';
import { DriverTravel } from '../../records/school';
import { session } from '../session';
import { errands } from './errands';
import type { End } from './errands';
import { onlineSwitch } from './home';
import { kind } from './kind';
import type { Kind } from './kind';
import { exchange } from './rewards';
import { offerAnswer, rideStep } from './rides';
import { deletion } from './sign-in';
import * as tables from './tables';
import { childStep } from './transport';
import { publication } from './trips';
import { withdrawal } from './wallet';

vi.mock('./tables', { spy: true });
const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const ends: string[] = [];
errands.tell = ({ how, kind, given }: End) => void ends.push([how, kind.thing(given)].join(' '));
const signIn = (id: number) => session.start(User.fromJson({ id, tokenSalt: `token ${id}` }));
errands.start();

beforeEach(async () => {
  await session.end();
  await signIn(7);
  ends.length = 0;
});

const late = new HttpFailure('POST /x', undefined, undefined, undefined, new DOMException('', 'TimeoutError'));
const offline = Object.assign(new HttpFailure('POST /x'), { wasOffline: true });
let number = 0;
/** Each test has an errand of its own. */
const errand = (call: () => Promise<unknown>, find?: () => Promise<boolean>) =>
  kind({ name: `test.${++number}`, call, thing: () => 'it', ...(find && { find }) });

// What the first call meets, whether the platform has taken it then, and what the driver hears after each of two taps.
test.each([
  { fault: new HttpFailure('POST /x'), isTaken: true, heard: ['done', 'done'], calls: 2 },
  { fault: new HttpFailure('POST /x', 500), isTaken: false, heard: ['missing', 'done'], calls: 2 },
  { fault: late, isTaken: true, heard: ['unknown', 'done'], calls: 1 },
  { fault: new TypeError('not JSON'), isTaken: true, heard: ['done', 'done'], calls: 2 },
  { fault: new HttpFailure('POST /x', 409), isTaken: true, heard: ['refused', 'done'], calls: 2 },
  { fault: offline, isTaken: true, heard: ['refused', 'done'], calls: 2 },
])('$fault, taken: $isTaken', async ({ fault, isTaken, heard, calls }) => {
  const call = vi.fn(async () => undefined as unknown).mockRejectedValueOnce(fault);
  const asked = errand(call, async () => isTaken);
  for (let taps = 0; taps < 2; taps++) await errands.send(asked, undefined);
  expect(ends).toEqual(heard.map(how => `${how} it`));
  expect(call).toHaveBeenCalledTimes(calls);
  // Nothing comes back after a restart of the app.
  expect(await read('errands')).toEqual([]);
});

test('a reply that hangs on a dead line keeps nobody waiting whose errand has arrived', async () => {
  const find = vi.fn(async () => true);
  const hangs = errand(() => new Promise(() => {}), find);
  void errands.send(hangs, undefined);
  await phone.tick(7000);
  expect([ends, find.mock.calls.length]).toEqual([[], 0]);
  await phone.tick(1000);
  expect(ends).toEqual(['done it']);
});

test.each([
  ['is sent again under the same id, which arrives once', undefined, 2],
  // The server keeps that answer for this id.
  ['is not sent again where the platform has answered with an error of its own', 502, 1],
])('what nobody can tell of %s; then the driver hears it', async (_, status, times) => {
  const find = vi.fn(() => Promise.reject<boolean>(new HttpFailure('GET /x')));
  const call = vi.fn(() => Promise.reject(new HttpFailure('POST /x', status)));
  const asked = errand(call, find);
  for (let taps = 0; taps < 2; taps++) await errands.send(asked, undefined);
  expect(call).toHaveBeenCalledTimes(times);
  find.mockResolvedValue(true);
  await phone.tick(15_000);
  expect(ends).toEqual(['unknown it', 'unknown it', 'done it']);
});

test('where no call can tell, the same is sent again under the same id, as long as the server knows it', async () => {
  const ids: unknown[] = [];
  let isLimited = false;
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, { headers } = {}) => {
    const { 'Idempotency-Key': id, 'After-Errand': after } = headers as Record<string, string>;
    ids.push(id);
    if (after) ids.push(after);
    if (isLimited) return new Response('', { status: 429 });
    throw new TypeError('Failed to fetch');
  });
  const asked = errand(() => repository.demandeRetrait({ montant: 500 }));
  await errands.send(asked, undefined);
  // Everything is asked for at once when the line is back.
  isLimited = true;
  await errands.send(asked, undefined);
  isLimited = false;
  // This tap sends nothing, and tells nothing of the first.
  phone.setOnline(false);
  await errands.send(asked, undefined);
  phone.setOnline(true);
  expect(errands.isRisky(asked, undefined)).toBe(false);
  fetch.mockImplementation(async () => new Response(''));
  await phone.tick(200_000);
  expect([new Set(ids).size, errands.isRisky(asked, undefined)]).toEqual([1, true]);
  expect(ends).toEqual(['unknown it', 'unknown it', 'unknown it']);
  fetch.mockRestore();
});

test.each([
  ['the clock was set back', true, () => vi.spyOn(clock, 'now').mockReturnValueOnce(clock.now() - 3_600_000)],
  ['the driver has signed in anew', false, () => signIn(7).then(() => phone.tick(0))],
  // The server keeps that answer for this id.
  [
    'the platform has answered the second tap with an error of its own',
    true,
    () => {
      vi.mocked(repository.demandeRetrait).mockRejectedValueOnce(new HttpFailure('POST /x', 503));
      return errands.send(withdrawal, { montant: 500 });
    },
  ],
])('when %s, that another tap may be a second withdrawal is %s', async (_, isRisky, happens) => {
  const order = { montant: 500 };
  vi.spyOn(repository, 'demandeRetrait').mockRejectedValue(new HttpFailure('POST /x'));
  await errands.send(withdrawal, order);
  expect(errands.isRisky(withdrawal, order)).toBe(false);
  await happens();
  expect(errands.isRisky(withdrawal, order)).toBe(isRisky);
  errands.drop(withdrawal, order);
});

test('whoever sends something else instead waits for the end of the first one, as the server knows it', async () => {
  const sent: unknown[] = [];
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, { method, headers } = {}) => {
    const { 'Idempotency-Key': id, 'After-Errand': after } = headers as Record<string, string>;
    sent.push([method, id, after]);
    if (sent.length === 1) throw new DOMException('', 'TimeoutError');
    return Response.json({ trajetConducteur: [], trajetPassager: [] });
  });
  vi.spyOn(repository, 'createAlertePassager').mockResolvedValueOnce();
  for (const dateHeureDepart of ['2077-03-01T08:00:00', '2077-03-01T09:00:00'])
    await errands.send(publication, { dateHeureDepart });
  const [[, first], , [, last]] = sent as [string[], string[], string[]];
  expect(first).not.toBe(last);
  expect(sent).toEqual([
    ['POST', first, undefined],
    ['GET', undefined, first],
    ['POST', last, first],
  ]);
  fetch.mockRestore();
});

test.each([
  ['does not have its end', async () => Response.json({ id: 3, statut: 'ENCOURS' })],
  ['says nothing', () => Promise.reject(new TypeError('Failed to fetch'))],
])('a street pickup ends where its driver taps again, while the platform %s', async (_, answer) => {
  const sent: unknown[][] = [];
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, { method, headers, body } = {}) => {
    if (method === 'GET') return answer();
    const { 'Idempotency-Key': id, 'After-Errand': after } = headers as Record<string, string>;
    sent.push([id, after, JSON.parse(String(body)).lieuArrive.latitude]);
    if (sent.length === 1) throw new TypeError('Failed to fetch');
    return Response.json({ id: 3, statut: 'TERMINEE' });
  });
  for (const latitude of [6.3, 6.4]) {
    phone.moveTo({ latitude, longitude: 2.4 });
    await errands.send(rideStep, { courseId: 3, step: 'finishPickup' });
  }
  // By its id the server knows the first sending, which may still be on its way.
  const [[id]] = sent as [string[]];
  expect(sent).toEqual([
    [id, undefined, 6.3],
    [id, id, 6.4],
  ]);
  fetch.mockRestore();
});

// The line dies under the first tap, and nobody can tell what has become of it.
const fates = {
  'does not arrive': () => {},
  'arrives, but not its reply': (arrive: () => unknown) => void arrive(),
  'arrives after the second': (arrive: () => unknown) => void clock.after(20_000, arrive),
};
const asks = {
  'an accept': [offerAnswer, { courseId: 3, accepted: true }],
  'the end of a street pickup': [rideStep, { courseId: 3, step: 'finishPickup' }],
} satisfies Record<string, [Kind, unknown]>;
test.each(
  Object.keys(asks).flatMap(asked =>
    Object.keys(fates).flatMap(fate => ['fails', 'says nothing'].map(look => [asked, fate, look])),
  ),
)('%s that %s is done once, and soon, at the second tap, while the look for it %s', async (asked, fate, look) => {
  const [kind, given] = asks[asked as keyof typeof asks] as [Kind, unknown];
  const pass = createErrands();
  const after = (ms: number) => new Promise<void>(done => void clock.after(ms, done));
  const backEnd = vi.fn(async () => {
    await after(2000);
    return { status: 200, headers: {}, body: Buffer.from('{"id":3,"statut":"TERMINEE"}') };
  });
  let sent = 0;
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, { method, headers, body } = {}) => {
    if (method === 'GET') {
      if (look === 'says nothing') await after(8000);
      throw new TypeError('Failed to fetch');
    }
    const named = Object.entries(headers!).map(([name, value]) => [name.toLowerCase(), value]);
    const request = { method, url, headers: Object.fromEntries(named) } as IncomingMessage;
    const arrive = () => pass(request, Buffer.from(String(body)), backEnd);
    if (++sent > 1) {
      const reply = await arrive();
      return new Response(String(reply.body), { ...reply, headers: { 'Content-Type': 'application/json' } });
    }
    fates[fate as keyof typeof fates](arrive);
    throw new TypeError('Failed to fetch');
  });
  phone.moveTo({ latitude: 6.3, longitude: 2.4 });
  void errands.send(kind, given);
  await phone.tick(8000);
  expect(ends).toEqual([expect.stringMatching(/^unknown/)]);
  phone.moveTo({ latitude: 6.4, longitude: 2.4 });
  void errands.send(kind, given);
  await phone.tick(4000);
  expect(ends.slice(1)).toEqual([expect.stringMatching(/^done/)]);
  await phone.tick(20_000);
  expect(backEnd).toHaveBeenCalledTimes(1);
  fetch.mockRestore();
});

test.each([
  ['an accept', offerAnswer, { courseId: 3, accepted: true }, () => ({ id: 3, statut: 'ATTENTE' })],
  // It arrives when the second tap has just asked for it.
  ['a prize', exchange, { lotId: 5, name: '' }, (asked: number) => (asked > 3 ? [{ id: 9, lot: { id: 5 } }] : [])],
])('%s that is tapped again joins the first, which may still be on its way', async (_, kind: Kind, given, answer) => {
  const ids = new Set<string>();
  let asked = 0;
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, { method, headers } = {}) => {
    if (method === 'GET') return Response.json(answer(++asked));
    ids.add((headers as Record<string, string>)['Idempotency-Key']!);
    throw new TypeError('Failed to fetch');
  });
  for (let taps = 0; taps < 2; taps++) {
    await errands.send(kind, given);
    await phone.tick(1000);
  }
  expect(ids.size).toBe(1);
  fetch.mockRestore();
  errands.drop(kind, given);
});

const lost = new HttpFailure('POST /x');
test.each([
  ['the phone has no network', [offline]],
  ['the platform refuses it', [new HttpFailure('POST /x', 409)]],
  // Perhaps since the first one has been paid out.
  ['the platform refuses it after a lost reply', [lost, lost, new HttpFailure('POST /x', 409)]],
  ['that is paid out', [undefined]],
])('a withdrawal in doubt stays so when another amount is asked for and %s', async (_, failures) => {
  const left = [new HttpFailure('POST /x', 500), ...failures];
  vi.spyOn(repository, 'demandeRetrait').mockImplementation(async () => {
    const failure = left.shift();
    if (failure) throw failure;
  });
  const kept = vi.spyOn(secureStore, 'update');
  for (let montant = 500; left.length; montant = 900) await errands.send(withdrawal, { montant });
  expect(errands.isRisky(withdrawal, { montant: 500 })).toBe(true);
  expect(await read('errands')).toMatchObject([{ given: { montant: 500 } }]);
  // The phone may close the app at any moment.
  for (const { value } of kept.mock.results) expect(JSON.stringify(await value)).toContain('"montant":500');
  kept.mockRestore();
  errands.drop(withdrawal, {});
});

test('nobody is told that it was not done where no call can tell', async () => {
  const call = vi.spyOn(repository, 'demandeRetrait').mockRejectedValueOnce(new HttpFailure('POST /x', 503));
  await errands.send(withdrawal, { montant: 500 });
  call.mockReturnValue(new Promise(() => {}));
  void errands.send(withdrawal, { montant: 900 });
  await phone.tick(0);
  // The phone closes the app meanwhile, and the driver opens it in the evening.
  await session.end();
  await phone.tick(4 * 3_600_000);
  await signIn(7);
  await phone.tick(0);
  expect(ends).toEqual([500, 900].map(amount => `unknown Demande de retrait de ${amount} FCFA`));
});

test('what may be repeated goes out at once, as the driver wants it by now', async () => {
  const call = vi.fn<(habit: string) => Promise<void>>().mockResolvedValue();
  call.mockRejectedValueOnce(new HttpFailure('PUT /x', 500));
  const find = vi.fn(async () => true).mockRejectedValueOnce(new HttpFailure('GET /x'));
  const asked = kind({ name: 'test.habits', call, find, mayRepeat: true, thing: (given: string) => given });
  for (const habit of ['music', 'silence']) await errands.send(asked, habit);
  expect(call.mock.calls.map(([habit]) => habit)).toEqual(['music', 'silence']);
  expect(ends).toEqual(['unknown music', 'done silence']);
});

test('a second tap joins the first one, wherever it comes from', async () => {
  let answer = () => {};
  const call = vi.fn(() => new Promise<void>(done => (answer = done)));
  const asked = errand(call);
  const taps = [errands.send(asked, undefined), errands.send(asked, undefined)];
  await phone.tick(0);
  answer();
  await Promise.all(taps);
  expect([call.mock.calls.length, ends]).toEqual([1, ['done it']]);
});

test('after a restart of the app its driver, and nobody else, hears what has become of a step', async () => {
  const step = { trip: 5, child: 1, mark: 'attenteAt', firstname: 'Ayo' } as const;
  vi.spyOn(repository, 'kidwaymarquerPointRendevous').mockReturnValue(new Promise(() => {}));
  const trip = vi.spyOn(repository, 'getOneTripInfo');
  const marked = (id: number) =>
    DriverTravel.fromJson({ id: 5, enfant_etapes: [{ id, attenteAt: '2026-03-11T07:00:00Z' }] });
  // First it knows of another child only.
  trip.mockResolvedValueOnce(marked(2)).mockResolvedValue(marked(1));
  void errands.send(childStep, step);
  await phone.tick(0);
  await session.end();
  await signIn(8);
  await phone.tick(0);
  expect(ends).toEqual([]);
  await session.end();
  await signIn(7);
  await phone.tick(0);
  expect(ends).toEqual([]);
  await phone.tick(15_000);
  expect(ends).toEqual(['done Rendez-vous avec Ayo']);
  expect(await read('errands')).toEqual([]);
});

test('passengers hear of a new trip also when the phone closes the app before the platform has answered', async () => {
  const trip = { typeTrajet: 'PONCTUEL', dateHeureDepart: '2077-03-01T08:00:00' };
  vi.spyOn(repository, 'createTravel').mockReturnValueOnce(new Promise(() => {}));
  vi.spyOn(repository, 'asWritten').mockResolvedValueOnce({ trajetConducteur: [trip] });
  const tell = vi.spyOn(repository, 'createAlertePassager').mockResolvedValueOnce();
  void errands.send(publication, trip);
  await phone.tick(0);
  await session.end();
  await signIn(7);
  await phone.tick(0);
  expect(tell).toHaveBeenLastCalledWith({ dateHeureDepart: trip.dateHeureDepart });
});

test('a doubt of which the platform does not tell for an hour ends, but not before the phone has a network', async () => {
  vi.spyOn(repository, 'kidwaymarquerPointRendevous').mockReturnValue(new Promise(() => {}));
  vi.spyOn(repository, 'getOneTripInfo').mockRejectedValue(new HttpFailure('GET /x'));
  void errands.send(childStep, { trip: 5, child: 1, mark: 'attenteAt', firstname: 'Ayo' });
  await phone.tick(0);
  await session.end();
  await phone.tick(600_000);
  await signIn(7);
  await phone.tick(0);
  phone.setOnline(false);
  await phone.tick(4_000_000);
  expect(ends).toEqual([]);
  phone.setOnline(true);
  await phone.tick(0);
  expect(ends).toEqual(['unknown Rendez-vous avec Ayo']);
  expect(await read('errands')).toEqual([]);
});

test('a doubt that a clock a day ahead has dated ends as any other', async () => {
  const lost = () => Promise.reject<never>(new HttpFailure('POST /x'));
  const find = vi.fn(async () => false).mockImplementationOnce(lost);
  vi.spyOn(clock, 'now').mockReturnValueOnce(clock.now() + 86_400_000);
  await errands.send(errand(lost, find), undefined);
  expect(await read('errands')).toHaveLength(1);
  await phone.tick(15_000);
  expect(await read('errands')).toEqual([]);
});

test('a step is sent, and not only told as done, after one of which nobody knew whether it had arrived', async () => {
  const step = { trip: 5, child: 1, firstname: 'Ayo' };
  vi.spyOn(repository, 'kidwaymarquerPointRendevous').mockRejectedValue(new HttpFailure('PUT /x'));
  const aboard = vi.spyOn(repository, 'kidwaymarquerAEnfantABord').mockResolvedValue();
  const trip = vi.spyOn(repository, 'getOneTripInfo').mockRejectedValueOnce(new HttpFailure('GET /x'));
  await errands.send(childStep, { ...step, mark: 'attenteAt' });
  trip.mockResolvedValue(
    DriverTravel.fromJson({ id: 5, enfant_etapes: [{ id: 1, attenteAt: '2026-03-11T07:00:00Z' }] }),
  );
  await errands.send(childStep, { ...step, mark: 'startAt' });
  expect(aboard).toHaveBeenCalledTimes(1);
  expect(ends).toEqual(['unknown Rendez-vous avec Ayo', 'done Départ avec Ayo']);
});

test('whoever goes online or offline does so, also while nobody knows whether they are online', async () => {
  const lost = new HttpFailure('PUT /x');
  const change = vi.spyOn(repository, 'changeOnlineStatus').mockResolvedValue();
  const ask = vi.spyOn(repository, 'checkIfOnline').mockResolvedValue({ online: true, rayon: 3, kidway: 'NONE' });
  for (const call of [change, ask]) call.mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  for (const online of [true, true, false]) await errands.send(onlineSwitch, { online });
  expect(change.mock.calls.map(([{ online }]) => online)).toEqual([true, true, false]);
});

test('a ride whose cancellation has arrived is not cancelled again in other words', async () => {
  const cancel = vi.spyOn(repository, 'CancelCourse').mockRejectedValue(new HttpFailure('PUT /x'));
  const ride = vi.spyOn(repository, 'getDemandeCourse').mockRejectedValueOnce(new HttpFailure('GET /x'));
  ride.mockResolvedValue(DemandeCourse.fromJson({ id: 3, statut: 'ANNULEE' }));
  for (const motifAnnulation of ['Panne', 'Panne de moteur'])
    await errands.send(rideStep, { courseId: 3, step: 'cancel', motifAnnulation });
  expect(cancel).toHaveBeenCalledTimes(1);
  expect(ends).toEqual(['unknown Annulation de la course', 'done Annulation de la course']);
});

test('a withdrawal in doubt is known again also when its file did not come at the start of the app', async () => {
  vi.spyOn(repository, 'demandeRetrait').mockRejectedValue(new HttpFailure('POST /x', 500));
  await errands.send(withdrawal, { montant: 500 });
  const find = vi.mocked(tables.findKind).mockRejectedValue(new TypeError('Failed to fetch'));
  await signIn(7);
  await phone.tick(0);
  expect(errands.isRisky(withdrawal, { montant: 500 })).toBe(false);
  find.mockReset();
  await phone.tick(15_000);
  expect(errands.isRisky(withdrawal, { montant: 500 })).toBe(true);
  errands.drop(withdrawal, {});
});

test('what a driver has left in doubt does not stay for good on a phone to which they never come back', async () => {
  const lost = () => Promise.reject<never>(new HttpFailure('POST /x'));
  vi.spyOn(repository, 'demandeRetrait').mockImplementation(lost);
  await errands.send(withdrawal, { montant: 500 });
  await errands.send(errand(lost, lost), undefined);
  const kept = async (days: number) => {
    await session.end();
    await phone.tick(days * 86_400_000);
    await signIn(8);
    await phone.tick(0);
    return (await read('errands'))?.map(({ kind }) => kind);
  };
  expect(await kept(0)).toEqual(['wallet.withdrawal', `test.${number}`]);
  // Money may still be on its way.
  expect(await kept(2)).toEqual(['wallet.withdrawal']);
  expect(await kept(30)).toEqual([]);
});

test('nothing of a driver stays on the phone when it has closed the app before their account had ended', async () => {
  vi.spyOn(repository, 'deleteUserAccount').mockReturnValueOnce(new Promise(() => {}));
  vi.spyOn(repository, 'checkAccountValidate').mockRejectedValueOnce(new HttpFailure('GET /me/zuri', 401));
  void errands.send(deletion, undefined);
  await phone.tick(0);
  await session.end();
  await signIn(7);
  await phone.tick(0);
  expect([ends, await repository.fetchUser()]).toEqual([['done Suppression de compte'], undefined]);
});

test('an answer for a driver who has signed out is told to nobody', async () => {
  let answer = () => {};
  void errands.send(
    errand(() => new Promise<void>(done => (answer = done))),
    undefined,
  );
  await phone.tick(0);
  await signIn(8);
  answer();
  await phone.tick(0);
  expect(ends).toEqual([]);
});

test('a withdrawal that is done while its driver is signed out is not forgotten: they would ask for it again', async () => {
  let answer = () => {};
  const call = vi.spyOn(repository, 'demandeRetrait').mockReset().mockRejectedValueOnce(late);
  call.mockReturnValueOnce(new Promise(done => (answer = done)));
  await errands.send(withdrawal, { montant: 500 });
  void errands.send(withdrawal, { montant: 500 });
  await phone.tick(0);
  await session.end();
  answer();
  // By then it is told a last time.
  await phone.tick(7_200_000);
  await signIn(7);
  await phone.tick(0);
  // They have heard of the first sending, and not of the second.
  const unknown = 'unknown Demande de retrait de 500 FCFA';
  expect(ends).toEqual([unknown, unknown]);
  errands.drop(withdrawal, {});
});

test.each([
  ['is told when they are back: they would ask for it again', true, ['done it']],
  ['is never told as not done, though its ride or trip has ended since', false, []],
])('what is done while its driver is signed out %s', async (_, isShown, heard) => {
  let answer = () => {};
  const asked = errand(
    () => new Promise<void>(done => (answer = done)),
    async () => isShown,
  );
  void errands.send(asked, undefined);
  await phone.tick(0);
  await session.end();
  answer();
  await phone.tick(0);
  vi.mocked(tables.findKind).mockResolvedValueOnce(asked);
  await signIn(7);
  await phone.tick(200_000);
  expect(ends).toEqual(heard);
  expect(await read('errands')).toEqual([]);
});

test('nothing goes out in the name of the next driver that was looked up or prepared when its own signed out', async () => {
  let answer: (isThere: boolean) => void = () => {};
  const slowly = () => new Promise<boolean>(done => (answer = done));
  const [prepare, find] = [vi.fn(slowly), vi.fn(slowly)];
  const call = vi.fn(() => Promise.reject(new HttpFailure('POST /x')));
  const asked = kind({ name: 'test.slow', prepare, preparesAgain: true, call, find, thing: () => 'it' });
  const next = async (driver?: number) => {
    await phone.tick(0);
    if (driver) await signIn(driver);
    answer(false);
    await phone.tick(0);
  };
  void errands.send(asked, undefined);
  await next(8);
  expect(call).not.toHaveBeenCalled();
  // This one gets no reply, and is in doubt.
  void errands.send(asked, undefined);
  await next();
  await next();
  void errands.send(asked, undefined);
  await next(9);
  expect([prepare, call, find].map(({ mock }) => mock.calls.length)).toEqual([2, 1, 2]);
  // Its own driver will hear what has become of it.
  expect(await read('errands')).toContainEqual(expect.objectContaining({ kind: 'test.slow', driver: 8 }));
});

test.each([
  ['before', 1000],
  ['while', 8000],
])('who signs in %s the platform is asked about a prize has no say in it, though they have the same', async (_, ms) => {
  vi.spyOn(repository, 'echangerPointLot').mockReturnValue(new Promise(() => {}));
  vi.spyOn(repository, 'asWritten').mockImplementation(async () => {
    const { token } = http;
    await new Promise<void>(done => void clock.after(500, done));
    return token === 'token 8' ? [{ id: 2, lot: { id: 5 } }] : [{ id: 1, lot: { id: 4 } }];
  });
  void errands.send(exchange, { lotId: 5, name: '' });
  await phone.tick(1000 + ms);
  await signIn(8);
  await phone.tick(10_000);
  // Or they would have it a second time.
  await signIn(7);
  await phone.tick(0);
  expect(errands.open(exchange, {})).toMatchObject({ lotId: 5 });
  errands.drop(exchange, {});
});

test('a withdrawal that is lost once the next driver has signed in does not go out again in their name', async () => {
  let lose = () => {};
  const call = vi.spyOn(repository, 'demandeRetrait').mockReset();
  call.mockReturnValueOnce(new Promise((_, fail) => (lose = () => fail(lost))));
  void errands.send(withdrawal, { montant: 500 });
  await phone.tick(0);
  await signIn(8);
  lose();
  await phone.tick(0);
  expect(call).toHaveBeenCalledTimes(1);
  // Its own driver is asked about it.
  await signIn(7);
  await phone.tick(0);
  expect(errands.open(withdrawal, {})).toEqual({ montant: 500 });
  errands.drop(withdrawal, {});
});

test('a driver hears nothing of what somebody else has asked for before they signed in', async () => {
  await session.end();
  const asked = errand(
    () => Promise.reject(late),
    async () => true,
  );
  await errands.send(asked, undefined);
  await signIn(8);
  await phone.tick(15_000);
  expect(ends).toEqual(['unknown it']);
});
