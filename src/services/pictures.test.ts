// Tests who gets to see the driver's token, and what is kept of pictures.
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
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
  expect(fetched.mock.calls).toEqual([[avatar, { headers: { Authorization: 'Bearer secret' }, cache: 'no-store' }]]);
  const version = pictures.version(avatar);
  await pictures.evict('/me/avatar');
  expect(pictures.version(avatar)).toBeGreaterThan(version);
  reply('new');
  expect(await shown()).toBe('new');
});

test('after a lost connection the next look asks again, after a refusal it does not', async () => {
  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  expect(await shown()).toBeUndefined();
  reply('', 404);
  expect([await shown(), await shown()]).toEqual([undefined, undefined]);
  expect(fetched).toHaveBeenCalledTimes(2);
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
