// What the control page and the journeys can ask of the simulator, each as "POST /simulator/calls/<name>" with a JSON body.
import type { Answer, Answers } from './answers';
import type { createBackEnd } from './back-end/back-end';
import type { Start } from '../src/phone/simulated-clock';
import { PLACES } from './back-end/places';
import { readState } from './back-end/state';
import { subjects } from './back-end/subjects';
import type { Subject } from './back-end/subjects';
import type { ForDriver, Whom } from './back-end/whom';
import type { Documents } from './documents/documents';
import type { Life } from './life';
import type { Log } from './log';
import { routeBetween } from './maps/routing';
import type { Push, PushMessage } from './push';
import type { Socket } from './socket';

export interface SentCode {
  phone: string;
  code: string;
}

interface Parts {
  backEnd: ReturnType<typeof createBackEnd>;
  documents: Documents;
  whom: Whom;
  log: Log;
  answers: Answers;
  push: Push;
  socket: Socket;
  life: Life;
  codes: SentCode[];
  phone: Start;
  /** Nobody counts as signed in until the app asks for something again. */
  forgetUser(): void;
}

type Subjects = typeof subjects;
/** The controls of every subject that has some: `trips.book`. */
type Controls = {
  [name in keyof Subjects as Subjects[name] extends { controls: unknown } ? name : never]: Subjects[name] extends {
    controls: (...given: any) => infer Given;
  }
    ? Given
    : never;
};
export type Calls = Controls & ReturnType<typeof createShared>;

export function createCalls(parts: Parts): Calls {
  const calls = createShared(parts);
  const { world } = parts.backEnd;
  for (const [name, { controls }] of Object.entries<Subject>(subjects)) {
    // Made anew for each call, since a reset replaces the subjects of the world.
    if (controls) Object.defineProperty(calls, name, { enumerable: true, get: () => controls(world, parts.whom) });
  }
  return calls as Calls;
}

function createShared({ backEnd, documents, whom, log, answers, push, socket, life, codes, phone, forgetUser }: Parts) {
  const { world } = backEnd;
  return {
    /** Brings the seeded state back, at a moment and pace of its own if wanted; phones that start from now on have these settings. */
    reset({ at = Date.now(), pace = 1, settings }: Partial<Pick<Start, 'at' | 'pace' | 'settings'>> = {}) {
      // First: what the seeded world has lived through must not lie in the future.
      Object.assign(phone, { at, since: Date.now(), pace, settings, kept: undefined });
      backEnd.reset();
      log.reset();
      answers.reset();
      socket.reset();
      life.reset();
      codes.length = 0;
      forgetUser();
    },
    state: ({ driver }: ForDriver = {}) => ({
      ...readState(world, whom, whom.driver(driver)),
      codes,
      life: life.isOn(),
    }),
    places: () => PLACES,
    /** The way along the streets, point by point, each with its metres from the start. */
    route: ({ from, to }: { from: { lat: number; lng: number }; to: { lat: number; lng: number } }) =>
      routeBetween(from, to),
    /** Whether passengers appear by themselves while the driver is online; without `on`, as at the start. */
    life: ({ on }: { on?: boolean } = {}) => life.set(on),
    /** The platform's clock jumps ahead; phones follow when they hear of the answer, or start. */
    passTime({ seconds }: { seconds: number }) {
      phone.at += seconds * 1000;
      world.offers.tick();
      return phone;
    },
    /** The next phone that starts remembers this, as if it had been in use before. */
    remember: (kept: Record<string, unknown>) => void (phone.kept = kept),
    phoneStart() {
      const start = { ...phone };
      phone.kept = undefined;
      return start;
    },

    network: {
      /** The requests since the entry of this number. */
      log: ({ after }: { after?: number } = {}) => log.after(after),
      /** Chooses the answer of the next request of a path. */
      nextAnswer: (answer: Answer) => answers.choose(answer),
      /** Answers all requests of a path like this, until the answers are forgotten. */
      answer: (answer: Answer) => answers.choose({ ...answer, times: Infinity }),
      letGo: () => answers.letGo(),
      /** Answers as it should from now on. */
      forgetAnswers: () => answers.reset(),
      /** The platform starts anew: every line to a phone breaks, and nothing that is written is lost. */
      restart() {
        documents.hangUp();
        socket.hangUp();
        push.close();
      },
      /** The next document that a phone writes is stored, and the line breaks before the reply. */
      loseDocumentReply: () => documents.loseReply(),
      push: (message: PushMessage) => push.send(message),
      /** The rides that drivers have joined over Socket.IO. */
      joined: () => socket.joined(),
    },
  };
}
