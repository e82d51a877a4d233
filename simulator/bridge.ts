// Lets a function from Request to Response answer a Node web server.
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { createErrands } from '../scripts/errands.mjs';
import { breakOff } from './answers';
import type { Answer } from './answers';

type Fetch = (request: Request) => Promise<Response>;

/** `pass` is the piece of the app's own server that stands between the phone's line and the platform. */
export async function answerWith(
  fetch: Fetch,
  pass: ReturnType<typeof createErrands>,
  incoming: IncomingMessage,
  body: Buffer,
  response: ServerResponse,
  { twice, lost, closed }: Pick<Answer, 'twice' | 'lost' | 'closed'> = {},
) {
  const { method = 'GET', headers, url } = incoming;
  const hasBody = !['GET', 'HEAD', 'OPTIONS'].includes(method);
  async function send() {
    const request = {
      method,
      headers: headers as Record<string, string>,
      ...(hasBody && { body: new Uint8Array(body) }),
    };
    const reply = await fetch(new Request(`http://${headers.host}${url}`, request));
    const { status, headers: given } = reply;
    return { status, headers: Object.fromEntries(given), body: Buffer.from(await reply.arrayBuffer()) };
  }
  if (twice) await pass(incoming, body, send);
  const reply = await pass(incoming, body, send);
  if (lost) return breakOff(incoming);
  if (closed) return void incoming.socket.end();
  response.writeHead(reply.status, reply.headers);
  response.end(reply.body);
}
