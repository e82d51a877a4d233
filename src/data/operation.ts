// One row for each back-end call: method, path, body and result; the compiler reads the path's values out of its text.
import type { Names, Values } from '../lib/template';
import { isObject, readEach, record, RecordError } from '../records/codec';
import type { Field, Json, JsonObject, Of, RecordType } from '../records/codec';

/** How the reply's body becomes the result. */
export interface Result<R> {
  read(body: unknown): R;
}
type Body = 'none' | 'json' | 'form';

export interface Operation<P extends string = string, B = unknown, R = unknown> {
  method: 'GET' | 'POST' | 'PUT';
  path: P;
  body: Body;
  result: Result<R>;
  /** After how many milliseconds without a word the call is given up. */
  patience: number;
  /** It changes nothing, or the newest one counts: it may arrive more than once. */
  needsNoId?: true;
  /** What a conflict is about stands in the status line of its reply. */
  namesConflicts?: true;
  /** Only for the compiler: what the body holds. */
  sends?: B;
}

const isEmpty = (body: unknown) => body === undefined || body === null;
const mismatch = (expected: string): never => {
  throw new RecordError(`expected ${expected}`);
};

export const one = <T>(record: RecordType<T>): Result<T> => ({ read: record.fromJson });
/** A record that the platform knows by its id: a reply without one tells of nothing. */
export const known = <T extends { id?: number }>(record: RecordType<T>): Result<T> => ({
  read(body) {
    const found = record.fromJson(body);
    return found.id === undefined ? mismatch('a record with its id') : found;
  },
});
/** A record, or none for an empty body. */
export const optional = <T>(record: RecordType<T>): Result<T | undefined> => ({
  read: body => (isEmpty(body) ? undefined : record.fromJson(body)),
});
/** Records, but for those that cannot be read. */
export const many = <T>(record: RecordType<T>): Result<T[]> => ({
  read: body => (Array.isArray(body) ? readEach(record, body) : mismatch('a list')),
});
export const wholeNumber: Result<number> = {
  read: body => (Number.isInteger(body) ? (body as number) : mismatch('a whole number')),
};
/** A whole number, or none for an empty body. */
export const optionalNumber: Result<number | undefined> = {
  read: body => (isEmpty(body) ? undefined : wholeNumber.read(body)),
};
/** The members that callers look at, whatever else the body holds; an empty body has none of them. */
export const members = <F extends Record<string, Field<any>>>(fields: F): Result<Of<ReturnType<typeof record<F>>>> => {
  const reply = record('reply', fields, { strict: true });
  return { read: body => reply.fromJson(isObject(body) ? body : {}) as Of<ReturnType<typeof record<F>>> };
};
/** An object of which callers take what they need. */
export const object: Result<JsonObject> = { read: body => (isObject(body) ? body : mismatch('an object')) };
/** An object, or none when it has no member. */
export const filled: Result<JsonObject | undefined> = {
  read: body => (isObject(body) && Object.keys(body).length > 0 ? body : undefined),
};
/** The body as it is, whatever it holds. */
export const raw: Result<Json | undefined> = { read: body => body as Json | undefined };
/** Only that the call succeeded counts. */
export const done: Result<void> = { read: () => undefined };

/** What a body is: a JSON object of type B, or a multipart form. */
export const json = <B>() => ({ kind: 'json' as const, sends: undefined as B | undefined });
export const form = { kind: 'form' as const, sends: undefined as FormData | undefined };
type Sent<B> = { kind: Exclude<Body, 'none'>; sends: B | undefined };

/** A dead connection answers nothing for minutes: whoever waits for a reply must hear of it, and can ask again. */
export const PATIENCE = 20_000;
/** A form holds a photo or an invoice: megabytes over a mobile network. */
const UPLOAD = 180_000;

export const get = <const P extends string, R>(path: P, result: Result<R>): Operation<P, undefined, R> => ({
  method: 'GET',
  path,
  body: 'none',
  result,
  patience: PATIENCE,
});
const sending = (method: 'POST' | 'PUT') => {
  function row<const P extends string, R>(path: P, result: Result<R>): Operation<P, undefined, R>;
  function row<const P extends string, B, R>(path: P, body: Sent<B>, result: Result<R>): Operation<P, B, R>;
  function row(path: string, ...rest: [Result<unknown>] | [Sent<unknown>, Result<unknown>]): Operation {
    const [sent, result] = rest.length === 1 ? [undefined, rest[0]] : rest;
    const body = sent?.kind ?? 'none';
    return { method, path, body, result, patience: body === 'form' ? UPLOAD : PATIENCE };
  }
  return row;
};
export const post = sending('POST');
export const put = sending('PUT');

/** The same call, given up after another time. */
export const within = <O extends Operation<string, any, any>>(patience: number, operation: O): O => ({
  ...operation,
  patience,
});

/** What is asked or reported again and again, in the form of a POST or a PUT. */
export const often = <O extends Operation<string, any, any>>(operation: O): O => ({ ...operation, needsNoId: true });

export const namingConflicts = <O extends Operation<string, any, any>>(operation: O): O => ({
  ...operation,
  namesConflicts: true,
});

/** What a driver waits for, and may send once more without harm. */
export const repeatable = <O extends Operation<string, any, any>>(operation: O) => within(30_000, operation);

/** What a call takes: the path's values, if it has any, then the body, if it has one. */
export type Arguments<O> =
  O extends Operation<infer P, infer B, unknown>
    ? [...([Names<P>] extends [never] ? [] : [values: Values<P>]), ...([B] extends [undefined] ? [] : [body: B])]
    : never;
export type Client<Table> = {
  [name in keyof Table]: (
    ...given: Arguments<Table[name]>
  ) => Promise<Table[name] extends Operation<string, any, infer R> ? R : never>;
};
