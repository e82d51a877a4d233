// What the app remembers on this phone, shared by all its contexts: plain preferences and sealed secrets.
import { ports } from './ports';

export interface Store {
  get<T = unknown>(key: string): Promise<T | undefined>;
  set(key: string, value: unknown): Promise<void>;
  remove(key: string): Promise<void>;
  /** Changes a value in one step over all contexts and gives the new one; `change` may run more than once. */
  update<T>(key: string, change: (old: T | undefined) => T): Promise<T>;
  /** Whether a value outlives this run of the app: a full phone keeps nothing new. */
  lasts(key: string): boolean;
  /** Tells each written key, whichever context wrote it. Returns the function that stops it. */
  watch(listener: (key: string) => void): () => void;
}

type Table = 'preferences' | 'secrets' | 'keys';

let database: Promise<IDBDatabase> | undefined;
/** A database that has never opened holds nothing. */
let hasOpened = false;
/** What a full phone, or one that keeps nothing, has refused: it lasts as long as this context, so that the driver can work. */
const refused = new Map<string, unknown>();

function open(): Promise<IDBDatabase> {
  database ??= new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('phone', 1);
    request.onupgradeneeded = () => {
      for (const table of ['preferences', 'secrets', 'keys'] satisfies Table[]) request.result.createObjectStore(table);
    };
    request.onerror = () => reject(request.error);
    request.onsuccess = () => {
      hasOpened = true;
      // The browser may close it at any time, when the driver clears the site's data for example.
      request.result.onclose = () => (database = undefined);
      request.result.onversionchange = () => {
        request.result.close();
        database = undefined;
      };
      resolve(request.result);
    };
  }).catch(error => {
    database = undefined;
    throw error;
  });
  return database;
}

/** Settles only when the transaction is complete, so that whoever is told of a write finds it. */
async function run<T>(table: Table, mode: IDBTransactionMode, ask: (rows: IDBObjectStore) => IDBRequest<T>) {
  const opened = await open();
  return new Promise<T>((resolve, reject) => {
    const transaction = opened.transaction(table, mode, { durability: 'relaxed' });
    const request = ask(transaction.objectStore(table));
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error);
  });
}

const nothing = (error: unknown) => {
  if (hasOpened) throw error;
  return undefined;
};

async function read(table: Table, key: string): Promise<unknown> {
  const place = `${table} ${key}`;
  return refused.get(place) ?? run(table, 'readonly', rows => rows.get(key)).catch(nothing);
}

async function drop(table: Table, key: string): Promise<void> {
  refused.delete(`${table} ${key}`);
  await run(table, 'readwrite', rows => rows.delete(key)).catch(nothing);
  ports.send(written(table), key);
}

/** Reads and writes in one transaction, which no other context can come between. */
async function change<T>(table: Table, key: string, next: (old: unknown) => T): Promise<T> {
  const place = `${table} ${key}`;
  let made: { value: T } | undefined;
  let failure: unknown;
  try {
    await run(table, 'readwrite', rows => {
      const request = rows.get(key);
      request.onsuccess = () => {
        try {
          made = { value: next(refused.get(place) ?? request.result) };
          rows.put(made.value, key);
        } catch (error) {
          failure = error;
          rows.transaction.abort();
        }
      };
      return request;
    });
    refused.delete(place);
  } catch (error) {
    if (failure !== undefined) throw failure;
    if (!made) nothing(error);
    console.warn(`The phone does not keep "${key}" beyond this run of the app. ${String(error)}`);
    made ??= { value: next(refused.get(place)) };
    refused.set(place, made.value);
  }
  ports.send(written(table), key);
  return made!.value;
}

const written = (table: Table) => `written-${table}`;
const watch = (table: Table) => (listener: (key: string) => void) => ports.listen(written(table), listener);

/** Takes whatever IndexedDB takes: texts, numbers, lists, plain records, bytes, keys. */
export const preferences: Store = {
  get: async <T>(key: string) => (await read('preferences', key)) as T | undefined,
  set: async (key, value) => void (await change('preferences', key, () => value)),
  remove: key => drop('preferences', key),
  update: <T>(key: string, next: (old: T | undefined) => T) =>
    change('preferences', key, old => next(old as T | undefined)),
  lasts: key => !refused.has(`preferences ${key}`),
  watch: watch('preferences'),
};

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/** The key never leaves the browser, which lets nobody read its bytes; the first context to need it makes it. */
async function sealingKey(): Promise<CryptoKey> {
  const kept = (await read('keys', 'secrets')) as CryptoKey | undefined;
  if (kept) return kept;
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
  return change('keys', 'secrets', old => (old as CryptoKey | undefined) ?? made);
}

async function seal(value: unknown): Promise<Sealed> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const text = new TextEncoder().encode(JSON.stringify({ value }));
  return { iv, data: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await sealingKey(), text) };
}

async function unseal(sealed: Sealed | undefined): Promise<unknown> {
  if (!sealed) return undefined;
  const key = await sealingKey();
  // A phone that was full may have kept the secret without its key: then it is lost, and must not bar the way to a new one.
  const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.iv }, key, sealed.data).catch(() => undefined);
  return text && JSON.parse(new TextDecoder().decode(text)).value;
}

/** Takes what JSON takes, and keeps it sealed. */
export const secureStore: Store = {
  get: async <T>(key: string) => (await unseal((await read('secrets', key)) as Sealed | undefined)) as T | undefined,
  async set(key, value) {
    const sealed = await seal(value);
    await change('secrets', key, () => sealed);
  },
  remove: key => drop('secrets', key),
  async update<T>(key: string, next: (old: T | undefined) => T) {
    // Sealing takes longer than a transaction may last: begin again when somebody else has written meanwhile.
    for (;;) {
      const before = (await read('secrets', key)) as Sealed | undefined;
      const value = next((await unseal(before)) as T | undefined);
      const sealed = await seal(value);
      const now = await change('secrets', key, old =>
        String((old as Sealed | undefined)?.iv) === String(before?.iv) ? sealed : old,
      );
      if (now === sealed) return value;
    }
  },
  // Without the key that seals it, a secret is lost.
  lasts: key => !refused.has(`secrets ${key}`) && !refused.has('keys secrets'),
  watch: watch('secrets'),
};
