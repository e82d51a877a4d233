// Lets the simulator move the phone's time: what falls due meanwhile happens once, as when a sleeping phone wakes up.
import { settings } from '../lib/settings';
import { clock } from './clock';
import { ports } from './ports';

/** How a phone starts that talks to the simulator. */
export interface Start {
  /** By how many ms the platform's time, and with it the phone's, is ahead of the real one. */
  ahead: number;
  /** How long the logo stands, when it is not to be the usual time. */
  logoTime?: number;
}

interface Timer {
  due: number;
  ms: number;
  run: () => void;
  stop: () => void;
}

async function ask(): Promise<Start> {
  const headers = { 'Content-Type': 'application/json' };
  const reply = await fetch('/simulator/calls/phoneStart', { method: 'POST', headers, body: '{}' });
  return reply.json();
}

/** To be called in each of the app's contexts before it starts a timer; without the simulator it does nothing. */
export async function simulateClock(): Promise<void> {
  if (!settings.firebaseProject.startsWith('demo')) return;
  const { now } = Date;
  const { every } = clock;
  const timers = new Set<Timer>();
  let ahead = 0;
  Date.now = () => now() + ahead;

  clock.every = (ms, call) => {
    const run = () => {
      timer.due = Date.now() + ms;
      call();
    };
    const timer: Timer = { due: Date.now() + ms, ms, run, stop: every(ms, run) };
    timers.add(timer);
    return () => {
      timers.delete(timer);
      timer.stop();
    };
  };

  function move(to: number): void {
    ahead = to;
    for (const timer of timers) {
      timer.stop();
      // Once after what is left of its time, then at its pace again.
      const stop = every(Math.max(0, timer.due - Date.now()), () => {
        stop();
        timer.stop = every(timer.ms, timer.run);
        timer.run();
      });
      timer.stop = stop;
    }
  }

  ports.listen<Partial<Start>>('simulator-phone', message => message.ahead !== undefined && move(message.ahead));
  // Offline, or served by another server, the phone has its own time.
  const start = await ask().catch(() => undefined);
  if (!start) return;
  move(start.ahead);
  settings.logoTime = start.logoTime ?? settings.logoTime;
}
