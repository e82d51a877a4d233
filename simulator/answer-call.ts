// The control calls over HTTP: a JSON body in, a JSON result out.
import type { IncomingMessage, ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import type { Calls } from './calls';

export async function answerCall(calls: Calls, request: IncomingMessage, response: ServerResponse) {
  const url = new URL(request.url!, 'http://localhost');
  const name = url.pathname === '/simulator/log' ? 'log' : url.pathname.slice('/simulator/calls/'.length);
  const reply = (status: number, body: unknown) => {
    response.writeHead(status, { 'Content-Type': 'application/json', 'Cache-Control': 'no-store' });
    response.end(JSON.stringify(body ?? null));
  };
  if (!Object.hasOwn(calls, name)) return reply(404, { message: `There is no call "${name}"` });
  // A page of another site must not reach them: it cannot send this type without being asked first.
  const isOwn = request.method === 'GET' ? name === 'log' : request.headers['content-type'] === 'application/json';
  if (!isOwn) return reply(405, { message: 'Calls are POST requests with a JSON body' });
  try {
    const given = request.method === 'GET' ? { after: Number(url.searchParams.get('after')) } : await text(request);
    const call = calls[name as keyof Calls] as (given: unknown) => unknown;
    reply(200, await call(typeof given === 'string' ? JSON.parse(given || '{}') : given));
  } catch (error) {
    reply(400, { message: (error as Error).message });
  }
}
