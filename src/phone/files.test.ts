import { afterEach, expect, test, vi } from 'vitest';
import { files } from './files';

vi.spyOn(console, 'warn').mockReturnValue();
const kept = new Map<string, Response>();
let isFull = false;
vi.stubGlobal('caches', {
  open: async () => ({
    match: async (address: string) => kept.get(address)?.clone(),
    put: async (address: string, reply: Response) => {
      if (isFull) throw new DOMException('Quota exceeded.', 'QuotaExceededError');
      kept.delete(address);
      kept.set(address, reply);
    },
    delete: async (address: string) => kept.delete(address),
    keys: async () => [...kept.keys()].map(address => new Request(`http://localhost${address}`)),
  }),
  delete: async () => kept.clear(),
});
const read = async () => (await files.read('photo'))?.text();
afterEach(() => files.clear());

test('a full phone gives back what it could not keep, as long as the app is open', async () => {
  await files.write('photo', new Blob(['old']));
  isFull = true;
  await files.write('photo', new Blob(['new']));
  expect(await read()).toBe('new');
  isFull = false;
  await files.write('photo', new Blob(['newest']));
  expect(await read()).toBe('newest');
});

test('the newest files stay, one that was written again is new, and what begins as asked stays however old it is', async () => {
  const names = ['7 http://localhost/me/avatar', 'photo', 'old', 'new'];
  for (const name of [...names, 'photo']) await files.write(name, new Blob([name]));
  await files.keepNewest(2, ['7 http://localhost/me/']);
  const left = await Promise.all(names.map(async name => (await files.read(name))?.text()));
  expect(left).toEqual([names[0], 'photo', undefined, 'new']);
});

test.each([
  ['removed', () => files.remove('photo')],
  ['cleared away with all others', () => files.clear()],
])('nothing is left of a file that was %s, on a full phone either', async (_, forget) => {
  await files.write('photo', new Blob(['old']));
  isFull = true;
  await files.write('photo', new Blob(['new']));
  isFull = false;
  await forget();
  expect(await read()).toBeUndefined();
});
