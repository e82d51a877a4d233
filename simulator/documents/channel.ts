// WebChannel, the two-way line between the document SDK and its server: the client's messages come as separate
// POSTs, the server's go down one long GET, numbered and kept until the client has confirmed them.
import { randomUUID } from 'node:crypto';
import type { IncomingMessage, ServerResponse } from 'node:http';

const KEEP_ALIVE_MS = 30_000;
const LOST_AFTER_MS = 60_000;
// The client keeps the text of a whole response, so a long one is ended and the client asks for the next.
const LONGEST_RESPONSE = 1_000_000;

export type Channel = {
  send(...messages: object[]): void;
  /** Sends a last word and hears no more: "close" is a clean end, "stop" or an error make the client come again. */
  end(last: 'close' | 'stop' | { error: object }): void;
};

/** What answers on a channel. */
export type Receiver = { receive(message: never): void; ended(): void };

class Session implements Channel {
  readonly id = randomUUID();
  receiver: Receiver | undefined;
  lastSent = 0;
  quietSince = Date.now();
  private unconfirmed: [id: number, content: unknown[]][] = [];
  private response: ServerResponse | undefined;
  private responseLength = 0;
  private written = 0;
  private isStreaming = true;
  private nextFromClient = 0;
  private isOver = false;

  get isConnected() {
    return this.response !== undefined;
  }

  send(...messages: object[]) {
    this.queue(messages);
  }

  end(last: 'close' | 'stop' | { error: object }) {
    if (this.isOver) return;
    this.queue([last]);
    this.isOver = true;
    this.response?.end();
  }

  keepAlive() {
    this.queue(['noop']);
  }

  confirm(id: number) {
    this.unconfirmed = this.unconfirmed.filter(([sent]) => sent > id);
  }

  /** Takes the response of the client's long GET, to write to it for as long as it stays open. */
  connect(response: ServerResponse, confirmed: number, isStreaming: boolean) {
    this.response?.end();
    this.response = response;
    this.responseLength = 0;
    this.isStreaming = isStreaming;
    this.written = confirmed;
    response.on('close', () => {
      if (this.response !== response) return;
      this.response = undefined;
      this.quietSince = Date.now();
    });
    // A client that sees no byte soon takes the line for one that holds data back.
    if (this.unconfirmed.length === 0 && isStreaming) this.keepAlive();
    else this.flush();
  }

  /** A client that missed our answer sends the same messages again, under the same numbers. */
  accept(first: number, messages: unknown[]) {
    for (const message of messages.slice(Math.max(0, this.nextFromClient - first))) {
      this.nextFromClient++;
      if (!this.isOver) this.receiver?.receive(message as never);
    }
  }

  private queue(contents: unknown[]) {
    if (this.isOver) return;
    for (const content of contents) this.unconfirmed.push([++this.lastSent, [content]]);
    this.flush();
  }

  private flush() {
    const waiting = this.unconfirmed.filter(([id]) => id > this.written);
    if (!this.response || waiting.length === 0) return;
    const text = frame(waiting);
    this.response.write(text);
    this.written = this.lastSent;
    this.quietSince = Date.now();
    this.responseLength += text.length;
    if (this.isStreaming && this.responseLength < LONGEST_RESPONSE && !this.isOver) return;
    this.response.end();
    this.response = undefined;
  }
}

/** The length counts UTF-16 units, as the client does, not bytes. */
function frame(content: unknown) {
  const text = JSON.stringify(content);
  return `${text.length}\n${text}`;
}

export function createChannels(open: (service: string, channel: Channel) => Receiver) {
  const sessions = new Map<string, Session>();

  function drop(session: Session) {
    sessions.delete(session.id);
    session.receiver?.ended();
  }

  const upkeep = setInterval(() => {
    for (const session of sessions.values()) {
      const quietMs = Date.now() - session.quietSince;
      if (session.isConnected && quietMs > KEEP_ALIVE_MS * 0.8) session.keepAlive();
      if (!session.isConnected && quietMs > LOST_AFTER_MS) drop(session);
    }
  }, 1000).unref();

  /** Answers one request of a channel; `body` is the form it posted. */
  function answer(service: string, request: IncomingMessage, response: ServerResponse, url: URL, body: string) {
    const query = url.searchParams;
    const form = new URLSearchParams(body);
    const messages = Array.from({ length: Number(form.get('count')) }, (_, i) => {
      return JSON.parse(form.get(`req${i}___data__`) ?? 'null') as unknown;
    });

    if (!query.has('SID')) {
      const session = new Session();
      sessions.set(session.id, session);
      session.receiver = open(service, session);
      response.end(frame([[0, ['c', session.id, hostPrefix(request), 8, 12, KEEP_ALIVE_MS]]]));
      session.accept(0, messages);
      return;
    }

    const session = sessions.get(query.get('SID')!);
    if (query.get('TYPE') === 'terminate') {
      if (session) drop(session);
      response.end();
      return;
    }
    if (!session) {
      response.statusCode = 400;
      response.end('Error: Unknown SID');
      return;
    }
    const confirmed = Number(query.get('AID') ?? 0);
    session.confirm(confirmed);
    if (request.method === 'GET') {
      session.connect(response, confirmed, query.get('CI') !== '1');
      return;
    }
    session.accept(Number(form.get('ofs')), messages);
    response.end(frame([Number(session.isConnected), session.lastSent, 0]));
  }

  /** Ends every line; the clients come back by themselves. */
  function hangUp() {
    for (const session of sessions.values()) {
      session.end('stop');
      drop(session);
    }
  }
  function close() {
    clearInterval(upkeep);
    hangUp();
  }

  return { answer, hangUp, close };
}

/**
 * A browser opens six connections to one host, and each tab holds two. Below "localhost" every name is this machine,
 * so each channel gets a host, and with it connections, of its own. A browser that does not find them says so by a cookie.
 */
function hostPrefix({ headers: { host = '', cookie = '' } }: IncomingMessage) {
  return /^localhost(:|$)/.test(host) && !cookie.includes('one-host') ? `line-${randomUUID().slice(0, 8)}` : '';
}
