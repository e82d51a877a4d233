// A stand-in for Cloud Firestore: the unmodified web SDK talks to `handle`, the simulated back end to the rest.
import { randomUUID } from 'node:crypto';
import { createHttp } from './http';
import { createStore } from './store';
import type { Allow, Write } from './store';
import { parseFieldPath, toData, toFields, toValue, writeField } from './values';
import type { Data, Fields } from './values';

const OPERATORS = {
  '==': 'EQUAL',
  '!=': 'NOT_EQUAL',
  '<': 'LESS_THAN',
  '<=': 'LESS_THAN_OR_EQUAL',
  '>': 'GREATER_THAN',
  '>=': 'GREATER_THAN_OR_EQUAL',
  in: 'IN',
  'not-in': 'NOT_IN',
  'array-contains': 'ARRAY_CONTAINS',
  'array-contains-any': 'ARRAY_CONTAINS_ANY',
};

export type Where = [field: string, operator: keyof typeof OPERATORS, value: unknown];
type FoundDocument = { id: string; path: string; data: Data };

export type Documents = ReturnType<typeof createDocuments>;

/**
 * Paths are written as in the SDK: "tokens/42", "messages/abc/chats". Data are plain values, dates are `Date`s.
 * `allow` judges what clients do; the functions here may do anything.
 */
export function createDocuments(options: { allow?: Allow } = {}) {
  const store = createStore(options.allow);
  const http = createHttp(store);

  function change(write: Write) {
    store.commit([write]);
  }

  return {
    /** Answers the request and gives true when it is for the document database. */
    handle: http.handle,

    get(path: string): Data | undefined {
      const document = store.get(path);
      return document && toData(document.fields);
    },

    /** The documents of a collection that meet all the conditions, sorted by id. */
    find(collection: string, where: Where[] = []): FoundDocument[] {
      const cut = collection.lastIndexOf('/');
      const filters = where.map(([fieldPath, operator, value]) => {
        return { fieldFilter: { field: { fieldPath }, op: OPERATORS[operator], value: toValue(value) } };
      });
      const found = store.query(collection.slice(0, Math.max(0, cut)), {
        from: [{ collectionId: collection.slice(cut + 1) }],
        where: { compositeFilter: { op: 'AND', filters } },
      });
      return found.map(([path, document]) => {
        return { id: path.slice(path.lastIndexOf('/') + 1), path, data: toData(document.fields) };
      });
    },

    /** Writes a whole document, new or not. */
    set(path: string, data: object) {
      change({ update: { name: path, fields: toFields(data) } });
    },

    /** Writes a new document and gives its id. */
    add(collection: string, data: object) {
      const id = randomUUID().replaceAll('-', '').slice(0, 20);
      change({ update: { name: `${collection}/${id}`, fields: toFields(data) } });
      return id;
    },

    /** Changes single fields ("data.done" within a map) of a document, which must exist. */
    update(path: string, fields: Data) {
      const updateMask = { fieldPaths: Object.keys(fields) };
      const nested = Object.entries(fields).reduce(
        (all, [field, value]) => (value === undefined ? all : writeField(all, parseFieldPath(field), toValue(value))),
        {} as Fields,
      );
      change({ update: { name: path, fields: nested }, updateMask, currentDocument: { exists: true } });
    },

    remove(path: string) {
      change({ delete: path });
    },

    /** Tells of every document written or deleted, by clients too; gives the function that ends it. */
    watch(listener: (path: string, data: Data | undefined) => void) {
      return store.watch(changes => {
        for (const [path, document] of changes) listener(path, document && toData(document.fields));
      });
    },

    /** Deletes every document. */
    reset() {
      store.commit(store.paths().map(path => ({ delete: path })));
    },

    /** Ends every client's connection; clients come back by themselves. */
    hangUp: http.hangUp,
    /** The next write of a client is stored, and the line breaks before the reply. */
    loseReply: http.loseReply,
    close: http.close,
  };
}
