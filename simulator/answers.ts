// Answers that a test or the control page has chosen for the next requests of a path.
import type { IncomingMessage, ServerResponse } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';

export interface Answer {
  /** The back end's path without "/api" ("/me"), or another service's whole one ("/maps/api/directions/json"). */
  path: string;
  /** Any method when left out. */
  method?: string;
  status?: number;
  /** JSON, or a text sent as it stands; left out, the answer is empty unless only a delay is asked for. */
  body?: unknown;
  /** Milliseconds before the answer. */
  delay?: number;
  /** True: the connection breaks, and the service has not heard the request. */
  none?: boolean;
  /** True: the service does what it is asked, and the connection breaks before its answer. */
  lost?: boolean;
  /** True: the same, but the connection merely closes. A browser that has used it before quietly asks again. */
  closed?: boolean;
  /** True: the request arrives twice. */
  twice?: boolean;
  /** True: it is held back until the journey lets it go. */
  held?: boolean;
  /** How many requests it is for; one when left out. */
  times?: number;
}

interface Chosen extends Answer {
  times: number;
  /** Until then it is held back. */
  go: Promise<void> | undefined;
}

export type Answers = ReturnType<typeof createAnswers>;

/** No browser asks again by itself after something that is no HTTP. */
export const breakOff = ({ socket }: IncomingMessage) => void socket.end('\0\r\n\r\n');

export function createAnswers() {
  let waiting: Chosen[] = [];
  const held: (() => void)[] = [];
  /** Also those that nobody has asked for yet. */
  const letGo = () => {
    for (const go of held.splice(0)) go();
  };

  return {
    choose(answer: Answer) {
      const go = answer.held ? new Promise<void>(done => void held.push(done)) : undefined;
      waiting.push({ times: 1, ...answer, go });
    },
    letGo,
    /** What was chosen for this request, which then counts as answered. */
    next(request: IncomingMessage): Chosen | undefined {
      if (waiting.length === 0 || request.method === 'OPTIONS') return undefined;
      const path = request.url!.split('?', 1)[0]!;
      const chosen = waiting.find(
        ({ path: wanted, method }) =>
          (path === wanted || path === `/api${wanted}`) && (!method || method === request.method),
      );
      if (!chosen) return undefined;
      chosen.times -= 1;
      if (chosen.times <= 0) waiting = waiting.filter(answer => answer !== chosen);
      return chosen;
    },
    /** True when the answer was given; what only happens on the way leaves it to the real service. */
    async give(chosen: Chosen, request: IncomingMessage, response: ServerResponse): Promise<boolean> {
      if (chosen.delay) await wait(chosen.delay);
      await chosen.go;
      if (chosen.none) {
        breakOff(request);
        return true;
      }
      if (chosen.status === undefined && chosen.body === undefined) return false;
      response.statusCode = chosen.status ?? 200;
      const isText = typeof chosen.body === 'string';
      if (chosen.body !== undefined) response.setHeader('Content-Type', isText ? 'text/plain' : 'application/json');
      response.end(isText ? chosen.body : chosen.body === undefined ? '' : JSON.stringify(chosen.body));
      return true;
    },
    reset() {
      waiting = [];
      letGo();
    },
  };
}
