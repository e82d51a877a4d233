// Pictures that the back end shows to the signed-in driver alone, kept on the phone until they sign out.
import { observable, runInAction } from 'mobx';
import { http } from '../data/http';
import { settings } from '../lib/settings';
import { files } from '../phone/files';
import { session } from './session';

/** Where our own server answers for the back end; none for a place elsewhere, which must never see the token. */
function ownAddress(address: string): string | undefined {
  if (address.startsWith('/')) return settings.apiAddress + address;
  const given = URL.canParse(address) ? new URL(address).href : '';
  const place = [settings.publicAddress, settings.apiAddress].find(place => given.startsWith(`${place}/`));
  return place && settings.apiAddress + given.slice(place.length);
}

/** Counts the changes of each picture, for whoever shows it. */
const changes = observable.map<string, number>();
const changed = (own: string) => runInAction(() => changes.set(own, (changes.get(own) ?? 0) + 1));

/** Those asked for since the app was opened, or since they were evicted. */
const asked = new Map<string, Promise<void>>();
/** What is kept for one driver is never shown to another. */
const fileName = (own: string) => `${session.user?.id} ${own}`;

async function load(own: string, isWanted: () => boolean): Promise<void> {
  const name = fileName(own);
  const headers = { Authorization: http.headers.Authorization ?? '' };
  const reply = await fetch(own, { headers, cache: 'no-store' });
  // Read in any case: a reply left unread keeps its connection, of which the browser has only a few.
  const picture = await reply.blob();
  if (!reply.ok || !picture.size || !isWanted()) return;
  await files.write(name, picture);
  changed(own);
}

/** Brings a picture up to date, once for each opening of the app; after a failure the former one stays. */
function refresh(own: string): Promise<void> {
  const before = asked.get(own);
  if (before) return before;
  const loading: Promise<void> = load(own, () => asked.get(own) === loading).catch(error => {
    console.warn(`A picture was not loaded. ${String(error)}`);
    // The next look at it asks again.
    if (asked.get(own) === loading) asked.delete(own);
  });
  asked.set(own, loading);
  return loading;
}

export const pictures = {
  ownAddress,
  /** Changes whenever the picture does. */
  version: (own: string): number => changes.get(own) ?? 0,

  async get(own: string): Promise<Blob | undefined> {
    const kept = await files.read(fileName(own));
    if (kept) return kept;
    await refresh(own);
    return files.read(fileName(own));
  },
  refresh: (path: string): Promise<void> => refresh(settings.apiAddress + path),

  /** The back end has a new one: whoever shows the picture gets it anew. */
  async evict(path: string): Promise<void> {
    const own = settings.apiAddress + path;
    asked.delete(own);
    await files.remove(fileName(own));
    changed(own);
  },
};

session.whenEnding(() => {
  asked.clear();
  return files.clear();
});
