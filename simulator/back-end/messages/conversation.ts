// The other party's side of chats and voice calls, which live in the document database.
import { randomUUID } from 'node:crypto';
import type { Account } from '../accounts/world';
import { Stamp } from '../../../src/lib/stamp';
import type { World } from '../world';

interface Message {
  fromDriver: boolean;
  text: string;
  place?: { lat: number; lng: number };
  at: string;
}
interface VoiceCall {
  channel: string;
  token: string;
  /** The other party, by their first name. */
  name: string;
  fromDriver: boolean;
  accepted: boolean;
}

export function createConversation({ core }: World) {
  const { documents } = core.services;
  const between = (driver: Account, other: Account) =>
    documents
      .find('messages', [['users', 'array-contains', driver.id]])
      .find(({ data }) => (data.users as number[]).includes(other.id));
  /** As phones show it. */
  const shownName = ({ identity }: Account) => `${identity.firstname.slice(0, 12)} ${identity.lastname.slice(0, 1)}`;

  const everyCallOf = ({ id }: Account) =>
    documents
      .find('voice_calls')
      .filter(({ data }) => data.receiverId === String(id) || data.callerId === String(id))
      .sort((a, b) => String(a.data.timestamp).localeCompare(String(b.data.timestamp)));
  const callsOf = (driver: Account) => everyCallOf(driver).filter(({ data }) => data.isActive === true);
  /** The one named, or the newest. */
  const callOf = (driver: Account, channel?: string) =>
    callsOf(driver).findLast(({ id }) => channel === undefined || id === channel);

  return {
    shownName,
    messages(driver: Account, other: Account): Message[] {
      const found = between(driver, other);
      if (!found) return [];
      return documents
        .find(`${found.path}/chats`)
        .map(({ data }) => {
          const { latitude: lat, longitude: lng } = (data.localisation ?? {}) as Record<string, number | undefined>;
          const place = lat !== undefined && lng !== undefined ? { place: { lat, lng } } : {};
          return { fromDriver: data.sender === driver.id, text: String(data.text), at: data.date as Date, ...place };
        })
        .sort((a, b) => a.at.getTime() - b.at.getTime())
        .map(message => ({ ...message, at: message.at.toISOString() }));
    },
    /** How often somebody has written these words in any conversation of the driver. */
    count: (driver: Account, text: string): number =>
      documents
        .find('messages', [['users', 'array-contains', driver.id]])
        .flatMap(({ path }) => documents.find(`${path}/chats`, [['text', '==', text]])).length,
    /** With a place the message is a position. */
    write(driver: Account, other: Account, text: string, place?: { lat: number; lng: number }) {
      const path =
        between(driver, other)?.path ?? `messages/${documents.add('messages', { users: [other.id, driver.id] })}`;
      // Whoever answers has read what was written before.
      for (const { path: read } of documents.find(`${path}/chats`, [['sender', '==', driver.id]])) {
        documents.update(read, { seen: true });
      }
      const date = new Date(core.now());
      const senderName = shownName(other);
      const message = { text, date, seen: false, sender: other.id, receiver: driver.id, senderName };
      const localisation = place && {
        latitude: place.lat,
        longitude: place.lng,
        timestamp: core.now(),
        accuracy: 12,
        altitude: 0,
        altitude_accuracy: 0,
        floor: null,
        heading: 0,
        heading_accuracy: 0,
        speed: 0,
        speed_accuracy: 0,
        is_mocked: false,
      };
      documents.add(`${path}/chats`, { ...message, ...(localisation && { localisation }) });
    },

    /** Those that ring or run, the oldest first. */
    calls: (driver: Account): VoiceCall[] =>
      callsOf(driver).map(({ id, data }) => {
        const fromDriver = data.callerId === String(driver.id);
        return {
          channel: id,
          token: String(data.token),
          name: String(fromDriver ? data.callName : data.callerName),
          fromDriver,
          accepted: data.isAccepted === true,
        };
      }),
    lastCall: (driver: Account) => everyCallOf(driver).at(-1)?.data,
    /** The driver's phone rings. */
    ring(driver: Account, other: Account): string {
      const channelId = randomUUID();
      documents.set(`voice_calls/${channelId}`, {
        callerId: String(other.id),
        callerName: other.identity.firstname,
        callName: driver.identity.firstname,
        receiverId: String(driver.id),
        channelId,
        isActive: true,
        isAccepted: false,
        token: 'simulator',
        callerImage: '',
        callImage: '',
        timestamp: Stamp.local().toIso(),
      });
      return channelId;
    },
    /** The other party takes the driver's call. */
    answer(driver: Account, channel?: string) {
      const found = callOf(driver, channel);
      if (found) documents.update(found.path, { isAccepted: true });
    },
    hangUp(driver: Account, channel?: string) {
      const found = callOf(driver, channel);
      if (found) documents.update(found.path, { isActive: false, endTime: Stamp.local().toIso() });
    },
  };
}
