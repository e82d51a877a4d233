// Lets a function from Request to Response answer a Node web server.
import type { IncomingMessage, ServerResponse } from 'node:http';
import { buffer } from 'node:stream/consumers';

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

export async function answerWith(fetch: Fetch, incoming: IncomingMessage, response: ServerResponse) {
  const reply = await fetch(await read(incoming));
  response.writeHead(reply.status, Object.fromEntries(reply.headers));
  response.end(new Uint8Array(await reply.arrayBuffer()));
}
