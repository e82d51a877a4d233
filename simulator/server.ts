// Puts the simulator together: everything that the app talks to, behind one request handler.
import type { IncomingMessage, ServerResponse } from 'node:http';
import { createAnswers } from './answers';
import { createCalls } from './control/calls';
import { answerCall } from './control/http';
import { createDocuments } from './documents/documents';
import { createLog } from './log';
import { createPush } from './push';
import { createSocket } from './socket';

/** The paths that the simulator answers; everything else is the app's own files. */
const SERVICES = /^\/(api|maps\/api|geocoding|translation|map|google\.firestore\.v1\.Firestore|v1\/projects)\//;

export function createSimulator(_options: { life?: boolean } = {}) {
  const log = createLog();
  const answers = createAnswers();
  const push = createPush();
  const socket = createSocket(log);
  const documents = createDocuments();
  const calls = createCalls({ log, answers, push, socket, documents });

  async function serve(request: IncomingMessage, response: ServerResponse) {
    const url = request.url!;
    const done = log.add(request.method!, url);
    response.on('close', () => done(response.headersSent ? response.statusCode : 0));
    if (await answers.give(request, response)) return;
    if (documents.handle(request, response)) return;
    response.writeHead(404, { 'Content-Type': 'application/json' });
    response.end(JSON.stringify({ message: `${request.method} ${url.split('?', 1)[0]} is not known here` }));
  }

  return {
    calls,
    handle(request: IncomingMessage, response: ServerResponse, next: () => void) {
      const url = request.url ?? '/';
      if (url.startsWith('/simulator/push')) push.listen(request, response);
      else if (/^\/simulator\/(calls|log)\b/.test(url)) void answerCall(calls, request, response);
      else if (SERVICES.test(url)) void serve(request, response);
      else next();
    },
    /** The connections that are no requests: Socket.IO. */
    attach: socket.attach,
    close() {
      push.close();
      socket.close();
      documents.close();
    },
  };
}
