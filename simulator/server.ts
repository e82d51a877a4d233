// Puts the simulator together: everything that the app talks to, behind one request handler.
import type { IncomingMessage, ServerResponse } from 'node:http';
import { buffer } from 'node:stream/consumers';
import { createErrands } from '../scripts/errands.mjs';
import { momentOf } from '../src/phone/simulated-clock';
import type { Start } from '../src/phone/simulated-clock';
import { createAnswers } from './answers';
import { createBackEnd } from './back-end/back-end';
import { answerWith } from './bridge';
import { createCalls } from './calls';
import type { SentCode } from './calls';
import { answerCall } from './answer-call';
import { createWhom } from './back-end/whom';
import { createDocuments } from './documents/documents';
import { createLife } from './life';
import { createLog } from './log';
import { createMaps } from './maps/maps';
import { createPush } from './push';
import { createSocket } from './socket';
import { createVoice } from './voice';

/** The paths that the simulator answers; everything else is the app's own files. */
const SERVICES =
  /^\/(api|voice|simulator\/payments|maps\/api|geocoding|translation|google\.firestore\.v1\.Firestore|v1\/projects)\//;
/** Those that read the request themselves. */
const HEARD_LATER = /^\/(voice|google\.firestore\.v1\.Firestore|v1\/projects)\//;

export function createSimulator({ life: isAlive = false }: { life?: boolean } = {}) {
  const log = createLog();
  const answers = createAnswers();
  const push = createPush();
  const socket = createSocket(log);
  const documents = createDocuments();
  const maps = createMaps();
  const codes: SentCode[] = [];
  const passOnce = createErrands();
  const voice = createVoice(documents, token => {
    try {
      return backEnd.world.sessions.owner(token) !== undefined;
    } catch {
      return false;
    }
  });
  const phone: Start = { at: 0, since: 0, pace: 1 };
  let lastToken = '';

  const backEnd = createBackEnd({
    documents,
    push(user, data, notification) {
      const phones = documents.get(`tokens/${user}`)?.tokens as string[] | undefined;
      for (const phone of phones ?? []) push.send({ notification, data }, phone);
    },
    code: (phone, code) => void codes.push({ phone, code }),
    now: () => momentOf(phone, Date.now()),
  });

  const whom = createWhom(backEnd.world, () => lastToken);
  const life = createLife(backEnd.world, whom, isAlive);
  const calls = createCalls({
    backEnd,
    documents,
    whom,
    log,
    answers,
    push,
    socket,
    life,
    codes,
    phone,
    forgetUser: () => (lastToken = ''),
  });

  const fetch = async (request: Request) => (await maps.handle(request)) ?? backEnd.fetch(request);

  async function serve(request: IncomingMessage, response: ServerResponse) {
    const done = log.add(request.method!, request.url!, request.headers['idempotency-key']?.toString());
    response.setHeader('Date', new Date(momentOf(phone, Date.now())).toUTCString());
    response.on('close', () => done(response.headersSent ? response.statusCode : 0));
    if (request.url!.startsWith('/api/')) {
      lastToken = request.headers.authorization?.replace(/^Bearer ?/, '') || lastToken;
    }
    const chosen = answers.next(request);
    // What the platform has heard takes its course, whatever becomes of the phone's line.
    const body = HEARD_LATER.test(request.url!) ? undefined : await buffer(request);
    if (chosen && (await answers.give(chosen, request, response))) return;
    if (body) await answerWith(fetch, passOnce, request, body, response, chosen);
    else if (!documents.handle(request, response)) voice.sign(request, response);
  }

  return {
    calls,
    handle(request: IncomingMessage, response: ServerResponse, next: () => void) {
      const url = request.url ?? '/';
      if (url.startsWith('/simulator/push')) push.listen(request, response);
      else if (url.startsWith('/simulator/voice')) void voice.join(request, response);
      else if (/^\/simulator\/(calls|log)\b/.test(url)) void answerCall(calls, request, response);
      else if (SERVICES.test(url)) {
        serve(request, response).catch((error: unknown) => {
          const hasClientGone = request.destroyed;
          if (!hasClientGone) console.error(error);
          response.destroy();
        });
      } else next();
    },
    /** The connections that are no requests: Socket.IO. */
    attach: socket.attach,
    close() {
      life.close();
      push.close();
      voice.close();
      socket.close();
      documents.close();
    },
  };
}
