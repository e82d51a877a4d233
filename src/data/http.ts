// The one way to the REST back end: default headers, one request function, and failures that can be told safely.
import { settings } from '../lib/settings';
import { newId } from '../lib/new-id';
import { hearPlatform } from '../lib/platform-time';
import { fill } from '../lib/template';
import { clock } from '../phone/clock';
import { connectivity } from '../phone/connectivity';
import { RecordError } from '../records/codec';
import type { Arguments, Client, Operation } from './operation';

/** A call that the back end refused, or (without a status) that got no reply. Its text holds no header and no value. */
export class HttpFailure extends Error {
  override readonly name = 'HttpFailure';
  readonly status: number | undefined;
  readonly body: unknown;
  /** The token the call was made with, to tell a refusal of the current session from an older one. */
  readonly token: string | undefined;
  /** The phone had no network when the call was made, and none when it failed. */
  wasOffline = false;

  constructor(place: string, status?: number, body?: unknown, token?: string, cause?: unknown) {
    super(`${place}: ${status ?? 'no reply'}`, { cause });
    this.status = status;
    this.body = body;
    // Not enumerable, so that no log and no crash report prints it.
    Object.defineProperty(this, 'token', { value: token, enumerable: false });
    Object.defineProperty(this, 'body', { value: body, enumerable: false });
  }

  /** On the home screen these mean that the driver has to sign in again. */
  get asksForSignIn(): boolean {
    return [401, 403, 498].includes(this.status ?? 0);
  }

  /** Neither a yes nor a no: no reply came, none from the platform itself while it starts anew, or it was asked too often. */
  get isLost(): boolean {
    return this.status === undefined || this.status >= 500 || this.status === 429;
  }

  /** No reply came in the time that the call was given; another try may have better luck. */
  get isLate(): boolean {
    return this.status === undefined && (this.cause as Error | undefined)?.name === 'TimeoutError';
  }

  /** The back end's own French sentence, when it sent one; several faults of a form stand in one line. */
  get said(): string | undefined {
    const message = (this.body as { message?: unknown } | undefined)?.message;
    const said = [message].flat();
    return said.every(part => typeof part === 'string') ? said.join(' ') : undefined;
  }
}

/**
 * Whether the platform may have done what it was asked: only a phone without a network has surely sent nothing, and what is one
 * too many (429) is not looked at. What goes out again may have arrived before.
 */
export const mayHaveArrived = (error: unknown, isAgain = false): boolean =>
  !(error instanceof HttpFailure) || (error.isLost && (isAgain || (error.status !== 429 && !error.wasOffline)));

/** An HTTP client: the token that signs its requests. Each context has its own. */
export interface Http {
  headers: Record<string, string>;
  readonly token: string | undefined;
}
export const createHttp = (): Http => ({
  headers: {},
  get token() {
    return this.headers.Authorization?.slice('Bearer '.length) || undefined;
  },
});

export const http = createHttp();

/** Signs every later request of the client. No token gives an empty header, an empty one the bare word. */
export function initHttpClient(token?: string, client: Http = http): Http {
  client.headers = { Authorization: token === undefined ? '' : `Bearer ${token}`, 'Content-Type': 'application/json' };
  return client;
}

interface Errand {
  /** Under which it has its effect once, however often it is sent. */
  id?: string | undefined;
  /** An earlier one, whose end the app's own server waits for: the call asks about it, or takes its place. */
  after?: string | undefined;
}
/** The one whose call is being made. */
let errand: Errand | undefined;
/** Makes a call for an errand of the driver's. Only what is called before the first `await` belongs to it. */
export function forErrand<T>(its: Errand, call: () => T): T {
  errand = its;
  try {
    return call();
  } finally {
    errand = undefined;
  }
}
/** For how long the app's own server surely knows an errand's id, in ms: by then a call has arrived, or never will. */
export const KNOWN = 180_000;
/** Only the app's own server surely gives the first reply to what comes twice, and waits for an earlier errand. */
export const passesOnOnce = (): boolean =>
  typeof location === 'undefined' || new URL(settings.apiAddress, location.href).origin === location.origin;

/** JSON replies are decoded, an empty body gives none, anything else stays text. */
const decode = async (reply: Response, hear: () => void): Promise<unknown> => {
  // Of what is read part by part alone, the browser's own tools lose the text now and then.
  const parts = reply.clone().body?.pipeTo(new WritableStream({ write: hear }));
  const [text] = await Promise.all([reply.text(), parts]);
  if (!text.trim()) return undefined;
  if (/[/+]json\b/i.test(reply.headers.get('Content-Type') ?? '')) return JSON.parse(text);
  // A maintenance page, or the sign-in page of a network: the platform has not heard the call.
  if (text.trimStart().startsWith('<')) throw new Error('A page in place of an answer');
  return text;
};

/** Of which answers the crash reports have heard: by path and field, for a ride is asked for every second. */
const reported = new Set<string>();
/** The driver only sees that something is missing, and the company would never hear why. */
function report(unreadable: Error): Error {
  const place = unreadable.message.replace(/\[\d+\]|: expected .*/g, '');
  // There is none outside browsers.
  if (!reported.has(place)) globalThis.reportError?.(unreadable);
  reported.add(place);
  return unreadable;
}

export async function request(
  operation: Operation<string, any, any>,
  given: readonly unknown[],
  client: Http = http,
): Promise<unknown> {
  const rest = [...given];
  const values = operation.path.includes('{') ? (rest.shift() as Record<string, string | number>) : {};
  const path = fill(operation.path, values, encodeURIComponent);
  const place = `${operation.method} ${operation.path.split('?')[0]}`;
  const headers = { ...client.headers };
  // The browser writes the type of a form itself, with its boundary.
  if (operation.body === 'form') delete headers['Content-Type'];
  // Browsers repeat a call by themselves when the line closes before the reply.
  const { id, after } = errand ?? { id: newId() };
  if (id && operation.method !== 'GET' && !operation.needsNoId) headers['Idempotency-Key'] = id;
  if (after && passesOnOnce()) headers['After-Errand'] = after;
  const body =
    operation.body === 'none' ? undefined : operation.body === 'form' ? (rest[0] as FormData) : JSON.stringify(rest[0]);

  // The client may carry another driver's token by the time the reply comes.
  const token = client.token;
  const limit = new AbortController();
  const { signal } = limit;
  let silence: AbortSignal | undefined;
  /** Or the browser would keep the call, with its photos, until its time is over. */
  const letGo = () => void (silence && (silence.onabort = null));
  /** Only silence ends a call: a long reply takes a slow line as long as it needs. */
  const hear = () => {
    letGo();
    const begun = AbortSignal.timeout(operation.patience);
    begun.onabort = () => limit.abort(begun.reason);
    silence = begun;
  };
  hear();
  const isOffline = !connectivity.online();
  const failed = (status?: number, said?: unknown, cause?: unknown) =>
    Object.assign(new HttpFailure(place, status, said, token, signal.aborted ? signal.reason : cause), {
      wasOffline: isOffline && !connectivity.online(),
    });
  const sent = {
    method: operation.method,
    headers,
    body,
    // A ride that is read again every second must never come out of the browser's cache.
    cache: 'no-store',
    // The browser would follow with a GET, and what the driver has asked for would be forgotten.
    redirect: operation.method === 'GET' ? 'follow' : 'error',
    signal,
  } as const;
  const reply = await fetch(settings.apiAddress + path, sent).catch((cause: unknown) => {
    letGo();
    throw failed(undefined, undefined, cause);
  });
  // One that was sent twice may have been answered a while ago.
  if (operation.method === 'GET') hearPlatform(reply.headers.get('Date'), clock.now());
  const decoded = await decode(reply, hear)
    .finally(letGo)
    .catch((cause: unknown) => {
      const status = reply.ok ? undefined : reply.status;
      // The connection broke in the middle of the reply, or it is none of the platform's.
      if (!(cause instanceof SyntaxError)) throw failed(status, undefined, cause);
      // The body is not what its type says. Without the cause, which quotes it.
      throw status ? failed(status) : report(new RecordError(`${place}: the reply is not JSON`));
    });
  if (!reply.ok) {
    const isNamed = operation.namesConflicts && reply.status === 409;
    // HTTP/2 has no words beside a status: the app's own server hands them on in a header.
    throw failed(reply.status, isNamed ? { message: reply.headers.get('Status-Text') ?? reply.statusText } : decoded);
  }
  try {
    return operation.result.read(decoded);
  } catch (error) {
    throw error instanceof RecordError ? report(error.within(`${place}: `)) : error;
  }
}

/** A function for each row of a table. */
export const createClient = <T extends Record<string, Operation<string, any, any>>>(table: T, client: Http = http) =>
  Object.fromEntries(
    Object.entries(table).map(([name, operation]) => [
      name,
      (...given: Arguments<Operation>) => request(operation, given as unknown[], client),
    ]),
  ) as unknown as Client<T>;
