// The control calls over HTTP: a JSON body in, a JSON result out.
import type { IncomingMessage, ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import type { Calls } from './calls';

type Call = (given: unknown) => unknown;

/** Finds "rides/request" in the calls; what every object has by nature is none. */
function find(calls: object, path: string): Call | undefined {
  let found: unknown = calls;
  for (const name of path.split('/')) {
    const here = found as Record<string, unknown>;
    found = typeof here === 'object' && Object.hasOwn(here, name) ? here[name] : undefined;
  }
  return typeof found === 'function' ? (found as Call) : undefined;
}

export async function answerCall(calls: Calls, request: IncomingMessage, response: ServerResponse) {
  const { pathname, searchParams } = new URL(request.url!, 'http://localhost');
  const isLog = pathname === '/simulator/log';
  const name = pathname.slice('/simulator/calls/'.length);
  const call = isLog ? (calls.network.log as Call) : find(calls, name);
  const reply = (status: number, body: unknown) => {
    // A kept line may close just when a journey that was busy for seconds sends its next call.
    const headers = { 'Content-Type': 'application/json', 'Cache-Control': 'no-store', Connection: 'close' };
    response.writeHead(status, headers);
    response.end(JSON.stringify(body ?? null));
  };
  if (!call) return reply(404, { message: `There is no call "${name}"` });
  // A page of another site must not reach them: it cannot send this type without being asked first.
  const isOwn = request.method === 'GET' ? isLog : request.headers['content-type'] === 'application/json';
  if (!isOwn) return reply(405, { message: 'Calls are POST requests with a JSON body' });
  try {
    const isGet = request.method === 'GET';
    reply(
      200,
      await call(isGet ? { after: Number(searchParams.get('after')) } : JSON.parse((await text(request)) || '{}')),
    );
  } catch (error) {
    reply(400, { message: (error as Error).message });
  }
}
