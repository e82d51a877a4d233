// The voice network of the simulator: it signs channels, lets in who has the right token, and passes greetings on.
import { randomUUID } from 'node:crypto';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import type { Documents } from './documents/documents';

/** `isSignedIn` judges the token of a driver's session. */
export function createVoice(documents: Documents, isSignedIn: (token: string) => boolean) {
  const signed = new Map<string, string>();
  const sides = new Map<string, { channel: string; response: ServerResponse }>();

  const others = (channel: string, side: string) =>
    [...sides].filter(([other, { channel: joined }]) => other !== side && joined === channel);
  function tell(channel: string, side: string, told: string) {
    for (const [, { response }] of others(channel, side)) response.write(`data: ${told}\n\n`);
  }

  return {
    /** "/voice/token?channel=…", as our own server answers it. */
    sign(request: IncomingMessage, response: ServerResponse) {
      const channel = new URL(request.url!, 'http://localhost').searchParams.get('channel') ?? '';
      const isAllowed = isSignedIn(request.headers.authorization?.replace(/^Bearer /, '') ?? '') && channel !== '';
      const token = randomUUID();
      if (isAllowed) signed.set(channel, token);
      response.writeHead(isAllowed ? 200 : 401, { 'Content-Type': 'application/json' });
      response.end(JSON.stringify(isAllowed ? { token } : { message: 'Reconnectez-vous.' }));
    },
    async join(request: IncomingMessage, response: ServerResponse) {
      const { searchParams: query } = new URL(request.url!, 'http://localhost');
      const [channel, token, side] = ['channel', 'token', 'side'].map(name => query.get(name) ?? '') as [
        string,
        string,
        string,
      ];
      const document = documents.get(`voice_calls/${channel}`);
      // The caller is there before the call is written.
      if (token === '' || token !== (document?.token ?? signed.get(channel))) {
        response.writeHead(403).end();
        return;
      }
      if (request.method === 'POST') {
        tell(channel, side, await text(request));
        response.writeHead(204).end();
        return;
      }
      response.writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' });
      response.write(':\n\n');
      tell(channel, side, '"come"');
      sides.set(side, { channel, response });
      response.on('close', () => {
        sides.delete(side);
        tell(channel, side, '"gone"');
      });
    },
    close() {
      for (const { response } of sides.values()) response.end();
    },
  };
}
