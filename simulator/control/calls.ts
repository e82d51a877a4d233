// What the control page and the tests can ask of the simulator, each as "POST /simulator/calls/<name>".
import type { Answer, Answers } from '../answers';
import type { Documents } from '../documents/documents';
import type { Log } from '../log';
import type { Push, PushMessage } from '../push';
import type { Socket } from '../socket';

export interface Parts {
  log: Log;
  answers: Answers;
  push: Push;
  socket: Socket;
  documents: Documents;
}

export type Calls = ReturnType<typeof createCalls>;

export function createCalls({ log, answers, push, socket, documents }: Parts) {
  return {
    /** Brings the seeded state back. */
    reset() {
      log.reset();
      answers.reset();
      socket.reset();
      documents.reset();
    },
    /** The requests since the entry of this number. */
    log: ({ after = 0 }: { after?: number } = {}) => log.after(after),
    /** Chooses the answer of the next request of a path. */
    nextAnswer: (answer: Answer) => answers.choose(answer),
    push: (message: PushMessage) => push.send(message),
    /** The rides that drivers have joined over Socket.IO. */
    joined: () => socket.joined(),
  };
}
