// Lets the simulator move the phone's time: what falls due meanwhile happens once, as when a sleeping phone wakes up.
import { settings } from '../lib/settings';
import { clock } from './clock';
import { ports } from './ports';

/** The platform's time, and with it the phone's. */
export interface Time {
  /** The moment, in ms since 1970… */
  at: number;
  /** …that it was at this one by the machine's own clock. */
  since: number;
  /** How fast it passes by itself: 1 as in life. */
  pace: number;
}
export const momentOf = ({ at, since, pace }: Time, now: number): number => at + Math.floor((now - since) * pace);

/** How a phone starts that talks to the simulator. */
export interface Start extends Time {
  /** Those of the app that are not to be the usual ones. */
  settings?: Partial<typeof settings> | undefined;
  /** What it remembers from before. */
  kept?: Record<string, unknown> | undefined;
}

/** A wait that nobody counts, in ms. */
const SHORT = 1000;

interface Timer {
  due: number;
  ms: number;
  /** By how much its time is stretched: what is asked again and again keeps its pace when the clock runs slowly. */
  stretch: () => number;
  run: () => void;
  stop: () => void;
}

async function ask(): Promise<Start> {
  const headers = { 'Content-Type': 'application/json' };
  const reply = await fetch('/simulator/calls/phoneStart', { method: 'POST', headers, body: '{}' });
  return reply.json();
}

/** To be called in each of the app's contexts before it starts a timer; without the simulator it does nothing. */
export async function simulateClock(): Promise<Start | undefined> {
  if (!settings.firebaseProject.startsWith('demo')) return undefined;
  const { now } = Date;
  const { every } = clock;
  const timers = new Set<Timer>();
  let time: Time = { at: 0, since: 0, pace: 1 };
  Date.now = () => momentOf(time, now());

  function begin(ms: number, call: () => void, stretch = () => 1): () => void {
    const run = () => {
      timer.due = Date.now() + ms;
      call();
    };
    const timer: Timer = { due: Date.now() + ms, ms, stretch, run, stop: every(ms * stretch(), run) };
    timers.add(timer);
    return () => {
      timers.delete(timer);
      timer.stop();
    };
  }
  clock.every = (ms, call) => begin(ms, call);
  clock.after = (ms, call) => {
    const run = () => {
      stop();
      call();
    };
    const stop = begin(ms, run, () => (ms > SHORT ? 1 / time.pace : 1));
    return stop;
  };
  // Requests are given up by the same clock.
  AbortSignal.timeout = ms => {
    const limit = new AbortController();
    clock.after(ms, () => limit.abort(new DOMException('No answer in time', 'TimeoutError')));
    return limit.signal;
  };

  function move(to: Time): void {
    time = to;
    for (const timer of timers) {
      timer.stop();
      // Once after what is left of its time, then at its pace again.
      const stop = every(Math.max(0, timer.due - Date.now()) * timer.stretch(), () => {
        stop();
        timer.stop = every(timer.ms * timer.stretch(), timer.run);
        timer.run();
      });
      timer.stop = stop;
    }
  }

  ports.listen<{ time?: Time }>('simulator-phone', message => message.time && move(message.time));
  // Offline, or served by another server, the phone has its own time.
  const start = await ask().catch(() => undefined);
  if (start) move(start);
  Object.assign(settings, start?.settings);
  return start;
}
