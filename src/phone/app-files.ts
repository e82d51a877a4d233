// The app's own files, as the service worker keeps them: the phone starts without a network, and fetches only what is new.
import { clock } from './clock';

/** What the build tells of a release. */
export interface Release {
  /** Stands in this release's page, and in no other. */
  mark: string;
  /** What a driver needs on the road, in the order in which it is fetched ahead. Every name changes with the file's content. */
  ahead: string[];
  /** What the phone keeps from its first use on. */
  others: string[];
}

/** What the page asks for: files with a name of their own carry the mark of their content behind it. */
const pathOf = (name: string) => name.split('?', 1)[0]!;
/** What stays when a file's content changes. */
const lastingName = (name: string) => pathOf(name).replace(/-[\w-]{8}(?=\.\w+$)/, '');

/** So long without a sign of life, in ms, and a connection counts as dead. */
const SILENCE = 8000;
/** The last sign of life of any file: on a slow line they wait for each other. */
let heard = 0;

async function fetchOnce(name: string): Promise<Response> {
  const begun = clock.now();
  const dead = new AbortController();
  const stop = clock.every(1000, () => clock.now() - Math.max(begun, heard) > SILENCE && dead.abort());
  const hear = () => void (heard = clock.now());
  try {
    // The page has just had them by these names: then they cost nothing.
    const cache = name.startsWith('/assets/') ? 'default' : 'no-cache';
    const answer = await fetch(pathOf(name), { cache, signal: dead.signal });
    hear();
    // All of it, and then as it came: with a copy of ours the browser would not keep the compiled code.
    await answer.clone().body?.pipeTo(new WritableStream({ write: hear }));
    return answer;
  } finally {
    stop();
  }
}

/** A connection that has died without a word costs no more than one try. */
const fetchWhole = (name: string) => fetchOnce(name).catch(() => fetchOnce(name));

/** A server in trouble, or one without the file, may answer with a page of its own. */
const isFile = ({ ok, headers }: Response) => ok && !headers.get('Content-Type')?.startsWith('text/html');

const open = () => caches.open('app');
async function keptNames(): Promise<string[]> {
  const requests = await (await open()).keys();
  return requests.map(({ url }) => url.slice(new URL(url).origin.length));
}

export class AppFiles {
  readonly #release: Release;
  readonly #all: string[];

  constructor(release: Release) {
    this.#release = release;
    this.#all = [...release.ahead, ...release.others];
  }

  /** The phone's copy; without one the file itself, which is kept from then on. */
  async answer(path: string): Promise<Response> {
    // A newer version's page may have been opened before its own worker was free to answer it.
    const name = this.#all.find(listed => pathOf(listed) === path) ?? path;
    const cache = await open();
    const kept = await cache.match(name, { ignoreVary: true });
    if (kept) return kept;
    const found = await fetchWhole(name);
    // A phone without room for it works all the same.
    if (isFile(found)) cache.put(name, found.clone()).catch(() => undefined);
    return found;
  }

  /** Brings the page with all that it asks for at once. It comes last: the one kept so far works until everything is here. */
  async fetchPage(): Promise<void> {
    const page = await fetchWhole('/');
    const text = await page.clone().text();
    // An error page would be the app from then on, and the page of another release names what is not here.
    if (!page.ok || !text.includes(this.#release.mark) || !text.includes('</html>')) {
      throw new Error('The server has no page of this version.');
    }
    // It lists all other files too.
    const asked = text.replace(/<script type="importmap">.*?<\/script>/s, '');
    await this.#fetch(this.#release.ahead.filter(name => asked.includes(pathOf(name))));
    await (await open()).put('/', page);
  }

  async fetchAll(): Promise<void> {
    // What the driver has used of the older version stays on the phone.
    const used = new Set((await keptNames()).map(lastingName));
    await this.#fetch([...this.#release.ahead, ...this.#release.others.filter(name => used.has(lastingName(name)))]);
    await this.fetchPage();
  }

  /** Goes on where an earlier start has ended. */
  async complete(): Promise<void> {
    const kept = await keptNames();
    if (!['/', ...this.#release.ahead].every(name => kept.includes(name))) await this.fetchAll();
  }

  /** For when no page of the older version is open any more. */
  async tidy(): Promise<void> {
    const cache = await open();
    for (const name of await keptNames()) if (name !== '/' && !this.#all.includes(name)) await cache.delete(name);
  }

  /** One file at a time: what the driver waits for comes first. */
  async #fetch(names: string[]): Promise<void> {
    const cache = await open();
    const kept = await keptNames();
    for (const name of names.filter(name => !kept.includes(name))) {
      const found = await fetchWhole(name);
      if (!isFile(found)) throw new Error(`The server has no ${name}.`);
      await cache.put(name, found);
    }
  }
}
