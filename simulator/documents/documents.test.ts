// Tests what the document database does with its data; its talk with the real SDK is a browser journey.
import { describe, expect, test, vi } from 'vitest';
import { createDocuments } from './documents';
import type { Where } from './documents';
import { createStore, serverTime } from './store';

const date = new Date('2024-05-06T07:08:09.123Z');

test('plain values come back as they were written', () => {
  const documents = createDocuments();
  const data = {
    receiver: 7,
    price: 12.5,
    text: 'Zémidjan 🛵',
    date,
    seen: false,
    done: null,
    data: { users: [1, [2]] },
  };
  const id = documents.add('notificationstaxi', { ...data, absent: undefined });
  expect(documents.get(`notificationstaxi/${id}`)).toEqual(data);
  expect(documents.find('notificationstaxi')).toEqual([{ id, path: `notificationstaxi/${id}`, data }]);
});

test('an update changes single fields, also within a map, and never creates a document', () => {
  const documents = createDocuments();
  documents.set('notificationstaxi/a', { seen: false, data: { done: false, courseId: 5 } });
  documents.update('notificationstaxi/a', { 'data.done': true, used: true });
  expect(documents.get('notificationstaxi/a')).toEqual({ seen: false, used: true, data: { done: true, courseId: 5 } });
  expect(() => documents.update('notificationstaxi/b', { seen: true })).toThrow('No document to update');
  expect(documents.get('notificationstaxi/b')).toBeUndefined();
  expect(() => documents.set('notificationstaxi', {})).toThrow('not the path of a document');
});

describe('find', () => {
  const documents = createDocuments();
  documents.set('c/a', { n: 1, text: 'a', tags: [1, 2], date });
  documents.set('c/b', { n: 2.5, text: 'é', tags: [2], date: new Date(date.getTime() + 1) });
  documents.set('c/c', { n: '2', text: null, data: { done: false } });
  documents.set('c/a/c/nested', { n: 1 });
  documents.set('other/a', { n: 1 });

  test.each<[Where[], string]>([
    [[], 'a b c'],
    [[['n', '==', 1]], 'a'],
    [[['n', '>', 1]], 'b'],
    [[['n', '<=', 2.5]], 'a b'],
    [[['n', '!=', 1]], 'b c'],
    [[['text', '!=', 'a']], 'b'],
    [[['text', '==', null]], 'c'],
    [[['text', '>', 'z']], 'b'],
    [[['text', 'not-in', ['a']]], 'b'],
    [[['n', 'in', [1, '2']]], 'a c'],
    [[['tags', 'array-contains', 2]], 'a b'],
    [[['tags', 'array-contains-any', [1, 9]]], 'a'],
    [[['data.done', '==', false]], 'c'],
    [[['date', '>', date]], 'b'],
    [
      [
        ['tags', 'array-contains', 2],
        ['n', '<', 2],
      ],
      'a',
    ],
  ])('%j gives %s', (where, ids) => {
    expect(documents.find('c', where).map(({ id }) => id)).toEqual(ids.split(' '));
  });

  test('reads a sub-collection', () => {
    expect(documents.find('c/a/c').map(({ path }) => path)).toEqual(['c/a/c/nested']);
  });
});

test('a batch with one refused write changes nothing', () => {
  const store = createStore((operation, path) => operation === 'read' || path !== 'c/closed');
  const create = (name: string) => ({ update: { name, fields: {} } });
  expect(() => store.commit([create('c/open'), create('c/closed')], true)).toThrow('permissions');
  expect(store.paths()).toEqual([]);
  store.commit([create('c/closed')]);
  expect(store.paths()).toEqual(['c/closed']);
});

test('watchers hear of writes and deletions, and may write themselves', async () => {
  const documents = createDocuments();
  const heard: unknown[] = [];
  documents.watch((path, data) => {
    heard.push([path, data]);
    if (path === 'chats/question') documents.set('chats/answer', { text: 'Oui' });
  });
  documents.set('chats/question', { text: 'Bonjour' });
  await Promise.resolve();
  documents.reset();
  await Promise.resolve();
  expect(heard).toEqual([
    ['chats/question', { text: 'Bonjour' }],
    ['chats/answer', { text: 'Oui' }],
    ['chats/question', undefined],
    ['chats/answer', undefined],
  ]);
});

test('server times rise even when the clock is put back', () => {
  vi.useFakeTimers({ now: Date.now() + 1000 });
  const first = serverTime();
  vi.setSystemTime(Date.now() - 60_000);
  const second = serverTime();
  vi.useRealTimers();
  expect(second > first).toBe(true);
  expect(second).toMatch(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{6}Z$/);
});
