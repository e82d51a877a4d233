// Tests conversations, notifications and push tokens with the real SDK against the simulator's database.
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import 'fake-indexeddb/auto';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { createDocuments } from '../../../simulator/documents/documents';
import { hearPlatform } from '../../lib/platform-time';
import { clock } from '../../phone/clock';
import { push } from '../../phone/push';
import { User } from '../../records/account';
import type { Message } from './queries';

// Under Node the SDK would take its build for servers, which speaks another protocol.
vi.mock('firebase/firestore', () => vi.importActual('../../../node_modules/@firebase/firestore/dist/index.esm.js'));

/** The paths that begin like one of these are refused. */
let refused: string[] = [];
const documents = createDocuments({ allow: (_, path) => !refused.some(start => path.startsWith(start)) });
const server = createServer((request, response) => void documents.handle(request, response));
await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
const host = `127.0.0.1:${(server.address() as AddressInfo).port}`;
vi.stubGlobal('location', { host, origin: `http://${host}`, protocol: 'http:' });
const { FirebaseAPI, isRecent, unread } = await import('./FirebaseAPI');
const { once, openDatabase, stopLive } = await import('./database');
const { queries } = await import('./queries');
const { disableNetwork, enableNetwork, terminate } = await import('firebase/firestore');
const { remembered } = await import('../store/remembered');
const { read } = await import('../store/keys');

const [me, other] = [7, 8];
const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000);
const message = (sender: number, date = new Date(), seen = false) => ({ text: 'Bonjour', date, seen, sender });

beforeEach(() => {
  stopLive();
  documents.reset();
});
afterAll(async () => {
  await terminate((await openDatabase()).db);
  documents.close();
  server.close();
});

test('a conversation is found whoever began it, and made only when there is none', async () => {
  expect(await FirebaseAPI.checkIfChatAlreadyExists(me, other)).toBe('');
  const id = await FirebaseAPI.createChat([other, me]);
  await vi.waitFor(() => expect(documents.get(`messages/${id}`)).toEqual({ users: [other, me] }));
  expect(await FirebaseAPI.checkIfChatAlreadyExists(me, other)).toBe(id);
  expect(await FirebaseAPI.checkIfChatAlreadyExists(other, me)).toBe(id);
  expect(await FirebaseAPI.checkIfChatAlreadyExists(me, 9)).toBe('');
});

test('a conversation that never arrived is made again, and one that did stays as it is', async () => {
  const known = { users: [other, me], archivedFor: [me] };
  documents.set('messages/known', known);
  FirebaseAPI.keepChat('known', [me, other]);
  FirebaseAPI.keepChat('lost', [me, other]);
  await vi.waitFor(() => expect(documents.get('messages/lost')).toEqual({ users: [me, other] }));
  expect(documents.get('messages/known')).toEqual(known);
});

test('what was written just now is recent, also on a phone whose clock is five days ahead', () => {
  hearPlatform(hoursAgo(120).toUTCString(), Date.now());
  expect([120, 214, 217].map(hours => isRecent(message(me, hoursAgo(hours)) as Message))).toEqual([true, true, false]);
  hearPlatform(hoursAgo(0).toUTCString(), Date.now());
});

test('only conversations with a message of the last days are listed', async () => {
  const newest = { a: 0, b: 95, c: 97, future: -2 };
  for (const [id, hours] of Object.entries(newest)) {
    documents.set(`messages/${id}`, { users: [me, other] });
    documents.add(`messages/${id}/chats`, message(other, hoursAgo(hours)));
    documents.add(`messages/${id}/chats`, message(me, hoursAgo(500)));
  }
  documents.set('messages/empty', { users: [me, other] });
  documents.set('messages/odd', { users: [me, other] });
  documents.add('messages/odd/chats', { ...message(other), date: 'hier' });
  documents.set('messages/refused', { users: [me, other] });
  refused = ['messages/refused/'];
  vi.spyOn(console, 'warn').mockReturnValue();
  const chats = await FirebaseAPI.getUserChats(me);
  refused = [];
  expect(chats.map(({ id }) => id)).toEqual(['a', 'b', 'future']);
});

test('the inbox does not wait until the bell has looked into years of conversations', async () => {
  const years = Array.from({ length: 200 }, (_, index) => `old ${index}`);
  for (const id of years) documents.add(`messages/${id}/chats`, message(other, hoursAgo(500)));
  documents.set('messages/new', { users: [me, other] });
  documents.add('messages/new/chats', message(other));
  const isLookedInto = vi.fn();
  const bell = Promise.all(years.map(id => FirebaseAPI.isQuiet(id).then(isLookedInto)));
  expect((await FirebaseAPI.getUserChats(me)).map(({ id }) => id)).toEqual(['new']);
  expect(isLookedInto.mock.calls.length).toBeLessThan(years.length);
  await bell;
  expect(isLookedInto.mock.calls.flat()).toEqual(years.map(() => true));
});

test('unread messages are followed live until they are read, and no longer than the session', async () => {
  documents.add('messages/talk/chats', message(me));
  documents.add('messages/talk/chats', message(other, hoursAgo(1)));
  const counts: number[] = [];
  FirebaseAPI.getUnreadMessage('talk', me).listen(messages => counts.push(messages.length));
  await vi.waitFor(() => expect(counts).toEqual([1]));
  documents.add('messages/talk/chats', message(other));
  await vi.waitFor(() => expect(counts).toEqual([1, 2]));
  await FirebaseAPI.readNotification('talk', me);
  // All at once: in a long conversation each further step would draw it anew.
  await vi.waitFor(() => expect(counts).toEqual([1, 2, 0]));
  // The phone counts them as read at once, the database hears of it a moment later.
  const unseen = () => documents.find('messages/talk/chats', [['seen', '==', false]]).map(({ data }) => data.sender);
  await vi.waitFor(() => expect(unseen()).toEqual([me]));

  stopLive();
  const told = counts.length;
  documents.add('messages/talk/chats', message(other));
  await FirebaseAPI.getUserChats(me);
  expect(counts).toHaveLength(told);
});

test('a live query that the database has refused once goes on by itself', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const wait = vi.spyOn(clock, 'after').mockReturnValue(() => {});
  documents.add('messages/talk/chats', message(other));
  const told = vi.fn();
  const failed = vi.fn();
  refused = [''];
  FirebaseAPI.getUnreadMessage('talk', me).listen(told, failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledTimes(1));
  refused = [];
  const [ms, again] = wait.mock.lastCall!;
  expect([ms, told.mock.calls]).toEqual([10_000, []]);
  again();
  await vi.waitFor(() => expect(told).toHaveBeenCalledTimes(1));
  wait.mockRestore();
});

test('dates come as dates, however deep they lie', async () => {
  const date = new Date(2026, 2, 1);
  documents.set('notificationstaxi/a', { receiver: me, date, data: { stops: [{ at: date }] } });
  const told = new Promise(resolve => FirebaseAPI.listenToMessagestate('a').listen(resolve));
  expect(await told).toEqual({ id: 'a', receiver: me, date, data: { stops: [{ at: date }] } });
});

test('what another app has written in place of a text is left out, and a number is a text', async () => {
  const given = ['Bonjour', 25, { fr: 'Bonjour' }, ['Bonjour'], true, null];
  given.forEach((text, index) => documents.set(`messages/odd/chats/${index}`, { text, date: new Date(index) }));
  const told = new Promise<Message[]>(resolve => FirebaseAPI.listenChat('odd').listen(resolve));
  expect((await told).map(({ text }) => text)).toEqual(['Bonjour', '25', ...Array(4).fill(undefined)]);
});

test('a document that names another one spoils no list', async () => {
  const { db, doc, setDoc } = await openDatabase();
  await setDoc(doc(db, 'messages', 'odd'), { users: [me, other], trip: doc(db, 'trips', '3') });
  expect(await FirebaseAPI.checkIfChatAlreadyExists(me, other)).toBe('odd');
});

test('a message is told at once, and again when it has reached the store', async () => {
  const { db, doc, setDoc } = await openDatabase();
  const pending: (true | undefined)[][] = [];
  documents.add('messages/sent/chats', message(other, hoursAgo(1)));
  FirebaseAPI.listenChat('sent').listen(messages => pending.push(messages.map(({ isPending }) => isPending)));
  await vi.waitFor(() => expect(pending).toEqual([[undefined]]));
  await disableNetwork(db);
  void setDoc(doc(db, 'messages/sent/chats', 'new'), message(me));
  await vi.waitFor(() => expect(pending.at(-1)).toEqual([undefined, true]));
  await enableNetwork(db);
  await vi.waitFor(() => expect(pending.at(-1)).toEqual([undefined, undefined]));
});

test('a document is missing only once the database has said so', async () => {
  const { db } = await openDatabase();
  const told = vi.fn();
  await disableNetwork(db);
  FirebaseAPI.getUserName(other).listen(told);
  await new Promise(done => setTimeout(done, 50));
  expect(told).not.toHaveBeenCalled();
  await enableNetwork(db);
  await vi.waitFor(() => expect(told).toHaveBeenCalledExactlyOnceWith(undefined));
});

test('archiving keeps what the other person has archived', async () => {
  documents.set('messages/a', { users: [me, other], archivedFor: [other] });
  const archived = () => documents.get('messages/a')!.archivedFor;
  await FirebaseAPI.archiveChat('a', me);
  await vi.waitFor(() => expect(archived()).toEqual([other, me]));
  await FirebaseAPI.archiveChat('a', me);
  await vi.waitFor(() => expect(archived()).toEqual([other, me, me]));
  await expect(FirebaseAPI.archiveChat('missing', me)).rejects.toThrow('no such');
});

test('notifications are hidden and answered, and none is made by it', async () => {
  for (const [id, receiver] of Object.entries({ a: me, b: me, c: other }))
    documents.set(`notificationstaxi/${id}`, { receiver, seen: false, date: new Date() });
  await FirebaseAPI.markAsUsed('a');
  await vi.waitFor(() => expect(documents.get('notificationstaxi/a')).toMatchObject({ used: true }));
  await expect(FirebaseAPI.archiveNotification('missing')).rejects.toThrow('no such');
  await FirebaseAPI.removeUserChats(me);
  const visible = () => documents.find('notificationstaxi').map(({ data }) => data.visible);
  await vi.waitFor(() => expect(visible()).toEqual([false, false, undefined]));
});

test('what is put away stays unread for its sender, and one conversation that is refused holds back no other', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const ids = ['emptied', 'refused', 'swiped'];
  for (const id of ids) {
    documents.set(`messages/${id}`, { users: [me, other] });
    documents.add(`messages/${id}/chats`, message(other));
  }
  const away = () => ids.filter(id => [documents.get(`messages/${id}`)!.archivedFor].flat().includes(me));
  await FirebaseAPI.archiveChat('swiped', me);
  await vi.waitFor(() => expect(away()).toEqual(['swiped']));
  refused = ['messages/refused'];
  await FirebaseAPI.removeUserChats(me).finally(() => (refused = []));
  expect(away()).toEqual(['emptied', 'swiped']);
  for (const id of ['emptied', 'swiped'])
    expect(documents.find(`messages/${id}/chats`, [['seen', '==', true]])).toEqual([]);
});

test("the icon counts the driver's unseen notifications that were never hidden or shown again", async () => {
  const rows = [{}, {}, { visible: true }, { visible: false }, { visible: null }, { seen: true }, { receiver: other }];
  for (const row of rows) documents.add('notificationstaxi', { receiver: me, seen: false, ...row });
  expect(unread(await once(queries.unseenNotifications(me)))).toBe(2);
});

test.each([
  [{ lastname: 'Dossou' }, 'this phone', { username: 'Afi D', tokens: ['this phone'] }],
  [{ lastname: '' }, 'this phone', { username: 'Afi', tokens: ['this phone'] }],
  [{}, undefined, { username: 'Afi', tokens: ['old', 'other phone'] }],
])('the push token is registered beside the name: %j, %s', async (name, token, profile) => {
  vi.spyOn(push, 'token').mockResolvedValue(token);
  await remembered.saveUserData(User.fromJson({ id: me, firstname: 'Afi', ...name }));
  await FirebaseAPI.initUser();
  expect(documents.get('tokens/7')).toEqual({ ...profile, tokens: token ? [token] : [] });

  documents.set('tokens/7', { username: 'A', tokens: ['old', 'other phone'] });
  await FirebaseAPI.initUser();
  expect(documents.get('tokens/7')).toEqual(profile);
});

test("a former driver's token is removed until that has worked, and nobody else's", async () => {
  const token = vi.spyOn(push, 'token').mockResolvedValue('first');
  const signIn = async (id: number) => {
    await remembered.saveUserData(User.fromJson({ id, firstname: 'Afi' }));
    await FirebaseAPI.initUser();
  };
  const tokens = (id: number) => documents.get(`tokens/${id}`)!.tokens;
  const { db } = await openDatabase();

  await signIn(me);
  documents.set('tokens/7', { tokens: ['first', 'other phone'] });
  await disableNetwork(db);
  FirebaseAPI.removeTokens();
  await new Promise(done => setTimeout(done, 50));
  // So the next start tries again, should the app close now.
  expect(await read('push_tokens')).toEqual({ [me]: 'first' });
  await enableNetwork(db);
  await vi.waitFor(async () => expect([tokens(me), await read('push_tokens')]).toEqual([['other phone'], {}]));

  await signIn(me);
  token.mockResolvedValue('second');
  await signIn(other);
  FirebaseAPI.removeTokens(other);
  await vi.waitFor(async () => expect(await read('push_tokens')).toEqual({ [other]: 'second' }));
  expect([tokens(me), tokens(other)]).toEqual([[], ['second']]);
});

test('a phone that cannot get push messages tells the driver’s name, and has to try again', async () => {
  vi.spyOn(push, 'token').mockRejectedValue(new Error('push service not available'));
  await remembered.saveUserData(User.fromJson({ id: me, firstname: 'Afi', lastname: 'Dossou' }));
  await expect(FirebaseAPI.initUser()).rejects.toThrow('push service');
  expect(documents.get('tokens/7')).toEqual({ username: 'Afi D', tokens: [] });
});
