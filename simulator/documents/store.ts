// Holds the documents. `commit` is the only way to change them, and everybody who listens hears of it.
import { DocumentError } from './errors';
import { collectionOf, itemsOf, runQuery } from './query';
import type { StoredDocument, StructuredQuery } from './query';
import {
  compare,
  compareTimes,
  numberIn,
  numberValue,
  parseFieldPath,
  pathOf,
  rank,
  readField,
  writeField,
} from './values';
import type { Fields, Value } from './values';

type Transform = {
  fieldPath: string;
  setToServerValue?: string;
  increment?: Value;
  appendMissingElements?: { values?: Value[] };
  removeAllFromArray?: { values?: Value[] };
};

export type Write = {
  update?: { name: string; fields?: Fields };
  delete?: string;
  verify?: string;
  updateMask?: { fieldPaths?: string[] };
  updateTransforms?: Transform[];
  currentDocument?: { exists?: boolean; updateTime?: string };
};

/** May a client read or write at this path? A query asks for its collection. */
export type Allow = (operation: 'read' | 'write', path: string) => boolean;

/** What a commit changed; a deleted document is undefined. */
type Changes = Map<string, StoredDocument | undefined>;

export type Store = ReturnType<typeof createStore>;

let latest = 0;

/** The wall clock in microseconds, never the same twice: a client that saw a time go back would stop working. */
export function serverTime() {
  latest = Math.max(Date.now() * 1000, latest + 1);
  const fraction = String(latest % 1_000_000).padStart(6, '0');
  return `${new Date(Math.floor(latest / 1000)).toISOString().slice(0, 19)}.${fraction}Z`;
}

export function createStore(allow: Allow = () => true) {
  const documents = new Map<string, StoredDocument>();
  const listeners = new Set<(changes: Changes) => void>();

  function check(operation: 'read' | 'write', path: string) {
    if (!allow(operation, path)) throw new DocumentError('PERMISSION_DENIED', 'Missing or insufficient permissions.');
  }

  /** All of the writes or none. */
  function commit(writes: Write[], isClient = false) {
    const time = serverTime();
    const changes: Changes = new Map();
    const writeResults = writes.map(write => {
      const path = pathOf(write.update?.name ?? write.delete ?? write.verify ?? '');
      if (!/^[^/]+\/[^/]+(\/[^/]+\/[^/]+)*$/.test(path)) {
        throw new DocumentError('INVALID_ARGUMENT', `"${path}" is not the path of a document.`);
      }
      if (isClient) check('write', path);
      const before = changes.has(path) ? changes.get(path) : documents.get(path);
      checkCondition(path, before, write.currentDocument);
      if (write.delete) changes.set(path, undefined);
      if (!write.update) return { updateTime: time };
      const { fields, transformResults } = apply(write, before?.fields ?? {}, time);
      changes.set(path, { fields, createTime: before?.createTime ?? time, updateTime: time });
      return { updateTime: time, transformResults };
    });
    for (const [path, document] of changes) {
      if (document) documents.set(path, document);
      else documents.delete(path);
    }
    // Later, so that a listener may write in its turn, and its faults are not taken for the writer's.
    for (const listener of listeners) queueMicrotask(() => listeners.has(listener) && listener(changes));
    return { writeResults, commitTime: time };
  }

  return {
    commit,
    get: (path: string) => documents.get(path),
    paths: () => [...documents.keys()],
    query: (parent: string, query: StructuredQuery) => runQuery(documents, parent, query),
    checkRead: (path: string) => check('read', path),
    checkQuery: (parent: string, query: StructuredQuery) => check('read', collectionOf(parent, query)),
    watch(listener: (changes: Changes) => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

function checkCondition(path: string, document: StoredDocument | undefined, condition: Write['currentDocument'] = {}) {
  if (condition.exists === true && !document) throw new DocumentError('NOT_FOUND', `No document to update: ${path}`);
  if (condition.exists === false && document) throw new DocumentError('ALREADY_EXISTS', `Document exists: ${path}`);
  const { updateTime } = condition;
  if (updateTime && (!document || compareTimes(updateTime, document.updateTime) !== 0)) {
    throw new DocumentError('FAILED_PRECONDITION', `The document has changed meanwhile: ${path}`);
  }
}

function apply(write: Write, before: Fields, time: string) {
  const given = write.update?.fields ?? {};
  let fields = given;
  if (write.updateMask) {
    fields = before;
    for (const text of write.updateMask.fieldPaths ?? []) {
      const path = parseFieldPath(text);
      fields = writeField(fields, path, readField(given, path));
    }
  }
  const transformResults: Value[] = [];
  for (const transform of write.updateTransforms ?? []) {
    const path = parseFieldPath(transform.fieldPath);
    const { value, result } = transformed(transform, readField(fields, path), time);
    fields = writeField(fields, path, value);
    transformResults.push(result);
  }
  return { fields, transformResults };
}

function transformed(transform: Transform, old: Value | undefined, time: string): { value: Value; result: Value } {
  const { increment, appendMissingElements, removeAllFromArray } = transform;
  const includes = (items: Value[], item: Value) => items.some(other => compare(item, other) === 0);
  if (transform.setToServerValue === 'REQUEST_TIME') {
    const value = { timestampValue: time };
    return { value, result: value };
  }
  if (increment) {
    const value = old && rank(old) === rank(increment) ? numberValue(numberIn(old) + numberIn(increment)) : increment;
    return { value, result: value };
  }
  let values = itemsOf(old);
  if (appendMissingElements) {
    for (const item of appendMissingElements.values ?? []) if (!includes(values, item)) values = [...values, item];
  } else if (removeAllFromArray) {
    values = values.filter(item => !includes(removeAllFromArray.values ?? [], item));
  } else {
    throw new DocumentError('INVALID_ARGUMENT', `Unknown change of the field ${transform.fieldPath}.`);
  }
  return { value: { arrayValue: { values } }, result: { nullValue: null } };
}
