// Unpacks the finished package and runs its own code on Java: what a journey drives is what a phone would get.
import { execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { tools } from '../../scripts/android-tools.mjs';

/** What happens to the phone, with what is to be told of it. */
interface Events {
  icon: void;
  home: void;
  'swiped away': void;
  /** To have its memory: the driver's return brings another one. */
  'window taken': void;
  back: void;
  /** A frame in the page opens one of its own. */
  'pop-up': { address: string };
  /** The page, or a frame in it, leads to another one; tells whether it stays where it is. */
  link: { address: string; isPage: boolean; isTouched: boolean };
  lock: void;
  unlock: { yes: boolean };
  /** The window that the app has called to the front is there. */
  'a second later': void;
  'a minute later': void;
  /** Tells whether the package has something to do then. */
  'a quarter of an hour later': void;
  /** The phone has one again. */
  'web view': void;
  reload: void;
  /** The phone takes the page's. */
  'no memory': void;
  /** The page wants to hear the driver. */
  listen: void;
  /** Of what stands in the window instead of the app. */
  touch: void;
  /** By finger or face. */
  checked: { passes: boolean };
  /** The phone knows none. */
  'no finger': void;
  boot: void;
  allow: { name: string };
  remember: { name: string };
  /** Neither yes nor no: something has interrupted the question. */
  answer: { yes?: boolean };
  return: { isDone: boolean; file?: string };
  /** Without a place, the phone gives no numbers for it. */
  move: { latitude?: number; longitude?: number; by?: string };
  'location off': void;
  /** On the card over other apps. */
  finger: { way: [fromX: number, fromY: number, toX: number, toY: number] };
  choose: { byCamera: boolean };
  write: { text: string };
  tap: { title: string };
  door: { mark: string };
  message: { text: string };
  request: { address: string; method: string; isPage: boolean; isWorker: boolean };
  read: { file?: string };
  state: void;
}
/** What the package does with the phone. */
type Deed = 'load' | 'closed' | 'port' | 'message' | 'asks' | 'outside' | 'does' | 'chosen' | 'refused' | 'log';

const run = (program: string, words: string[]) =>
  execFileSync(program, words, { stdio: ['ignore', 'ignore', 'inherit'] });
const here = 'android/test';

/** Gives the words for Java that start a phone with this package. */
export function unpackAndroidPackage(apk: string, address: string): string[] {
  const place = join(apk, '../unpacked');
  const newer = join(apk, '../newer');
  rmSync(place, { recursive: true, force: true });
  for (const folder of ['stage', 'twins', 'cache']) mkdirSync(join(place, folder), { recursive: true });
  run('unzip', ['-q', apk, '-d', place]);
  // Back from Android's bytecode to Java's.
  run('/usr/bin/python3', ['-O', '-m', 'enjarify.main', join(place, 'classes.dex'), '-o', join(place, 'classes.jar')]);
  const javac = (file: string, known: string[], to: string) =>
    run('javac', ['-nowarn', '-XDignore.symbol.file', '-cp', known.join(':'), '-d', join(place, to), join(here, file)]);
  javac('Stage.java', [tools.asm], 'stage');
  javac('Twins.java', [newer, tools.library, here], 'twins');
  return [
    [`-Dassets=${place}/assets`, `-Dcache=${place}/cache`, `-Daddress=${address}`],
    ['-cp', `${place}/stage:${tools.asm}`, 'Stage'],
    [newer, tools.library, join(place, 'classes.jar'), join(place, 'twins'), tools.json],
  ].flat();
}

export type Phone = ReturnType<typeof startPhone>;

export function startPhone(words: string[]) {
  const phone = spawn('java', words, { stdio: ['pipe', 'pipe', 'inherit'] });
  const waiting = new Map<number, { done(value: unknown): void; fail(error: Error): void }>();
  const heard = new Map<string, (value: string) => void>();
  createInterface({ input: phone.stdout }).on('line', line => {
    const { id, what, value, error } = JSON.parse(line);
    if (what) return heard.get(what)?.(value);
    const { done, fail } = waiting.get(id)!;
    waiting.delete(id);
    if (error) fail(new Error(error));
    else done(value);
  });
  let last = 0;
  return {
    on: (what: Deed, listener: (value: string) => void) => void heard.set(what, listener),
    /** Something happens to the phone; settles with its answer. */
    happen<E extends keyof Events>(what: E, ...[more]: Events[E] extends void ? [] : [Events[E]]): Promise<any> {
      // One that is off does nothing.
      if (!phone.stdin.writable) return Promise.resolve();
      return new Promise((done, fail) => {
        waiting.set(++last, { done, fail });
        phone.stdin.write(`${JSON.stringify({ id: last, what, ...more })}\n`);
      });
    },
    stop() {
      phone.stdin.end();
      return once(phone, 'exit');
    },
  };
}
