// Lets a function from Request to Response answer a Node web server.
import type { IncomingMessage, ServerResponse } from 'node:http';
import { buffer } from 'node:stream/consumers';
import { breakOff } from './answers';
import type { Answer } from './answers';

type Fetch = (request: Request) => Promise<Response>;

async function read(incoming: IncomingMessage): Promise<Request> {
  const { method, headers, url } = incoming;
  const hasBody = method !== 'GET' && method !== 'HEAD' && method !== 'OPTIONS';
  return new Request(`http://${headers.host}${url}`, {
    method,
    headers: headers as Record<string, string>,
    ...(hasBody && { body: await buffer(incoming) }),
  });
}

export async function answerWith(
  fetch: Fetch,
  incoming: IncomingMessage,
  response: ServerResponse,
  { twice, lost }: Pick<Answer, 'twice' | 'lost'> = {},
) {
  const request = await read(incoming);
  if (twice) await fetch(request.clone());
  const reply = await fetch(request);
  if (lost) return breakOff(incoming);
  response.writeHead(reply.status, Object.fromEntries(reply.headers));
  response.end(new Uint8Array(await reply.arrayBuffer()));
}
