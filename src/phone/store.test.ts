import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { preferences, secureStore } from './store';

const stores = { preferences, secureStore };

test.each(Object.entries(stores))('%s keeps, changes and forgets a value', async (_name, store) => {
  expect(await store.get('user')).toBeUndefined();
  await store.set('user', { id: 7, tags: ['a'] });
  expect(await store.get('user')).toEqual({ id: 7, tags: ['a'] });
  await store.set('none', undefined);
  expect(await store.get('none')).toBeUndefined();
  await store.remove('user');
  expect(await store.get('user')).toBeUndefined();
});

test.each(Object.entries(stores))('%s loses no change made at the same time', async (_name, store) => {
  const add = () => store.update<number>('count', (old = 0) => old + 1);
  const results = await Promise.all(Array.from({ length: 20 }, add));
  expect(await store.get('count')).toBe(20);
  expect(results.toSorted((a, b) => a - b)).toEqual(Array.from({ length: 20 }, (_, i) => i + 1));
});

test.each(Object.entries(stores))('%s keeps the old value when a change fails', async (_name, store) => {
  await store.set('name', 'Afi');
  const failing = store.update('name', () => {
    throw new Error('no');
  });
  await expect(failing).rejects.toThrow('no');
  expect(await store.get('name')).toBe('Afi');
});

test.each(Object.entries(stores))('%s tells of a write once it can be read', async (_name, store) => {
  const seen: unknown[] = [];
  const stop = store.watch(async key => seen.push(key, await store.get(key)));
  await store.set('online', true);
  await vi.waitFor(() => expect(seen).toEqual(['online', true]));
  stop();
});

/** A phone on which the app finds the database like this; the app has just started. */
const troubles = {
  'is full': () =>
    vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore) {
      this.transaction.abort();
      return {} as IDBRequest<IDBValidKey>;
    }),
  'keeps nothing at all': () =>
    vi.spyOn(indexedDB, 'open').mockImplementation(() => {
      throw new DOMException('Refused', 'SecurityError');
    }),
};
test.each(Object.entries(troubles))('the app works on a phone that %s', async (_name, begin) => {
  vi.resetModules();
  const told = vi.spyOn(console, 'warn').mockReturnValue();
  const trouble = begin();
  for (const store of Object.values(await import('./store'))) {
    const add = () => store.update<number>('rides', (old = 0) => old + 1);
    await add();
    expect(await add()).toBe(2);
    expect(await store.get('rides')).toBe(2);
    expect(store.lasts('rides')).toBe(false);
    await store.remove('rides');
    expect(await store.get('rides')).toBeUndefined();
  }
  expect(told).toHaveBeenCalled();
  trouble.mockRestore();
  told.mockRestore();
});

const openDatabase = () =>
  new Promise<IDBDatabase>(resolve => {
    const request = indexedDB.open('phone');
    request.onsuccess = () => resolve(request.result);
  });

test('a secret whose key is gone counts as none, and a new one is kept', async () => {
  await secureStore.set('pwd_driver', 'Secret-123');
  (await openDatabase()).transaction('keys', 'readwrite').objectStore('keys').clear();
  expect(await secureStore.get('pwd_driver')).toBeUndefined();
  await secureStore.set('pwd_driver', 'Secret-456');
  expect(await secureStore.get('pwd_driver')).toBe('Secret-456');
});

test('secrets lie sealed in the database', async () => {
  await secureStore.set('pwd_driver', 'Secret-123');
  const database = await openDatabase();
  const raw = await new Promise<{ data: ArrayBuffer }>(resolve => {
    const request = database.transaction('secrets').objectStore('secrets').get('pwd_driver');
    request.onsuccess = () => resolve(request.result);
  });
  expect(raw.data.byteLength).toBeGreaterThan(0);
  expect(Buffer.from(raw.data).toString('latin1')).not.toContain('Secret');
});
