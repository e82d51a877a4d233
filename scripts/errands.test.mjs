import { setTimeout as wait } from 'node:timers/promises';
import { beforeEach, expect, test } from 'vitest';
import { createErrands, readAll } from './errands.mjs';

const asked = (headers = {}, method = 'POST', url = '/api/wallet') => ({
  method,
  url,
  headers: { authorization: 'Bearer one', 'idempotency-key': 'a', ...headers },
});
const body = Buffer.from('{"montant":500}');

/** The replies that the back end was asked for. */
let calls;
const answer = () => ({ status: 200, headers: {}, body: Buffer.from(String(calls)) });
async function send() {
  calls += 1;
  return answer();
}
beforeEach(() => void (calls = 0));

test('whoever asks with the same id, at the same time or later, hears the first reply', async () => {
  const pass = createErrands();
  const slowly = () => wait(20).then(send);
  const replies = [pass(asked(), body, slowly), pass(asked(), body, slowly)];
  replies.push(Promise.all(replies).then(() => pass(asked(), body, slowly)));
  expect((await Promise.all(replies)).map(reply => String(reply.body))).toEqual(['1', '1', '1']);
});

test.each([
  ['another id', asked({ 'idempotency-key': 'b' }), body, 200, 2],
  ['the same id after another sign-in', asked({ authorization: 'Bearer two' }), body, 200, 1],
  ['no id', asked({ 'idempotency-key': undefined }), body, 200, 2],
  ['the same id for another amount', asked(), Buffer.from('{"montant":5000}'), 422, 1],
  ['the same id at another address', asked({}, 'POST', '/api/trajets'), body, 422, 1],
  ['the same id for another method', asked({}, 'PUT'), body, 422, 1],
  ['the same id for a question', asked({}, 'GET'), body, 200, 2],
])('%s', async (_, other, content, status, times) => {
  const pass = createErrands();
  await pass(asked(), body, send);
  expect([(await pass(other, content, send)).status, calls]).toEqual([status, times]);
});

test('whoever sends the same again from elsewhere hears the first reply, and what comes late after that is not done', async () => {
  const pass = createErrands();
  const [here, there] = ['{"latitude":6.3}', '{"latitude":6.4}'].map(place => Buffer.from(place));
  const again = id => asked({ 'idempotency-key': id, 'after-errand': id });
  await pass(asked(), here, send);
  expect([String((await pass(again('a'), there, send)).body), calls]).toEqual(['1', 1]);
  // This one has overtaken the first.
  await pass(again('b'), there, send);
  expect([(await pass(asked({ 'idempotency-key': 'b' }), here, send)).status, calls]).toEqual([422, 2]);
});

test('a form is the same one with another boundary', async () => {
  const pass = createErrands();
  const form = (boundary, photo) =>
    pass(
      asked({ 'content-type': `multipart/form-data; boundary=${boundary}` }),
      Buffer.from(`--${boundary}\r\n\r\n${photo}\r\n--${boundary}--`),
      send,
    );
  const statuses = [await form('x1', 'face'), await form('y2', 'face'), await form('z3', 'car')];
  expect([statuses.map(({ status }) => status), calls]).toEqual([[200, 200, 422], 1]);
});

test.each([
  ['a form of nothing but boundaries', 'a'],
  ['a form with an endless boundary', `${'a'.repeat(2000)}b${'a'.repeat(2000)}`],
])('%s holds up nobody else', async (_, boundary) => {
  const form = Buffer.alloc(2 ** 24, 'a');
  const begun = performance.now();
  await createErrands()(asked({ 'content-type': `multipart/form-data; boundary=${boundary}` }), form, send);
  expect(performance.now() - begun).toBeLessThan(1000);
});

test.each([
  ['what was refused stays so, however late it comes again', 409, 409],
  ['whoever had to sign in first is heard afterwards', 401, 200],
  ['so is whoever came too often', 429, 200],
])('%s', async (_, first, second) => {
  const pass = createErrands();
  await pass(asked(), body, async () => ({ ...answer(), status: first }));
  expect((await pass(asked({ authorization: 'Bearer two' }), body, send)).status).toBe(second);
});

test('what got no reply is not sent again: the back end may have heard it', async () => {
  const pass = createErrands();
  const fail = () => send().then(() => Promise.reject(new Error('ECONNRESET')));
  for (let i = 0; i < 2; i++) await expect(pass(asked(), body, fail)).rejects.toThrow('ECONNRESET');
  expect(calls).toBe(1);
});

test('the oldest replies go when they need too much room, and never what is under way', async () => {
  const pass = createErrands({ room: 5000 });
  const ask = (id, how = send) => pass(asked({ 'idempotency-key': id }), body, how);
  let end;
  const running = ask('running', () => new Promise(done => (end = () => done(send()))));
  for (const id of ['a', 'b', 'c', 'c', 'b']) await ask(id);
  expect(calls).toBe(3);
  await ask('a');
  expect(calls).toBe(4);
  const joined = ask('running');
  end();
  expect(await joined).toBe(await running);
  expect(calls).toBe(5);
  // What is known to come again would take its effect twice.
  const again = asked({ 'idempotency-key': 'b', 'after-errand': 'b' });
  await expect(pass(again, body, send)).rejects.toThrow('passed on before');
});

test('a reply waits for some minutes only', async () => {
  const pass = createErrands({ kept: 0 });
  await pass(asked(), body, send);
  await pass(asked(), body, send);
  expect(calls).toBe(2);
});

test.each([
  ['a question about what is under way waits for its end', {}, 'GET'],
  ['so does what is to take its place', { 'idempotency-key': 'b' }, 'PUT'],
])('%s', async (_, id, method) => {
  const pass = createErrands();
  const heard = [];
  let end;
  const first = pass(asked(), body, async () => {
    await new Promise(done => (end = done));
    heard.push('a');
    return answer();
  });
  const headers = { 'idempotency-key': undefined, 'after-errand': 'a', ...id };
  const second = pass(asked(headers, method), body, async () => (heard.push('b'), answer()));
  await wait(5);
  end();
  await Promise.all([first, second]);
  expect(heard).toEqual(['a', 'b']);
});

test('what comes later than the one that has taken its place is not done, and what was only asked about is', async () => {
  const pass = createErrands();
  await pass(asked({ 'idempotency-key': undefined, 'after-errand': 'a' }, 'GET'), body, send);
  expect((await pass(asked(), body, send)).status).toBe(200);
  await pass(asked({ 'idempotency-key': 'd', 'after-errand': 'c' }), body, send);
  expect([(await pass(asked({ 'idempotency-key': 'c' }), body, send)).status, calls]).toEqual([422, 3]);
});

test('what comes again to a server that has begun since may have been passed on by the one before', async () => {
  const again = asked({ 'after-errand': 'a' });
  await expect(createErrands({ begun: Date.now() })(again, body, send)).rejects.toThrow('passed on before');
  expect(calls).toBe(0);
  expect((await createErrands({ begun: Date.now() - 600_001 })(again, body, send)).status).toBe(200);
});

test('so may one in whose place something else has come to that server', async () => {
  const pass = createErrands({ begun: Date.now() });
  await pass(asked({ 'idempotency-key': 'b', 'after-errand': 'a' }), body, send);
  await expect(pass(asked({ 'after-errand': 'a' }), body, send)).rejects.toThrow('passed on before');
});

test('however many large uploads never end, a photo on a slow line arrives', async () => {
  const part = Buffer.alloc(2 ** 20);
  async function* upload(parts, end) {
    for (let i = 0; i < parts; i++) yield part;
    await end;
  }
  const later = wait(5);
  const photo = readAll(upload(3, later));
  const largest = readAll(upload(31, later));
  for (let i = 0; i < 8; i++) void readAll(upload(30, new Promise(() => {})));
  expect(await largest.then(Boolean, ({ status }) => status)).toBe(503);
  expect(await photo).toHaveLength(3 * part.length);
});
