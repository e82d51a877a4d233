// The values of a document as they travel on the wire: read, written, compared, and turned into plain JavaScript.

export type Value =
  | { nullValue: null | 'NULL_VALUE' }
  | { booleanValue: boolean }
  | { integerValue: string | number }
  | { doubleValue: string | number }
  | { timestampValue: string }
  | { stringValue: string }
  | { bytesValue: string }
  | { referenceValue: string }
  | { geoPointValue: { latitude?: number; longitude?: number } }
  | { arrayValue: { values?: Value[] } }
  | { mapValue: { fields?: Fields } };

export type Fields = Record<string, Value>;
export type Data = Record<string, unknown>;

// Values of different kinds sort in this order.
const KINDS = [
  'nullValue',
  'booleanValue',
  'doubleValue',
  'timestampValue',
  'stringValue',
  'bytesValue',
  'referenceValue',
  'geoPointValue',
  'arrayValue',
  'mapValue',
];

export function rank(value: Value) {
  return 'integerValue' in value ? KINDS.indexOf('doubleValue') : KINDS.findIndex(kind => kind in value);
}

/** A document's path below the database's root: "messages/abc/chats/def". */
export function pathOf(name: string) {
  return name.replace(/^projects\/[^/]+\/databases\/[^/]+\/documents(\/|$)/, '');
}

export function compare(a: Value, b: Value): number {
  if (rank(a) !== rank(b)) return rank(a) - rank(b);
  if ('booleanValue' in a && 'booleanValue' in b) return Number(a.booleanValue) - Number(b.booleanValue);
  if ('timestampValue' in a && 'timestampValue' in b) return compareTimes(a.timestampValue, b.timestampValue);
  if ('stringValue' in a && 'stringValue' in b) return compareTexts(a.stringValue, b.stringValue);
  if ('bytesValue' in a && 'bytesValue' in b) return Buffer.compare(bytes(a.bytesValue), bytes(b.bytesValue));
  if ('referenceValue' in a && 'referenceValue' in b)
    return comparePaths(pathOf(a.referenceValue), pathOf(b.referenceValue));
  if ('geoPointValue' in a && 'geoPointValue' in b) {
    const [p, q] = [a.geoPointValue, b.geoPointValue];
    return compareNumbers(p.latitude ?? 0, q.latitude ?? 0) || compareNumbers(p.longitude ?? 0, q.longitude ?? 0);
  }
  if ('arrayValue' in a && 'arrayValue' in b) return compareLists(a.arrayValue.values, b.arrayValue.values, compare);
  if ('mapValue' in a && 'mapValue' in b) {
    return compareLists(sorted(a.mapValue.fields), sorted(b.mapValue.fields), (p, q) => {
      return compareTexts(p[0], q[0]) || compare(p[1], q[1]);
    });
  }
  return 'nullValue' in a ? 0 : compareNumbers(numberIn(a), numberIn(b));
}

export function comparePaths(a: string, b: string) {
  return compareLists(a.split('/'), b.split('/'), compareTexts);
}

/** Times come with any number of decimals; nanoseconds are the finest. */
export function compareTimes(a: string, b: string) {
  const [p, q] = [a, b].map(time => time.slice(0, 19) + time.slice(20, -1).padEnd(9, '0')) as [string, string];
  return p < q ? -1 : Number(p > q);
}

function compareTexts(a: string, b: string) {
  return a === b ? 0 : Buffer.compare(Buffer.from(a), Buffer.from(b));
}

function compareNumbers(a: number, b: number) {
  if (Number.isNaN(a) || Number.isNaN(b)) return Number(Number.isNaN(b)) - Number(Number.isNaN(a));
  return a < b ? -1 : Number(a > b);
}

function compareLists<T>(a: T[] = [], b: T[] = [], compareItems: (a: T, b: T) => number) {
  for (let i = 0; i < Math.min(a.length, b.length); i++) {
    const order = compareItems(a[i]!, b[i]!);
    if (order !== 0) return order;
  }
  return a.length - b.length;
}

function sorted(fields: Fields = {}) {
  return Object.entries(fields).sort((a, b) => compareTexts(a[0], b[0]));
}

function bytes(base64: string) {
  return Buffer.from(base64, 'base64');
}

export function numberIn(value: Value) {
  if ('integerValue' in value) return Number(value.integerValue);
  return 'doubleValue' in value ? Number(value.doubleValue) : NaN;
}

export function numberValue(number: number): Value {
  if (Number.isSafeInteger(number)) return { integerValue: String(number) };
  return { doubleValue: Number.isFinite(number) ? number : String(number) };
}

/** "data.done" names a field within a map; a key with other signs than letters, digits and _ stands in backticks. */
export function parseFieldPath(text: string) {
  return Array.from(text.matchAll(/`((?:[^`\\]|\\.)*)`|[^.`]+/g), ([plain, quoted]) => {
    return quoted === undefined ? plain : quoted.replace(/\\(.)/g, '$1');
  });
}

export function readField(fields: Fields, [key = '', ...rest]: string[]): Value | undefined {
  const value = Object.hasOwn(fields, key) ? fields[key] : undefined;
  if (value === undefined || rest.length === 0) return value;
  return 'mapValue' in value ? readField(value.mapValue.fields ?? {}, rest) : undefined;
}

/** The same fields with one of them changed, or taken away when there is no value. */
export function writeField(fields: Fields, [key = '', ...rest]: string[], value: Value | undefined): Fields {
  if (rest.length === 0) {
    if (value) return { ...fields, [key]: value };
    return Object.fromEntries(Object.entries(fields).filter(([name]) => name !== key));
  }
  const inner = readField(fields, [key]);
  const isMap = inner !== undefined && 'mapValue' in inner;
  if (!isMap && !value) return fields;
  const innerFields = writeField((isMap && inner.mapValue.fields) || {}, rest, value);
  return { ...fields, [key]: { mapValue: { fields: innerFields } } };
}

export function toFields(data: object): Fields {
  const given = Object.entries(data).filter(([, value]) => value !== undefined);
  return Object.fromEntries(given.map(([key, value]) => [key, toValue(value)]));
}

export function toValue(plain: unknown): Value {
  if (plain === null) return { nullValue: null };
  if (typeof plain === 'boolean') return { booleanValue: plain };
  if (typeof plain === 'number') return numberValue(plain);
  if (typeof plain === 'string') return { stringValue: plain };
  if (plain instanceof Date) return { timestampValue: plain.toISOString() };
  if (Array.isArray(plain)) return { arrayValue: { values: plain.map(toValue) } };
  if (typeof plain === 'object') return { mapValue: { fields: toFields(plain) } };
  throw new TypeError(`A document cannot hold a ${typeof plain}.`);
}

export function toData(fields: Fields): Data {
  return Object.fromEntries(Object.entries(fields).map(([key, value]) => [key, toPlain(value)]));
}

function toPlain(value: Value): unknown {
  if ('nullValue' in value) return null;
  if ('booleanValue' in value) return value.booleanValue;
  if ('timestampValue' in value) return new Date(value.timestampValue);
  if ('stringValue' in value) return value.stringValue;
  if ('bytesValue' in value) return bytes(value.bytesValue);
  if ('referenceValue' in value) return pathOf(value.referenceValue);
  if ('geoPointValue' in value) return { latitude: 0, longitude: 0, ...value.geoPointValue };
  if ('arrayValue' in value) return (value.arrayValue.values ?? []).map(toPlain);
  if ('mapValue' in value) return toData(value.mapValue.fields ?? {});
  return numberIn(value);
}
