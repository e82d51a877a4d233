// One row for each back-end call: method, path, body and result; the compiler reads the path's values out of its text.
import type { Json, RecordType } from '../records/codec';

/** How the reply's body becomes the result. */
export interface Result<R> {
  read(body: unknown): R;
}
export type Body = 'none' | 'json' | 'form';

/** The names in braces of a path: `{id}` in "/users/{id}". */
export type ValueNames<P extends string> = P extends `${string}{${infer Name}}${infer Rest}`
  ? Name | ValueNames<Rest>
  : never;

export interface Operation<P extends string = string, B = unknown, R = unknown> {
  method: 'GET' | 'POST' | 'PUT';
  path: P;
  body: Body;
  result: Result<R>;
  /** Only for the compiler: what the body holds. */
  sends?: B;
}

const mismatch = (expected: string): never => {
  throw new TypeError(`The reply is not ${expected}`);
};
const isObject = (body: unknown) => typeof body === 'object' && body !== null && !Array.isArray(body);

export const one = <T>(record: RecordType<T>): Result<T> => ({ read: record.fromJson });
/** A record, or none for an empty body. */
export const optional = <T>(record: RecordType<T>): Result<T | undefined> => ({
  read: body => (body === undefined || body === null ? undefined : record.fromJson(body)),
});
export const many = <T>(record: RecordType<T>): Result<T[]> => ({
  read: body => (Array.isArray(body) ? body.map(record.fromJson) : mismatch('a list')),
});
export const wholeNumber: Result<number | undefined> = {
  read: body => {
    if (body === undefined || body === null) return undefined;
    return Number.isInteger(body) ? (body as number) : mismatch('a whole number');
  },
};
/** The decoded body itself, whatever it holds; T names members that callers look at, each of any kind. */
export const raw = <K extends string = never>(
  ..._members: K[]
): Result<([K] extends [never] ? Json : { [name in K]?: Json }) | undefined> => ({
  read: body => (_members.length && !isObject(body) ? {} : body) as never,
});

/** What a body is: a JSON object of type B, or a multipart form. */
export const json = <B = Record<string, Json>>() => ({ kind: 'json' as const, sends: undefined as B | undefined });
export const form = { kind: 'form' as const, sends: undefined as FormData | undefined };
type Sent<B> = { kind: Exclude<Body, 'none'>; sends: B | undefined };

export const get = <const P extends string, R>(path: P, result: Result<R>): Operation<P, undefined, R> => ({
  method: 'GET',
  path,
  body: 'none',
  result,
});
const sending = (method: 'POST' | 'PUT') => {
  function row<const P extends string, R>(path: P, result: Result<R>): Operation<P, undefined, R>;
  function row<const P extends string, B, R>(path: P, body: Sent<B>, result: Result<R>): Operation<P, B, R>;
  function row(path: string, ...rest: [Result<unknown>] | [Sent<unknown>, Result<unknown>]): Operation {
    return rest.length === 1
      ? { method, path, body: 'none', result: rest[0] }
      : { method, path, body: rest[0].kind, result: rest[1] };
  }
  return row;
};
export const post = sending('POST');
export const put = sending('PUT');

type Values<P extends string> = { [name in ValueNames<P>]: string | number };
/** What a call takes: the path's values, if it has any, then the body, if it has one. */
export type Arguments<O> =
  O extends Operation<infer P, infer B, unknown>
    ? [...([ValueNames<P>] extends [never] ? [] : [values: Values<P>]), ...([B] extends [undefined] ? [] : [body: B])]
    : never;
export type Client<Table> = {
  [name in keyof Table]: (
    ...given: Arguments<Table[name]>
  ) => Promise<Table[name] extends Operation<string, any, infer R> ? R : never>;
};
