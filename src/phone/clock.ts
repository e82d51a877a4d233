// Timers that keep their pace while the app is hidden: a page's own fall to one call a minute.

interface Clock {
  /** Milliseconds since 1970: count what is left from it, since a frozen phone misses calls. */
  now(): number;
  every(ms: number, call: () => void): () => void;
  after(ms: number, call: () => void): () => void;
}

// A worker's timers are not slowed down; each answers with its number.
const source = `const timers = {};
onmessage = ({ data: [id, ms] }) => {
  clearInterval(timers[id]);
  if (ms === undefined) delete timers[id];
  else timers[id] = setInterval(() => postMessage(id), ms);
};`;

const calls = new Map<number, () => void>();
let last = 0;
let worker: Worker | undefined;

function timers(): Worker {
  if (worker) return worker;
  const address = URL.createObjectURL(new Blob([source], { type: 'text/javascript' }));
  worker = new Worker(address);
  worker.onmessage = event => calls.get(event.data)?.();
  return worker;
}

function every(ms: number, call: () => void): () => void {
  if (!('document' in globalThis)) {
    const timer = setInterval(call, ms);
    return () => clearInterval(timer);
  }
  const id = ++last;
  calls.set(id, call);
  timers().postMessage([id, ms]);
  return () => {
    if (calls.delete(id)) timers().postMessage([id]);
  };
}

export const clock: Clock = {
  now: () => Date.now(),
  every,
  after(ms, call) {
    const stop = clock.every(ms, () => {
      stop();
      call();
    });
    return stop;
  },
};
