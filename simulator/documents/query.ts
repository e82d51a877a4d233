// Runs the SDK's structured queries. The SDK runs each of them again over its own cache, so both must agree.
import { DocumentError } from './errors';
import { compare, comparePaths, parseFieldPath, rank, readField } from './values';
import type { Fields, Value } from './values';

export type StoredDocument = { fields: Fields; createTime: string; updateTime: string };
type Entry = [path: string, document: StoredDocument];

type Field = { fieldPath: string };
type Cursor = { values?: Value[]; before?: boolean };
type FieldFilter = { field: Field; op: string; value: Value };

type Filter =
  | { fieldFilter: FieldFilter }
  | { unaryFilter: { field: Field; op: string } }
  | { compositeFilter: { op: string; filters?: Filter[] } };

export type StructuredQuery = {
  from?: { collectionId?: string; allDescendants?: boolean }[];
  where?: Filter;
  orderBy?: { field: Field; direction?: string }[];
  startAt?: Cursor;
  endAt?: Cursor;
  limit?: number;
};

/** The collection a query reads; `parent` is the document it lies in, or "" for the root. */
export function collectionOf(parent: string, query: StructuredQuery) {
  return [parent, query.from?.[0]?.collectionId].filter(Boolean).join('/');
}

export function runQuery(entries: Iterable<Entry>, parent: string, query: StructuredQuery) {
  const { where, orderBy = [], startAt, endAt } = query;
  const found = Array.from(entries).filter(([path, document]) => {
    const entry: Entry = [path, document];
    if (!isInCollection(path, parent, query)) return false;
    if (where && !matches(entry, where)) return false;
    if (orderBy.some(({ field }) => !valueAt(entry, field))) return false;
    if (startAt && position(entry, startAt, orderBy) < (startAt.before ? 0 : 1)) return false;
    return !endAt || position(entry, endAt, orderBy) <= (endAt.before ? -1 : 0);
  });
  found.sort((a, b) => {
    for (const { field, direction } of orderBy) {
      const order = compare(valueAt(a, field)!, valueAt(b, field)!);
      if (order !== 0) return direction === 'DESCENDING' ? -order : order;
    }
    return comparePaths(a[0], b[0]);
  });
  return found.slice(0, query.limit ?? found.length);
}

function isInCollection(path: string, parent: string, query: StructuredQuery) {
  const collection = path.slice(0, path.lastIndexOf('/'));
  if (!query.from?.[0]?.allDescendants) return collection === collectionOf(parent, query);
  const isBelow = parent === '' || path.startsWith(`${parent}/`);
  return isBelow && collection.split('/').at(-1) === query.from[0].collectionId;
}

function valueAt([path, document]: Entry, { fieldPath }: Field): Value | undefined {
  if (fieldPath === '__name__') return { referenceValue: path };
  return readField(document.fields, parseFieldPath(fieldPath));
}

/** Below 0 when the document comes before the cursor, 0 when it stands at it, above 0 after it. */
function position(entry: Entry, cursor: Cursor, orderBy: NonNullable<StructuredQuery['orderBy']>) {
  for (const [i, value] of (cursor.values ?? []).entries()) {
    const { field, direction } = orderBy[i]!;
    const order = Math.sign(compare(valueAt(entry, field)!, value));
    if (order !== 0) return direction === 'DESCENDING' ? -order : order;
  }
  return 0;
}

const UNARY: Record<string, [op: string, value: Value]> = {
  IS_NULL: ['EQUAL', { nullValue: null }],
  IS_NOT_NULL: ['NOT_EQUAL', { nullValue: null }],
  IS_NAN: ['EQUAL', { doubleValue: 'NaN' }],
  IS_NOT_NAN: ['NOT_EQUAL', { doubleValue: 'NaN' }],
};

function matches(entry: Entry, filter: Filter): boolean {
  if ('compositeFilter' in filter) {
    const { op, filters = [] } = filter.compositeFilter;
    return op === 'OR' ? filters.some(part => matches(entry, part)) : filters.every(part => matches(entry, part));
  }
  if ('fieldFilter' in filter) return matchesField(entry, filter.fieldFilter);
  const { field, op } = filter.unaryFilter;
  const same = UNARY[op];
  if (!same) throw new DocumentError('INVALID_ARGUMENT', `Unknown filter ${op}.`);
  return matchesField(entry, { field, op: same[0], value: same[1] });
}

function matchesField(entry: Entry, { field, op, value }: FieldFilter) {
  const found = valueAt(entry, field);
  if (!found) return false;
  const wanted = itemsOf(value);
  const isOneOf = (items: Value[], item: Value) => items.some(other => compare(item, other) === 0);
  const order = compare(found, value);
  const sameKind = rank(found) === rank(value);
  switch (op) {
    case 'EQUAL':
      return order === 0;
    case 'NOT_EQUAL':
      return order !== 0 && !isNull(found);
    case 'LESS_THAN':
      return sameKind && order < 0;
    case 'LESS_THAN_OR_EQUAL':
      return sameKind && order <= 0;
    case 'GREATER_THAN':
      return sameKind && order > 0;
    case 'GREATER_THAN_OR_EQUAL':
      return sameKind && order >= 0;
    case 'IN':
      return isOneOf(wanted, found);
    case 'NOT_IN':
      return !isNull(found) && !wanted.some(isNull) && !isOneOf(wanted, found);
    case 'ARRAY_CONTAINS':
      return isOneOf(itemsOf(found), value);
    case 'ARRAY_CONTAINS_ANY':
      return itemsOf(found).some(item => isOneOf(wanted, item));
    default:
      throw new DocumentError('INVALID_ARGUMENT', `Unknown filter ${op}.`);
  }
}

function isNull(value: Value) {
  return 'nullValue' in value;
}

export function itemsOf(value: Value | undefined) {
  return (value && 'arrayValue' in value && value.arrayValue.values) || [];
}
