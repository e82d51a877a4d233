import { createServer } from 'node:http';
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { inspect } from 'node:util';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { settings } from '../lib/settings';
import { client, operations } from './client';
import { connectivity } from '../phone/connectivity';
import { forErrand, http, HttpFailure, initHttpClient, mayHaveArrived, request } from './http';
import { within } from './operation';

interface Seen {
  method?: string;
  url?: string;
  headers: IncomingMessage['headers'];
  body: string;
}
let seen: Seen;
let answer: (response: ServerResponse) => void;
const json = (status: number, body: string) => (response: ServerResponse) =>
  response.writeHead(status, { 'Content-Type': 'application/json; charset=utf-8' }).end(body);

const server = createServer(async (request, response) => {
  let body = '';
  for await (const chunk of request) body += chunk;
  seen = { method: request.method, url: request.url, headers: request.headers, body };
  answer(response);
});
beforeAll(async () => {
  await new Promise<void>(ready => server.listen(0, '127.0.0.1', ready));
  settings.apiAddress = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => server.close());
beforeEach(() => {
  initHttpClient('secret-token');
  answer = json(200, '{}');
});

const failure = async (call: Promise<unknown>) => {
  const error = await call.then(
    () => expect.unreachable(),
    (error: unknown) => error,
  );
  return error as HttpFailure;
};

test('a call sends its method, its encoded values, its body and both headers', async () => {
  const response = 'Oui & non = 1+1 #2';
  await client.sendResponseFeedback({ idTicket: 7, response });
  expect(seen).toMatchObject({ method: 'PUT', body: '' });
  expect(seen.url).toContain('/assistance/owner-reply?idTicket=7&&response=');
  expect(new URL(seen.url!, 'http://back-end').searchParams.get('response')).toBe(response);
  expect(seen.headers).toMatchObject({ authorization: 'Bearer secret-token', 'content-type': 'application/json' });

  await client.changeOnlineStatus({ online: true });
  expect(seen).toMatchObject({ method: 'PUT', url: '/change-online-status', body: '{"online":true}' });
});

test('an API at another address gets the id of what must happen once, and no header that it need not allow', async () => {
  vi.stubGlobal('location', new URL('https://app.example.bj/'));
  await forErrand({ id: 'a2', after: 'a1' }, () => client.demandeRetrait({ montant: 500 }));
  vi.unstubAllGlobals();
  expect(seen.headers).toMatchObject({ 'idempotency-key': 'a2' });
  expect(seen.headers).not.toHaveProperty('after-errand');
});

test('a form is sent with its boundary', async () => {
  const form = new FormData();
  form.append('avatar', new Blob(['picture']), 'profil.png');
  expect(await client.updateProfilImage(form)).toEqual({ Done: undefined });
  const boundary = /^multipart\/form-data; boundary=(.+)$/.exec(seen.headers['content-type']!)![1]!;
  expect(seen.body).toContain(`--${boundary}`);
  expect(seen.headers.authorization).toBe('Bearer secret-token');
});

test.each([
  [undefined, ''],
  ['', 'Bearer '],
  ['abc', 'Bearer abc'],
])('the token %j is sent as %j', (token, header) => {
  initHttpClient(token);
  expect(http.headers).toEqual({ Authorization: header, 'Content-Type': 'application/json' });
});

test('a refusal carries status and sentence, and tells nothing secret', async () => {
  answer = json(409, '{"message":"Vous avez déjà une course en cours."}');
  const error = await failure(client.getPersonDetails({ id: 97000001 }));
  expect(error).toMatchObject({ status: 409, said: 'Vous avez déjà une course en cours.' });
  expect(error.message).toBe('GET /users/details: 409');
  expect(inspect(error) + JSON.stringify(error)).not.toMatch(/secret-token|97000001|déjà/);
});

test.each([
  ['beside its status', 'Trip begun', {}, 'Trip begun'],
  ['in the header of the app’s own server', '', { 'Status-Text': 'Trip begun' }, 'Trip begun'],
  ['nowhere', '', {}, ''],
])('what hinders a cancellation stands %s', async (_where, words, headers, said) => {
  answer = response =>
    response.writeHead(409, words, { 'Content-Type': 'application/json', ...headers }).end('{"message":"E-409"}');
  expect(await failure(client.annulerTrajet({ idTrajet: 7, motifAnnulation: 'Panne' }))).toMatchObject({ said });
});

test('a refusal names the token that was sent, also when the next driver has signed in', async () => {
  answer = response => {
    initHttpClient('next-token');
    json(401, '{"message":"Session expirée"}')(response);
  };
  expect(await failure(client.checkIfOnline())).toMatchObject({ status: 401, token: 'secret-token' });
});

test.each([
  ['dead before the reply', (response: ServerResponse) => response.destroy()],
  [
    'dead within the reply',
    (response: ServerResponse) => {
      response.writeHead(200, { 'Content-Type': 'application/json', 'Content-Length': 100 });
      response.write('{"id":', () => response.destroy());
    },
  ],
])('a connection that is %s gives a failure without a status', async (_when, die) => {
  answer = die;
  const error = await failure(client.getUserAuto());
  expect(error).toBeInstanceOf(HttpFailure);
  expect(error.status).toBeUndefined();
});

test.each([
  ['is still off the line', [false, false], false],
  // The call may have gone through it.
  ['has found a network meanwhile', [false, true], true],
  ['was on the line', [true, false], true],
])('a call without a reply may have arrived, unless the phone %s', async (_, [before, after], mayHave) => {
  const online = vi.spyOn(connectivity, 'online').mockReturnValue(before!);
  answer = response => {
    online.mockReturnValue(after!);
    response.destroy();
  };
  expect(mayHaveArrived(await failure(client.demandeRetrait({ montant: 5000 })))).toBe(mayHave);
  online.mockRestore();
});

const page = (response: ServerResponse) =>
  response.writeHead(200, { 'Content-Type': 'text/html' }).end('\n<!doctype html><title>Maintenance</title>');
test.each<[string, () => Promise<unknown>, typeof answer]>([
  ['to a tap is no yes', () => client.demarrerCourse({ courseId: 5 }), page],
  ['to a question is no "none"', () => client.getCurrentCourse({ conducteur: 1 }), page],
  [
    'behind a redirection is none either',
    () => client.demandeRetrait({ montant: 5000 }),
    response => (seen.method === 'GET' ? json(200, '{}')(response) : response.writeHead(302, { Location: '/' }).end()),
  ],
])('a page in answer %s', async (_, call, reply) => {
  answer = reply;
  const error = await failure(call());
  expect(error).toBeInstanceOf(HttpFailure);
  expect(error).toMatchObject({ status: undefined, isLost: true });
});

test.each<[string, () => Promise<unknown>]>([
  ['a reading', () => client.historiqueCourseByDate({ date: '2026-03-11' })],
  ['what a tap asks', () => client.kidwayDemandeActivation()],
  ['an invoice', () => client.sendFacture(new FormData())],
  ['a ticket with its picture', () => client.sendFeedback(new FormData())],
])('%s that a dead connection keeps is given up', async (_, call) => {
  answer = () => {};
  const limit = AbortSignal.timeout.bind(AbortSignal);
  const hurry = vi.spyOn(AbortSignal, 'timeout').mockImplementation(ms => limit(ms / 1000));
  expect(await failure(call())).toMatchObject({ isLate: true });
  hurry.mockRestore();
});

test.each([
  ['goes on is waited for, however long it takes', true, { online: true }],
  ['breaks off in silence is given up', false, { isLate: true }],
])('a reply that %s', async (_, goesOn, outcome) => {
  const limits: AbortController[] = [];
  const timeout = vi.spyOn(AbortSignal, 'timeout').mockImplementation(() => {
    limits.push(new AbortController());
    return limits.at(-1)!.signal;
  });
  let end = () => {};
  answer = response => {
    response.writeHead(200, { 'Content-Type': 'application/json' }).write('{"online":');
    end = () => response.end('true}');
  };
  const asked = client.checkIfOnline().catch((error: unknown) => error);
  // The first part has come, and with it a new limit.
  await vi.waitFor(() => expect(limits.length).toBeGreaterThan(1));
  limits.at(goesOn ? 0 : -1)!.abort(new DOMException('', 'TimeoutError'));
  if (goesOn) end();
  expect(await asked).toMatchObject(outcome);
  timeout.mockRestore();
});

test('a call that is given up says so, and a refusal that cannot be read keeps its status and quotes nothing', async () => {
  answer = () => {};
  const impatient = within(20, operations.checkIfOnline);
  expect(await failure(request(impatient, []))).toMatchObject({ status: undefined, isLate: true });
  answer = json(500, 'secret-token');
  const error = await failure(client.checkIfOnline());
  expect(error).toMatchObject({ status: 500, isLate: false });
  expect(inspect(error)).not.toContain('secret');
});

test('a reply of which nothing is read counts as a yes, whatever it holds', async () => {
  answer = json(200, '{"id":"7"}');
  await client.updateRayon({ rayon: 6 });
  await client.signUpVtc({ lastname: '', firstname: '', email: '', tel: '', indicatifTel: '', password: '' });
  await client.sendResponseFeedback({ idTicket: 7, response: 'Merci' });
  await client.reOpenFeedback({ ticketId: 7 });
});

test('an empty body is no ride in progress, but fails where a record or a list is due', async () => {
  answer = json(200, '');
  expect(await client.getCurrentCourse({ conducteur: 1 })).toBeUndefined();
  expect(await client.vtcTotalCourse()).toBeUndefined();
  expect(await client.prochainvoyageSchool()).toBeUndefined();
  for (const call of [client.getUserAuto(), client.getUserAllAuto(), client.countGain(), client.checkIfOnline()])
    expect(await failure(call)).not.toBeInstanceOf(HttpFailure);
});

test.each([
  ['[{"id":"2"}]', () => client.getUserAllAuto(), 'GET /auto_moto/list/vtc: AutoMoto.id: '],
  ['[7]', () => client.getUserAllAuto(), 'GET /auto_moto/list/vtc: AutoMoto: '],
  ['{"minimum":1}', () => client.bornesDistancesVtc(), 'GET /bornes-distances-vtc: reply.maximum: '],
  ['12.5', () => client.countGain(), 'GET /vtc-tgain: expected a whole number'],
  ['<html>', () => client.countGain(), 'GET /vtc-tgain: the reply is not JSON'],
  ['{"id":7}', () => client.loginWithHeroku({ username: '', password: '' }), 'POST /auth/login/zentaxi: '],
])('the reply %s fails and says what is wrong', async (body, call, text) => {
  answer = json(200, body);
  expect((await failure(call())).message).toContain(text);
});

test('an answer that cannot be read is reported once for each path and field, without its values', async () => {
  const report = vi.fn<(error: Error) => void>();
  vi.stubGlobal('reportError', report);
  for (const pauses of [[{}, { montant: 'secret' }], [{ montant: [] }], [{ start: 'secret' }]]) {
    answer = json(200, JSON.stringify({ pauses }));
    await failure(client.getCurrentCourse({ conducteur: 97000001 }));
  }
  vi.unstubAllGlobals();
  const place = 'GET /conducteur/course-encours: DemandeCourse.pauses';
  expect(report.mock.calls.map(([{ message }]) => message)).toEqual([
    `${place}[1].montant: expected a whole number, got a string`,
    `${place}[0].start: expected a date-time in ISO-8601, got a string`,
  ]);
});

test('one odd record spoils no list', async () => {
  const warned = vi.spyOn(console, 'warn').mockReturnValue();
  answer = json(200, '[{"id":1},{"id":"secret"},7,{"id":4}]');
  expect((await client.getUserAllAuto()).map(({ id }) => id)).toEqual([1, 4]);
  answer = json(200, '{"trajetConducteur":[{"vues":"secret"},{"id":5}],"trajetPassager":[]}');
  expect((await client.getTrajetsAvenir()).trajetConducteur.map(({ id }) => id)).toEqual([5]);
  expect(warned.mock.calls.join()).toContain('AutoMoto.id: expected a whole number');
  expect(warned.mock.calls.join()).not.toContain('secret');
  warned.mockRestore();
});

test('only an empty object says that a rating is still to be given', async () => {
  answer = json(200, '{}');
  expect(await client.checkAvis({ trajet: 1, idReceiver: 2 })).toBe(false);
  answer = json(200, '{"rating":4}');
  expect(await client.checkAvis({ trajet: 1, idReceiver: 2 })).toBe(true);
});
