// How every record is read from JSON and written back: one table of fields gives reader, writer and type.
import { platformNow } from '../lib/platform-time';
import { Stamp } from '../lib/stamp';

export type Json = null | boolean | number | string | Json[] | JsonObject;
export type JsonObject = { [key: string]: Json };

/** Names the record and the key that could not be read, never the value: it may be a secret. */
export class RecordError extends Error {
  override readonly name = 'RecordError';
  /** Puts the place where the reading failed in front, on the way out. */
  within(place: string): this {
    this.message = place + this.message;
    return this;
  }
}

const said = (value: unknown) => {
  if (value === undefined || value === null) return 'nothing';
  if (Array.isArray(value)) return 'a list';
  return typeof value === 'object' ? 'an object' : `a ${typeof value}`;
};
const wrong = (expected: string, value: unknown): never => {
  throw new RecordError(`: expected ${expected}, got ${said(value)}`);
};
/** Runs a reading; a failure inside it names this place too. */
const at = <T>(place: string, read: () => T): T => {
  try {
    return read();
  } catch (error) {
    throw error instanceof RecordError ? error.within(place) : error;
  }
};

interface Kind<T> {
  read(value: unknown, strict: boolean): T;
  write(value: T): unknown;
}
export interface Field<T> {
  kind: Kind<NonNullable<T>>;
  /** The value of a missing or null key. */
  absent(): T;
  /** The JSON key, where it is not the field's own name. */
  key?: string;
}

const same = (value: unknown) => value;
const kind = <T>(expected: string, fits: (value: unknown) => value is T): Kind<T> => ({
  read: value => (fits(value) ? value : wrong(expected, value)),
  write: same,
});
const isNumber = (value: unknown): value is number => typeof value === 'number';
export const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const kinds = {
  text: kind('a text', value => typeof value === 'string'),
  // Whoever writes a year or a number plate may take it for a number.
  textOrNumber: {
    read: value => (isNumber(value) ? String(value) : kinds.text.read(value, false)),
    write: same,
  } as Kind<string>,
  flag: kind('a truth value', value => typeof value === 'boolean'),
  real: kind('a number', isNumber),
  object: kind('an object', isObject),
  any: { read: value => value as Json, write: same } as Kind<Json>,
  // A strict record refuses a fraction, every other cuts it off.
  whole: {
    read: (value, strict) => {
      if (!isNumber(value) || (strict && !Number.isInteger(value))) return wrong('a whole number', value);
      return Math.trunc(value) + 0;
    },
    write: same,
  } as Kind<number>,
  stamp: {
    read: value => (typeof value === 'string' && Stamp.parse(value)) || wrong('a date-time in ISO-8601', value),
    write: value => value.toIso(),
  } as Kind<Stamp>,
};

/** A field without a default is empty (undefined) when its key is missing or null. */
interface Make<T> {
  (): Field<T | undefined>;
  (absent: T | (() => T)): Field<T>;
}
const field = <T>(of: Kind<T>) =>
  ((absent?: T | (() => T)) => ({
    kind: of,
    absent:
      typeof absent === 'function' ? (absent as () => T) : () => (Array.isArray(absent) ? absent.slice() : absent),
  })) as Make<T>;

export const text = field(kinds.text);
export const textOrNumber = field(kinds.textOrNumber);
export const flag = field(kinds.flag);
export const whole = field(kinds.whole);
export const real = field(kinds.real);
export const stamp = field(kinds.stamp);
/** The default of date-times that read as the time of reading. */
export const now = () => Stamp.local(platformNow());

/** Any JSON, taken and written as it is. */
export const any = field(kinds.any);
/** A JSON object, whatever it holds. */
export const object = field(kinds.object);

const kindOf = <T>(record: RecordType<T>): Kind<T> => ({ read: record.read, write: record.toJson });
/** A nested record, empty when absent. */
export const nested = <T>(record: RecordType<T>) => field(kindOf(record))();

const listOf = <T>(element: Kind<T>): Kind<T[]> => ({
  read: (value, strict) =>
    Array.isArray(value)
      ? value.map((item, index) => at(`[${index}]`, () => element.read(item, strict)))
      : wrong('a list', value),
  write: value => value.map(element.write),
});
/** A list of records: `list(Pause)` is empty (undefined) when absent, `list(Pause, [])` an empty list. */
export function list<T>(record: RecordType<T>): Field<T[] | undefined>;
export function list<T>(record: RecordType<T>, absent: []): Field<T[]>;
export function list<T>(record: RecordType<T>, absent?: []): Field<T[] | undefined> {
  return { kind: listOf(kindOf(record)), absent: () => absent && [] };
}
/** A list of records in which null keeps its place, as undefined. */
export const listWithGaps = <T>(record: RecordType<T>): Field<(T | undefined)[]> => ({
  kind: listOf<T | undefined>({
    read: item => (item === null ? undefined : record.read(item)),
    write: item => (item === undefined ? null : record.toJson(item)),
  }),
  absent: () => [],
});
/**
 * Reads records that a screen lists, such as a day's rides. The driver needs the others too when one of them cannot be
 * read: it is left out. Only when nothing can be read of any, the whole list fails.
 */
export function readEach<T>(record: RecordType<T>, items: unknown[]): T[] {
  const failures: RecordError[] = [];
  const records = items.flatMap(item => {
    try {
      return [record.fromJson(item)];
    } catch (error) {
      if (!(error instanceof RecordError)) throw error;
      failures.push(error);
      return [];
    }
  });
  if (failures[0] && records.length === 0) throw failures[0];
  for (const { message } of failures) console.warn(`One record of a list was left out. ${message}`);
  return records;
}
/** A list of records that stand for themselves: one that cannot be read is left out. */
export const each = <T>(record: RecordType<T>): Field<T[]> => ({
  kind: {
    read: value => (Array.isArray(value) ? readEach(record, value) : wrong('a list', value)),
    write: value => value.map(record.toJson),
  },
  absent: () => [],
});
/** Lists of plain values. */
export const texts = field(listOf(kinds.text));
export const stamps = field(listOf(kinds.stamp));
export const objects = field(listOf(kinds.object));
export const anyList = field(listOf(kinds.any));

/** The same field under another JSON key. */
export const key = <T>(name: string, of: Field<T>): Field<T> => ({ ...of, key: name });
/** The same field, without which the record does not read. */
export const required = <T>(of: Field<T>): Field<NonNullable<T>> =>
  ({ ...of, absent: () => wrong('a value', undefined) }) as Field<NonNullable<T>>;
/** The same field, whose value is turned into another one when it has been read. */
export const mapped = <A, B>(of: Field<A>, to: (value: A) => B): Field<B> =>
  ({
    ...of,
    kind: { read: (value, strict) => to(of.kind.read(value, strict)), write: same },
    absent: () => to(of.absent()),
  }) as Field<B>;

type Fields = Record<string, Field<any>>;
type Values<F extends Fields> = { readonly [K in keyof F]: F[K] extends Field<infer T> ? T : never };
/** The plain value type of a record: `type User = Of<typeof User>`. */
export type Of<R> = R extends RecordType<infer T> ? T : never;

export interface RecordType<T> {
  readonly name: string;
  readonly keys: readonly string[];
  /** Builds the record from a JSON object, or throws a RecordError that names the wrong key. */
  fromJson(json: unknown): T;
  /** A field that the record lacks is written as empty. */
  toJson(this: void, record: Partial<T>): Record<string, Json>;
  /** As fromJson; a failure names only the key, for the record around it to name itself. */
  read(this: void, json: unknown): T;
}

/** The same record, for the app to make as well: any of its fields may be left out. */
export const partial = <T>(record: RecordType<T>) => record as RecordType<Partial<T>>;

interface Options {
  /** Reads whole numbers without converting: a fraction fails the record. */
  strict?: boolean;
  /** Keys that are left out, not written as null, when their field is empty. */
  leaveOut?: string[];
}

export function record<F extends Fields>(name: string, fields: F, options: Options = {}): RecordType<Values<F>> {
  const strict = options.strict ?? false;
  type Row = { field: string; key: string; of: Field<unknown> };
  let table: Row[] | undefined;
  let blank: Record<string, unknown>;
  // Made at the first use: a getter may name a record that is declared further down.
  const rows = () => {
    if (table) return table;
    table = Object.entries(fields).map(([field, of]) => ({ field, key: of.key ?? field, of }));
    // Copying an object that JSON.parse made takes half the time of building one key by key.
    blank = JSON.parse(JSON.stringify(Object.fromEntries(table.map(row => [row.field, null]))));
    return table;
  };
  const read = (json: unknown) => {
    if (!isObject(json)) return wrong('an object', json);
    const table = rows();
    const out = { ...blank };
    let current = '';
    try {
      for (const row of table) {
        current = row.key;
        const value = json[current];
        out[row.field] = value === undefined || value === null ? row.of.absent() : row.of.kind.read(value, strict);
      }
    } catch (error) {
      throw error instanceof RecordError ? error.within(`.${current}`) : error;
    }
    return out as Values<F>;
  };
  return {
    name,
    get keys() {
      return rows().map(row => row.key);
    },
    read,
    fromJson: json => at(name, () => read(json)),
    toJson: value => {
      const out: Record<string, Json> = {};
      for (const row of rows()) {
        const item = (value as Record<string, unknown>)[row.field];
        if (item !== undefined && item !== null) out[row.key] = row.of.kind.write(item) as Json;
        else if (!options.leaveOut?.includes(row.key)) out[row.key] = null;
      }
      return out;
    },
  };
}
