// Notifications, conversations and push tokens, which live in the document database beside the REST back end.
import type { DocumentReference } from 'firebase/firestore';
import { platformNow } from '../../lib/platform-time';
import { clock } from '../../phone/clock';
import { push } from '../../phone/push';
import type { User } from '../../records/account';
import { liveDocument, liveQuery, once, openDatabase } from './database';
import type { Found } from './database';
import { change, read } from '../store/keys';
import { remembered } from '../store/remembered';
import { queries } from './queries';
import type { AppNotification, Chat, Message, Profile } from './queries';
import type { Query } from './query';

const day = 86_400_000;
const HOUR = 3_600_000;

const started = (what: string, write: Promise<unknown>) =>
  void write.catch(error => console.warn(`${what} could not be written. ${String(error)}`));

/** The name that others see: "Afi D", or the first name alone. */
const displayName = ({ firstname = '', lastname = '' }: User) => {
  const [letter = ''] = lastname.trim();
  return `${firstname} ${letter}`.trim();
};

/** Fails when there is no such notification, or when the database does not answer. */
async function changeNotification(id: string, fields: Partial<AppNotification>): Promise<void> {
  const { db, doc, getDoc, getDocFromCache, updateDoc } = await openDatabase();
  const notification = doc(db, 'notificationstaxi', id);
  // One that stands in the inbox changes at once.
  const found = await getDocFromCache(notification).catch(() => getDoc(notification));
  if (!found.exists()) throw new Error('There is no such notification');
  started('A notification', updateDoc(notification, fields));
}

/** How many conversations are looked into at once: with each answer the SDK goes through everything that is being asked. */
const AT_ONCE = 25;
let asking = 0;
const waiting: (() => void)[] = [];

/** Nothing where the database refuses this one conversation; without a network no conversation can be read. */
async function findIn(query: Query<Message>): Promise<Found<Message>[]> {
  if (asking < AT_ONCE) asking++;
  else await new Promise<void>(next => waiting.push(next));
  try {
    return await once(query);
  } catch (error) {
    if ((error as { code?: unknown }).code === 'unavailable') throw error;
    console.warn(`A conversation cannot be read. ${String(error)}`);
    return [];
  } finally {
    // The last to ask is the page that the driver has just opened.
    const next = waiting.pop();
    if (next) next();
    else asking--;
  }
}

/** What one more archiving makes of the list: a repeated one counts twice. */
async function archivedBy(user: number, archivedFor: number[] = []) {
  const { arrayUnion } = await openDatabase();
  // The union also keeps what the other person does at the same moment.
  return { archivedFor: archivedFor.includes(user) ? [...archivedFor, user] : arrayUnion(user) };
}

const BATCH = 500;

/** Whoever follows these documents is told once for each batch, and not for each document. */
async function updateAll(changes: { document: DocumentReference; fields: object }[]): Promise<void> {
  const { db, writeBatch } = await openDatabase();
  const commit = async (part: typeof changes): Promise<void> => {
    const batch = writeBatch(db);
    for (const { document, fields } of part) batch.update(document, fields);
    await batch.commit().catch(async error => {
      console.warn(`Something could not be written. ${String(error)}`);
      // One that is refused holds back no other.
      const alone = part.length > 1 ? await Promise.allSettled(part.map(one => commit([one]))) : [];
      if (alone.every(({ status }) => status === 'rejected')) throw error;
    });
  };
  const commits: Promise<void>[] = [];
  for (let first = 0; first < changes.length; first += BATCH) commits.push(commit(changes.slice(first, first + BATCH)));
  await Promise.all(commits);
}

/** The unread notifications that count; one that has ever been hidden or shown again does not. */
export const unread = (notifications: AppNotification[]) =>
  notifications.filter(notification => !('visible' in notification)).length;

/** Up to 3 whole days old; what is no date makes no number either. */
export const isRecent = ({ date }: Message) => platformNow() - Number(date) < 4 * day;

/** The conversations without a recent message, and when that was looked up. */
const quiet = new Map<string, number>();

export const FirebaseAPI = {
  /**
   * Tells the platform the driver's name for others, and where push messages reach this phone. Fails when the platform does not
   * know both.
   */
  async initUser(): Promise<void> {
    const { arrayUnion, db, doc, setDoc } = await openDatabase();
    let failure: unknown;
    const token = await push.token().catch((error: unknown) => void (failure = error));
    const user = await remembered.fetchUser();
    if (user?.id === undefined) return;
    if (token) await change('push_tokens', (tokens = {}) => ({ ...tokens, [user.id!]: token }));
    // A phone without push adds its driver's name, and leaves another phone's token alone.
    const tokens = token ? [token] : arrayUnion();
    await setDoc(doc(db, 'tokens', String(user.id)), { username: displayName(user), tokens }, { merge: true });
    if (failure) throw failure;
  },

  /**
   * Tells the platform that this phone is no longer that of its former drivers. What does not get through is told again at
   * the next start; nobody waits for it.
   */
  removeTokens(signedIn?: number): void {
    const remove = async () => {
      const left = Object.entries((await read('push_tokens')) ?? {}).filter(([driver]) => Number(driver) !== signedIn);
      if (left.length === 0) return;
      const { arrayRemove, db, doc, updateDoc } = await openDatabase();
      const tell = async ([driver, token]: [string, string]) => {
        // Settles once the database has answered. A refusal means that there is nothing to remove.
        await updateDoc(doc(db, 'tokens', driver), { tokens: arrayRemove(token) }).catch(error =>
          console.warn(String(error)),
        );
        // They may have signed in again meanwhile, and have another one.
        await change('push_tokens', (tokens = {}) =>
          Object.fromEntries(Object.entries(tokens).filter(([of, kept]) => of !== driver || kept !== token)),
        );
      };
      await Promise.all(left.map(tell));
    };
    started('The end of push messages', remove());
  },

  /** The id of the conversation of two users, or an empty text. */
  async checkIfChatAlreadyExists(me: number, other: number): Promise<string> {
    const chats = await once(queries.chats(me));
    return chats.find(({ users }) => users.includes(other))?.id ?? '';
  },

  /** The id of the new conversation, or an empty text when the database does not answer. */
  async createChat(users: number[]): Promise<string> {
    try {
      const { collection, db, doc, getDoc, setDoc } = await openDatabase();
      const chat = doc(collection(db, 'messages'));
      await getDoc(chat);
      started('A conversation', setDoc(chat, { users }));
      return chat.id;
    } catch (error) {
      console.warn(`No conversation was made. ${String(error)}`);
      return '';
    }
  },

  async getUserChats(me: number): Promise<Found<Chat>[]> {
    const chats = await once(queries.chats(me));
    const newest = await Promise.all(chats.map(({ id }) => findIn(queries.newestMessage(id))));
    return chats.filter((_, index) => newest[index]!.some(isRecent));
  },

  /** Whether nobody has written there for days. A new message does not tell of itself: it is looked for once an hour. */
  async isQuiet(chat: string): Promise<boolean> {
    if (clock.now() - (quiet.get(chat) ?? 0) < HOUR) return true;
    const newest = await findIn(queries.newestMessage(chat));
    // Where there is none yet, somebody may be writing the first.
    const isQuiet = newest.length > 0 && !newest.some(isRecent);
    if (isQuiet) quiet.set(chat, clock.now());
    return isQuiet;
  },

  getUnreadMessage: (chat: string, me: number) => liveQuery(queries.unreadMessages(chat, me)),
  getChatLastMessage: (chat: string) => liveQuery(queries.newestMessage(chat)),
  listenChat: (chat: string) => liveQuery(queries.messages(chat), { isWhole: true }),
  /** The newest notifications, or those that are not newer than the given moment. */
  listenNotifications: (driver: number, count: number, until?: Date) =>
    liveQuery(queries.newestNotifications(driver, count, until), { isWhole: true }),
  getUserName: (user: number) => liveDocument<Profile>(`tokens/${user}`),
  listenToMessagestate: (notification: string) => liveDocument<AppNotification>(`notificationstaxi/${notification}`),
  allerCoursePlanifierListen: (driver: number) => liveQuery(queries.plannedRide(driver)),

  /** Makes a conversation again that never arrived; one that is there stays as it is. */
  keepChat(chat: string, users: number[]): void {
    const write = async () => {
      const { arrayUnion, db, doc, setDoc } = await openDatabase();
      await setDoc(doc(db, 'messages', chat), { users: arrayUnion(...users) }, { merge: true });
    };
    started('A conversation', write());
  },
  /** Settles once the database has the message, however long that takes. */
  async sendMessage(chat: string, id: string, message: Message): Promise<void> {
    const { db, doc, setDoc } = await openDatabase();
    await setDoc(doc(db, 'messages', chat, 'chats', id), message);
    // An answer may come at any moment.
    quiet.delete(chat);
  },
  /** Fails without an answer. */
  async hasMessage(chat: string, id: string): Promise<boolean> {
    const { db, doc, getDocFromServer } = await openDatabase();
    return (await getDocFromServer(doc(db, 'messages', chat, 'chats', id))).exists();
  },

  async readNotification(chat: string, me: number): Promise<void> {
    const { db, doc } = await openDatabase();
    const unseen = await once(queries.unreadMessages(chat, me));
    const seen = unseen.map(({ id }) => ({ document: doc(db, 'messages', chat, 'chats', id), fields: { seen: true } }));
    started('What the driver has read', updateAll(seen));
  },

  async archiveChat(chat: string, me: number): Promise<void> {
    const { db, doc, getDoc, updateDoc } = await openDatabase();
    const conversation = doc(db, 'messages', chat);
    const found = await getDoc(conversation);
    if (!found.exists()) throw new Error('There is no such conversation');
    started('A conversation', updateDoc(conversation, await archivedBy(me, found.get('archivedFor'))));
  },

  /** Puts all the user's conversations and notifications away; the answer comes when the database has it all. */
  async removeUserChats(me: number): Promise<void> {
    const [chats, notifications] = await Promise.all([once(queries.chats(me)), once(queries.notifications(me))]);
    const { db, doc } = await openDatabase();
    const archived = chats.map(async ({ id, archivedFor }) => ({
      document: doc(db, 'messages', id),
      fields: await archivedBy(me, archivedFor),
    }));
    const hidden = notifications
      .filter(({ visible }) => visible !== false)
      .map(({ id }) => ({ document: doc(db, 'notificationstaxi', id), fields: { visible: false } }));
    await updateAll([...(await Promise.all(archived)), ...hidden]);
  },

  seeNotification: (id: string): void => started('A notification', changeNotification(id, { seen: true })),
  archiveNotification: (id: string) => changeNotification(id, { visible: false }),
  markAsUsed: (id: string) => changeNotification(id, { used: true }),
};
