// Push messages reach the phone through the open page, which listens to "/simulator/push".
import type { IncomingMessage, ServerResponse } from 'node:http';

/** What the platform's push carries; `data.data` is a JSON text. */
export interface PushMessage {
  notification?: { title: string; body: string };
  data: { type_alert: string; data: string };
}

export type Push = ReturnType<typeof createPush>;

export function createPush() {
  const phones = new Set<{ response: ServerResponse; token: string | null }>();
  return {
    /** To the phone with this token, or without one to every open page; tells how many it has reached. */
    send(message: PushMessage, token?: string): number {
      const event = `data: ${JSON.stringify(message)}\n\n`;
      const reached = [...phones].filter(phone => [undefined, phone.token].includes(token) || phone.token === null);
      for (const { response } of reached) response.write(event);
      return reached.length;
    },
    /** A phone listens: an event stream, with the phone's push token as "?token=". */
    listen(request: IncomingMessage, response: ServerResponse) {
      const phone = { response, token: new URL(request.url!, 'http://localhost').searchParams.get('token') };
      response.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' });
      // A first line, so that the page knows at once that it is connected.
      response.write(':\n\n');
      phones.add(phone);
      response.on('close', () => phones.delete(phone));
    },
    close() {
      for (const phone of phones) phone.response.end();
    },
  };
}
