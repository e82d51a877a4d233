// Pictures that the back end shows to the signed-in driver alone, kept on the phone until they sign out.
import { observable } from 'mobx';
import { http } from '../data/http';
import { readAddress } from '../lib/address';
import { settings } from '../lib/settings';
import { files } from '../phone/files';
import { session } from './session';

/** Where our own server answers for the back end; none for a place elsewhere, which must never see the token. */
function ownAddress(address: string): string | undefined {
  if (address.startsWith('/')) return settings.apiAddress + address;
  const given = readAddress(address)?.href ?? '';
  const place = [settings.publicAddress, settings.apiAddress].find(place => given.startsWith(`${place}/`));
  return place && settings.apiAddress + given.slice(place.length);
}

/** Counts the changes of each picture, for whoever shows it. */
const changes = observable.map<string, number>();
const changed = (own: string) => changes.set(own, (changes.get(own) ?? 0) + 1);

/** None when the back end has none. */
async function download(own: string): Promise<Blob | undefined> {
  const headers = { Authorization: http.headers.Authorization ?? '' };
  const limit = new AbortController();
  let last: AbortSignal;
  /** Only silence ends it: a large photo takes a slow line as long as it needs. */
  const hear = () => {
    const begun = (last = AbortSignal.timeout(60_000));
    begun.onabort = () => begun === last && limit.abort(begun.reason);
  };
  hear();
  const reply = await fetch(own, { headers, cache: 'no-store', signal: limit.signal });
  const parts = reply.clone().body?.pipeTo(new WritableStream({ write: hear }));
  // Read in any case: a reply left unread keeps its connection, of which the browser has only a few.
  const [picture] = await Promise.all([reply.blob(), parts]);
  return reply.ok && picture.size ? picture : undefined;
}

/** Runs a loading once for each picture; after a lost connection the next look at it asks again. */
function once<T>(load: (own: string, isWanted: () => boolean) => Promise<T>) {
  const asked = new Map<string, Promise<T | undefined>>();
  session.whenEnding(() => asked.clear());
  return {
    get(own: string): Promise<T | undefined> {
      const before = asked.get(own);
      if (before) return before;
      const isWanted = () => asked.get(own) === loading;
      const loading: Promise<T | undefined> = load(own, isWanted).catch(error => {
        console.warn(`A picture was not loaded. ${String(error)}`);
        if (isWanted()) asked.delete(own);
        return undefined;
      });
      asked.set(own, loading);
      return loading;
    },
    /** What is on its way no longer counts. */
    set: (own: string, result: T) => void asked.set(own, Promise.resolve(result)),
    forget: (own: string) => void asked.delete(own),
  };
}

/** What is kept for one driver is never shown to another. */
const fileName = (own: string) => `${session.user?.id} ${own}`;
/** Brings the kept picture up to date, once for each opening of the app; after a failure the former one stays. */
const kept = once<void>(async (own, isWanted) => {
  const name = fileName(own);
  const picture = await download(own);
  if (!picture || !isWanted()) return;
  await files.write(name, picture);
  changed(own);
});
/** Those that leave nothing behind on the phone. */
const held = once(download);

/** The names are whole addresses or paths of the back end; nothing happens with a picture from elsewhere. */
const withOwn = (use: (own: string) => Promise<void>) => async (address: string) => {
  const own = ownAddress(address);
  if (own) await use(own);
};

/** In a year the driver is shown thousands of faces, which would fill the phone. */
const MOST = 500;
/** Below these the back end has the photos and papers of the driver and of their vehicles, those for rent, too. */
const OWN = ['/me/', '/auto_moto'];
let tidied: Promise<void> | undefined;

export const pictures = {
  ownAddress,
  /** Once for each opening of the app, before it has fetched many. The driver's own stay, also where no newer ones came. */
  tidy: (): Promise<void> =>
    (tidied ??= files
      .keepNewest(
        MOST,
        OWN.map(path => fileName(settings.apiAddress + path)),
      )
      .catch(console.warn)),
  /** Changes whenever the picture does. */
  version: (own: string): number => changes.get(own) ?? 0,

  /** One that is not to be kept stays in memory, as long as the app is open. */
  async get(own: string, isKept = true): Promise<Blob | undefined> {
    if (!isKept) return held.get(own);
    const found = await files.read(fileName(own));
    if (found) return found;
    await kept.get(own);
    return files.read(fileName(own));
  },
  refresh: withOwn(kept.get),

  /** The driver has just sent this one: it is shown at once, and need not come back over the network. */
  replace: (address: string, picture: Blob): Promise<void> =>
    withOwn(async own => {
      kept.set(own, undefined);
      held.set(own, picture);
      await files.write(fileName(own), picture);
      changed(own);
    })(address),

  /** The back end has a new one: whoever shows the picture gets it anew. */
  evict: withOwn(async own => {
    kept.forget(own);
    held.forget(own);
    await files.remove(fileName(own));
    changed(own);
  }),
};

session.whenEnding(() => files.clear());
