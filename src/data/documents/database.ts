// The document database: reads a query once or follows it live, and ends everything live at once.
import { firstPicture } from '../../lib/first-picture';
import { clock } from '../../phone/clock';
import { build, connect, read } from './query';
import type { Found, Query } from './query';

export type { Found };

/** A result that goes on changing. */
interface Live<T> {
  /**
   * Tells the current result and then every change, until the function given back is called. After a failure the result is no
   * longer known; it is asked for again by itself.
   */
  listen(told: (result: T) => void, failed?: (error: Error) => void): () => void;
}

async function load() {
  // The SDK is large: it must not stand between the driver and the first picture.
  await firstPicture.whenComplete();
  const sdk = await import('./sdk');
  return { ...sdk, db: connect(sdk) };
}
type Database = Awaited<ReturnType<typeof load>>;
let loading: Promise<Database> | undefined;

/** The SDK's functions and the connection, `db`; loaded at the first call. */
export function openDatabase(): Promise<Database> {
  loading ??= load().catch(error => {
    loading = undefined;
    throw error;
  });
  return loading;
}

/** Reads a query once. Without an answer from the server it fails, where an empty list would be a lie. */
export async function once<T>(query: Query<T>): Promise<Found<T>[]> {
  const database = await openDatabase();
  const { docs } = await database.getDocsFromServer(build(database, query));
  return docs.map(read<T>);
}

const running = new Set<() => void>();

/** Ends every live result, whoever listens. */
export function stopLive(): void {
  for (const stop of running) stop();
}

type Follow<T> = (database: Database, told: (result: T) => void, failed: (error: Error) => void) => () => void;

const live = <T>(follow: Follow<T>): Live<T> => ({
  listen(told, failed = () => undefined) {
    let end: (() => void) | undefined;
    const stop = () => {
      running.delete(stop);
      end?.();
    };
    running.add(stop);
    const fail = (error: Error) => {
      console.warn(`A live query has to begin anew. ${error.message}`);
      failed(error);
      clock.after(10_000, start);
    };
    const start = async () => {
      const database = await openDatabase().catch(() => undefined);
      if (!running.has(stop)) return;
      if (database) end = follow(database, told, fail);
      // The SDK did not get through the network; once loaded, it comes back from a gap by itself.
      else clock.after(5000, start);
    };
    void start();
    return stop;
  },
});

/** `isWhole` waits for the server, where what the phone happens to know of the list would be taken for all of it. */
export const liveQuery = <T>(query: Query<T>, { isWhole = false } = {}): Live<Found<T>[]> =>
  live((database, told, failed) => {
    let answered = false;
    return database.onSnapshot(
      build(database, query),
      { includeMetadataChanges: true },
      found => {
        // Nothing, and from the cache: the server has not answered yet.
        if (!answered && (found.empty || isWhole) && found.metadata.fromCache) return;
        // What was written here is told twice: at once, and when the store has it.
        if (answered && found.docChanges({ includeMetadataChanges: true }).length === 0) return;
        answered = true;
        told(found.docs.map(read<T>));
      },
      failed,
    );
  });

/** None when there is no such document. */
export const liveDocument = <T>(path: string): Live<Found<T> | undefined> =>
  live(({ db, doc, onSnapshot }, told, failed) =>
    onSnapshot(
      doc(db, path),
      { includeMetadataChanges: true },
      found => {
        if (found.exists()) told(read<T>(found));
        // From the cache: the server has not answered yet.
        else if (!found.metadata.fromCache) told(undefined);
      },
      failed,
    ),
  );
