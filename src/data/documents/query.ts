// What may be asked of the document database, in the same words for the whole SDK and for its small one.
import type { FirebaseApp, FirebaseOptions } from 'firebase/app';
import type { Timestamp, WhereFilterOp } from 'firebase/firestore';
import type * as small from 'firebase/firestore/lite';
import { settings } from '../../lib/settings';

/** The documents of a collection that meet all the conditions. */
export interface Query<T> {
  collection: string;
  where?: [field: string, operator: WhereFilterOp, value: unknown][];
  /** By their "date". */
  order?: 'newest first' | 'oldest first';
  limit?: number;
  /** Only for the compiler: what a document holds. */
  holds?: T;
}
export type Found<T> = T & {
  readonly id: string;
  /** Written on this phone, and not known to the store yet. */
  readonly isPending?: true;
};

interface Opener<D> {
  initializeApp(options: FirebaseOptions): FirebaseApp;
  initializeFirestore(app: FirebaseApp, place: { host?: string; ssl?: boolean }): D;
}
export function connect<D>({ initializeApp, initializeFirestore }: Opener<D>): D {
  const { firebaseApiKey: apiKey, firebaseAppId: appId, firebaseProject: projectId } = settings;
  // The simulator is at our own address; nothing else differs from the real service.
  const place = projectId.startsWith('demo') ? { host: location.host, ssl: location.protocol === 'https:' } : {};
  return initializeFirestore(initializeApp({ apiKey, appId, projectId }), place);
}

type Builder = Pick<typeof small, 'collection' | 'limit' | 'orderBy' | 'query' | 'where'> & { db: small.Firestore };

export function build({ db, ...sdk }: Builder, { collection, where = [], order, limit }: Query<unknown>): small.Query {
  return sdk.query(
    sdk.collection(db, collection),
    ...where.map(condition => sdk.where(...condition)),
    ...(order ? [sdk.orderBy('date', order === 'newest first' ? 'desc' : 'asc')] : []),
    ...(limit ? [sdk.limit(limit)] : []),
  );
}

/** The same values with dates for timestamps, however deep they lie; a reference or a place on earth stays what it is. */
function plain(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map(plain);
  if ('toDate' in value) return (value as Timestamp).toDate();
  if (Object.getPrototypeOf(value) !== Object.prototype) return value;
  return Object.fromEntries(Object.entries(value).map(([key, inner]) => [key, plain(inner)]));
}
interface Document {
  id: string;
  data(): unknown;
  metadata?: { hasPendingWrites: boolean };
}
/** Other apps write them, too: what is no text there would close every page that shows it. */
const shown = ['text', 'username'];

export function read<T>(found: Document): Found<T> {
  const fields = plain(found.data()) as Record<string, unknown>;
  for (const name of shown) {
    if (typeof fields[name] === 'number') fields[name] = String(fields[name]);
    else if (typeof fields[name] !== 'string') delete fields[name];
  }
  return { ...(fields as T), id: found.id, ...(found.metadata?.hasPendingWrites && { isPending: true }) };
}
