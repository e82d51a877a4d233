import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AppFiles } from './app-files';

const release = {
  mark: 'aaaa1111',
  ahead: ['/assets/offers-00000002.js', '/assets/rides-00000001.js', '/map/style.json?00000001'],
  others: ['/assets/wallet-00000002.js', '/assets/shop-00000002.js'],
};
const page = '<html data-release="aaaa1111"><script src="/assets/offers-00000002.js"></script></html>';

let kept: Map<string, Response>;
let asked: string[];
let serve: (name: string, signal: AbortSignal) => Response | Promise<Response>;
const files = new AppFiles(release);

beforeEach(() => {
  kept = new Map();
  asked = [];
  serve = name => new Response(name === '/' ? page : `the content of ${name}`);
  vi.stubGlobal('fetch', async (name: string, { signal }: { signal: AbortSignal }) => {
    asked.push(name);
    return serve(name, signal);
  });
  const cache = {
    match: async (name: string) => kept.get(name)?.clone(),
    put: async (name: string, file: Response) => void kept.set(name, file),
    delete: async (name: string) => kept.delete(name),
    keys: async () => [...kept.keys()].map(name => ({ url: `https://driver.example${name}` })),
  };
  vi.stubGlobal('caches', { open: async () => cache });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test.each([
  ['an error', new Response(page, { status: 502 })],
  ['an error that calls itself a page', new Response('<html>Bad gateway</html>')],
  ['the page of another release', new Response(page.replace('aaaa1111', 'bbbb2222'))],
  ['half a page', new Response(page.slice(0, 60))],
])('%s never becomes the app', async (_, answer) => {
  kept.set('/', new Response('the page so far'));
  serve = name => (name === '/' ? answer : new Response());
  await expect(files.fetchAll()).rejects.toThrow('no page of this version');
  expect(await kept.get('/')!.text()).toBe('the page so far');
});

test('a new release brings what changed on the road, in its order, and of the rest what the driver has used', async () => {
  for (const name of ['/', '/assets/rides-00000001.js', '/assets/wallet-00000001.js']) kept.set(name, new Response());
  await files.fetchAll();
  expect(asked).toEqual([
    '/assets/offers-00000002.js',
    '/map/style.json',
    '/assets/wallet-00000002.js',
    // The page comes last: until then the older one works.
    '/',
  ]);
  await files.tidy();
  expect([...kept.keys()].toSorted()).toEqual(['/', ...release.ahead, '/assets/wallet-00000002.js'].toSorted());
});

test('a screen is kept from its first use on, and an error page in its place is not', async () => {
  serve = () => new Response('<html>', { headers: { 'Content-Type': 'text/html' } });
  await files.answer('/assets/wallet-00000002.js');
  serve = () => new Response('the wallet');
  await files.answer('/assets/wallet-00000002.js');
  serve = () => Response.error();
  expect(await (await files.answer('/assets/wallet-00000002.js')).text()).toBe('the wallet');
});

test('the page of a newer version, opened while the older worker is still in charge, has its files too', async () => {
  kept.set('/assets/offers-00000003.js', new Response('the newest offers'));
  serve = () => Response.error();
  expect(await (await files.answer('/assets/offers-00000003.js')).text()).toBe('the newest offers');
});

test('a connection that has died without a word is given up for another one, a slow one is not', async () => {
  vi.useFakeTimers();
  let isFirst = true;
  const lost = (signal: AbortSignal) =>
    new Promise<Response>((_, fail) => signal.addEventListener('abort', () => fail(new Error('given up'))));
  const slow = (signal: AbortSignal) => {
    let parts = 4;
    const start = (body: ReadableStreamDefaultController) =>
      signal.addEventListener('abort', () => body.error(new Error('given up')));
    const pull = async (body: ReadableStreamDefaultController) => {
      await new Promise(done => setTimeout(done, 6000));
      if (parts--) body.enqueue(new TextEncoder().encode('part '));
      else body.close();
    };
    return new Response(new ReadableStream({ start, pull }));
  };
  serve = (_, signal) => {
    if (!isFirst) return slow(signal);
    isFirst = false;
    return lost(signal);
  };
  const answer = files.answer('/assets/offers-00000002.js');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await (await answer).text()).toBe('part part part part ');
  expect(asked).toHaveLength(2);
});
