// Tests who gets to see the driver's token, and what is kept of pictures.
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { files } from '../phone/files';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { pictures } from './pictures';
import { session } from './session';

simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();
const fetched = vi.spyOn(globalThis, 'fetch');
const reply = (text: string, status = 200) => fetched.mockResolvedValueOnce(new Response(text, { status }));
const avatar = 'http://localhost/api/me/avatar';
const shown = async () => (await pictures.get(avatar))?.text();

beforeEach(() => session.start(User.fromJson({ id: 7, tokenSalt: 'secret' })));
afterEach(async () => {
  await session.end();
  fetched.mockReset();
});

test.each([
  ['/me/avatar', avatar],
  [avatar, avatar],
  ['http://localhost/api/../simulator', undefined],
  ['http://localhost.evil.example/api/me/avatar', undefined],
  ['http://localhost@evil.example/api/me/avatar', undefined],
  ['//evil.example/me/avatar', 'http://localhost/api//evil.example/me/avatar'],
  ['no address', undefined],
])('%s is asked for at %s', (address, own) => {
  expect(pictures.ownAddress(address)).toBe(own);
});

test('a picture is fetched once with the token, and anew when it was evicted', async () => {
  reply('old');
  expect([await shown(), await shown()]).toEqual(['old', 'old']);
  const sent = { headers: { Authorization: 'Bearer secret' }, cache: 'no-store' };
  expect(fetched.mock.calls).toEqual([[avatar, expect.objectContaining(sent)]]);
  const version = pictures.version(avatar);
  await pictures.evict('/me/avatar');
  expect(pictures.version(avatar)).toBeGreaterThan(version);
  reply('new');
  expect(await shown()).toBe('new');
});

test('a picture that was just sent takes the place of the kept one, and of an older one on its way', async () => {
  reply('old');
  await shown();
  await pictures.evict(avatar);
  let answer!: (reply: Response) => void;
  fetched.mockReturnValueOnce(new Promise(done => (answer = done)));
  const late = pictures.refresh('/me/avatar');
  await pictures.replace('/me/avatar', new Blob(['new']));
  answer(new Response('old'));
  await late;
  expect([await shown(), await (await pictures.get(avatar, false))?.text()]).toEqual(['new', 'new']);
  expect(fetched).toHaveBeenCalledTimes(2);
});

test('a picture that is not to be kept leaves nothing on the phone', async () => {
  const write = vi.spyOn(files, 'write');
  reply('a child');
  for (let look = 0; look < 2; look++) expect(await (await pictures.get(avatar, false))?.text()).toBe('a child');
  expect([fetched.mock.calls.length, write.mock.calls.length]).toEqual([1, 0]);
});

test('after a lost connection the next look asks again, after a refusal it does not', async () => {
  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  expect(await shown()).toBeUndefined();
  reply('', 404);
  expect([await shown(), await shown()]).toEqual([undefined, undefined]);
  expect(fetched).toHaveBeenCalledTimes(2);
});

test.each([
  ['goes on is waited for, however long it takes', true, 'a photo'],
  ['breaks off in silence is given up', false, undefined],
])('a picture that %s', async (_, goesOn, seen) => {
  const limits: AbortController[] = [];
  const timeout = vi.spyOn(AbortSignal, 'timeout').mockImplementation(() => {
    limits.push(new AbortController());
    return limits.at(-1)!.signal;
  });
  let body!: ReadableStreamDefaultController<Uint8Array>;
  fetched.mockImplementationOnce(async (_, { signal } = {}) => {
    signal!.onabort = () => body.error(signal!.reason);
    return new Response(new ReadableStream({ start: controller => void (body = controller) }));
  });
  const looked = shown();
  await vi.waitFor(() => body.enqueue(new TextEncoder().encode('a photo')));
  // A part has come, and with it a new limit.
  await vi.waitFor(() => expect(limits.length).toBeGreaterThan(1));
  limits.at(goesOn ? 0 : -1)!.abort();
  if (goesOn) body.close();
  expect(await looked).toBe(seen);
  timeout.mockRestore();
});

test('however many faces have come since, the photos and papers of the driver and their vehicles stay', async () => {
  const own = ['/me/cni', '/auto_moto/get_assurance', '/auto_moto_second/get_picture/3'];
  const sent = [...own, '/files/face'];
  for (const path of sent) await pictures.replace(path, new Blob([path]));
  for (let face = 0; face < 500; face++) await files.write(`face ${face}`, new Blob());
  await pictures.tidy();
  const left = sent.map(async path => (await pictures.get(`http://localhost/api${path}`))?.text());
  expect(await Promise.all(left)).toEqual([...own, undefined]);
});

test('nobody sees what was fetched for another driver', async () => {
  let answer!: (reply: Response) => void;
  fetched.mockReturnValueOnce(new Promise(done => (answer = done)));
  const late = pictures.refresh('/me/avatar');
  await session.end();
  await session.start(User.fromJson({ id: 8, tokenSalt: 'other' }));
  answer(new Response('theirs'));
  await late;
  reply('', 404);
  expect(await shown()).toBeUndefined();
});
