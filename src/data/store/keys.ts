// Everything the app keeps on the phone: one row for each key, with the kind of its value.
import { preferences, secureStore } from '../../phone/store';
import type { Store } from '../../phone/store';
import { AutoMoto, Permis, Preferences, User } from '../../records/account';
import { RecordError, isObject } from '../../records/codec';
import type { RecordType } from '../../records/codec';
import { DemandeCourse } from '../../records/ride';
import type { Message } from '../documents/queries';

interface Kept<T> {
  store: Store;
  /** The value, or none when there is none or it cannot be read. */
  read(kept: unknown): T | undefined;
  write(value: T): unknown;
}

const plain = <T>(fits: (kept: unknown) => kept is T, store = preferences): Kept<T> => ({
  store,
  read: kept => (fits(kept) ? kept : undefined),
  write: value => value,
});
const isText = (kept: unknown) => typeof kept === 'string';
const text = plain(isText);
const secret = plain(isText, secureStore);
const flag = plain(kept => typeof kept === 'boolean');
const whole = plain(kept => typeof kept === 'number');
const texts = plain((kept): kept is string[] => Array.isArray(kept) && kept.every(isText));
const textByNumber = plain(
  (kept): kept is Record<number, string> => isObject(kept) && Object.values(kept).every(isText),
);

/** A record as JSON text. One that cannot be read counts as none, or the app would never open again. */
const json = <T>(record: RecordType<T>): Kept<T> => ({
  store: preferences,
  read: kept => {
    if (kept === undefined) return undefined;
    try {
      return record.fromJson(JSON.parse(kept as string));
    } catch (error) {
      // What JSON.parse says quotes the text, which may hold the session's token.
      const reason = error instanceof RecordError ? error.message : `${record.name}: not JSON`;
      console.warn(`A record kept on the phone cannot be read and counts as none. ${reason}`);
      return undefined;
    }
  },
  write: value => JSON.stringify(record.toJson(value)),
});

/** A ride that its driver has ended, and what is still to be done about it. */
export interface EndedRide {
  id: number;
  /** Without it, whoever is signed in: earlier releases kept the rides of nobody else. */
  driver?: number | undefined;
  isShown?: boolean;
  /** The platform has its invoice, or there can be none. */
  isBilled?: boolean;
}
const endedRides = plain(
  (kept): kept is EndedRide[] => Array.isArray(kept) && kept.every(ride => Number.isInteger(ride?.id)),
);

/** A top-up by card from before the platform begins it, until the platform knows how it has ended. */
export interface CardPayment {
  /** Under which it is begun once. */
  id: string;
  since: number;
  wallet: number;
  /** What is credited, without the vendor's share. */
  amount: number;
  driver: number;
  transaction?: number;
  /** The vendor's id of the payment, and what opens it there. */
  intent?: string;
  secret?: string;
  isPaid?: boolean;
  /** How often the platform has answered its end with an error. */
  answers?: number;
  /** Since when it refuses to hear of it. */
  refusedSince?: number;
}
const cardPayments: Kept<CardPayment[]> = {
  store: secureStore,
  // Earlier releases kept them without an id.
  read: kept => (Array.isArray(kept) ? kept.map(payment => ({ id: payment.intent, since: 0, ...payment })) : undefined),
  write: value => value,
};
/** What the driver has asked of the platform, until they know how it has ended. */
export interface Errand {
  /** Its row in the table of errands. */
  kind: string;
  given: any;
  /** What was there before. */
  known?: any;
  /** Under which the app's own server passes it on once. */
  id: string;
  /** The id of the one in whose place it is sent. */
  after?: string | undefined;
  /** That one, where no call can tell what has become of it: it stays in doubt when this one has ended. */
  left?: Errand | undefined;
  driver: number | undefined;
  /** When it was sent first. */
  since: number;
  /** The platform has replied under this id, with an error of its own. */
  isAnswered?: boolean;
  /** The driver knows that nobody knows, or it was done while they were signed out: they only hear that it is done. */
  isTold?: boolean;
}
const errands = plain(
  (kept): kept is Errand[] => Array.isArray(kept) && kept.every(({ kind, id }) => isText(kind) && isText(id)),
  secureStore,
);
/** A message to somebody else that the database does not have yet. */
export interface UnsentMessage {
  chat: string;
  id: string;
  message: Message;
}
const unsentMessages = plain((kept): kept is UnsentMessage[] => Array.isArray(kept));

const DatabaseConstants = {
  // The session
  user: json(User),
  auto: json(AutoMoto),
  permis: json(Permis),
  preferences: json(Preferences),
  logged_in: flag,
  check_if_online: flag,
  currentAccount: text,
  code_parrainage_ui: flag,

  // Remembered for the next sign-in by fingerprint
  tel_driver: text,
  codeContry_driver: text,
  pwd_driver: secret,
  keyEnc_driver: secret,

  // Places searched for carpool trips, each the JSON text of a `Lieu`
  memory_search_result: texts,
  memory_search_result_arriver: texts,

  unsent_messages: unsentMessages,
  /** The channels of the driver's own calls, until the other side knows of their end. */
  own_calls: texts,
  /** What stands in forms that were not sent yet: by form, then by field. */
  typed: plain(
    (kept): kept is Record<string, Record<string, string>> =>
      isObject(kept) && Object.values(kept).every(form => isObject(form) && Object.values(form).every(isText)),
  ),
  /** The id of the driver for whom all this waits since the platform has ended their session. */
  waits_for: whole,

  // Rides, for a start that finds no network, or after one that was cut short
  current_ride: json(DemandeCourse),
  /** By the driver's id: where the platform sends their push messages on this phone. Only one of them is signed in. */
  push_tokens: textByNumber,

  // They belong to their driver, also after they have signed out
  ended_rides: endedRides,
  errands,
  card_payments: cardPayments,

  // Ride offers and positions, shared with the background
  playAudio: flag,
  play_sound: flag,
  notifDocId: text,
  processed_notifications: texts,
  // In milliseconds since the epoch: when the last of those offers was first shown, and the last report of the position.
  last_offer_time: whole,
  last_execution_time: whole,
  /** The newest notifications that the phone knows: it has told its driver of them, or they are older than that. */
  known_notifications: texts,

  // What the driver has seen or answered
  already_launched: flag,
  is_location_permission_accepted: flag,
  /** Why the phone lets no window lie over other apps. */
  is_overlay_explained: flag,
  /** A local date-time. */
  credit_wallet_remin: text,
  /** When the driver has last sent money to their wallet, in milliseconds since the epoch. */
  money_awaited: whole,

  // Nothing writes them; signing out clears them all the same.
  stats: text,
  bot_message: text,
  alert_fraud: text,
};

export type Key = keyof typeof DatabaseConstants;
type Value<K extends Key> = (typeof DatabaseConstants)[K] extends Kept<infer T> ? T : never;
const row = <K extends Key>(key: K) => DatabaseConstants[key] as unknown as Kept<Value<K>>;

export const read = async <K extends Key>(key: K): Promise<Value<K> | undefined> =>
  row(key).read(await row(key).store.get(key));
export const write = <K extends Key>(key: K, value: Value<K>): Promise<void> =>
  row(key).store.set(key, row(key).write(value));
export const lasts = (key: Key): boolean => row(key).store.lasts(key);
export const remove = (key: Key): Promise<void> => row(key).store.remove(key);
/** Changes a value in one step over all contexts and gives the new one; `next` gives none to leave things as they are. */
export async function change<K extends Key>(
  key: K,
  next: (old: Value<K> | undefined) => Value<K> | undefined,
): Promise<Value<K> | undefined> {
  const { store, read, write } = row(key);
  const kept = await store.update<unknown>(key, old => {
    const value = next(read(old));
    return value === undefined ? old : write(value);
  });
  return read(kept);
}
