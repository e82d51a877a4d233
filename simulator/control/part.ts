// What a subject brings to the control page: cards in a tab, and short paths for somebody who tries it for the first time.
import type { Calls } from '../calls';
import { say } from './language';

export type PageState = ReturnType<Calls['state']>;

export interface Part {
  /** Cards of one name share a tab. */
  tab: string;
  cards: HTMLElement[];
  paths?: Path[];
  start?(): Promise<void>;
  /** Once a second, while the simulator answers. */
  show?(state: PageState): void | Promise<void>;
}

export interface Path {
  /** A word or three: all of them are chosen from one list. */
  name: string;
  steps: Step[];
  /** Its driver wants to be asked for rides; on any other path they would come in between. */
  isOnline?: true;
  /** Said at its end. */
  end: string;
}

/** The steps before one that is done count as done, too. */
export type Step = OnThePhone | ByOthers;

interface OnThePhone {
  name: string;
  /** The buttons to tap, one after the other, as the app names them: `t('Démarrer')`. */
  taps: string[];
  /** A sentence on what comes before the taps, and one on what comes after them. */
  first?: string;
  hint?: string;
  done(seen: Seen): boolean;
}

/** What a passenger or the platform does: a button beside the phone, done once it is pressed. */
interface ByOthers {
  name: string;
  button: string;
  play(): Promise<unknown>;
}

export interface Seen {
  state: PageState;
  /** Has the back end answered this well? "POST /trajets", without its query. */
  asked(call: `${'GET' | 'POST' | 'PUT'} /${string}`): boolean;
}

// The tabs that several subjects share.
export const SERVICES = say('Services', 'Services');
export const MONEY = say('Argent', 'Money');
export const MESSAGES = say('Messages et appels', 'Messages and calls');
export const PLATFORM = say('Plateforme', 'Platform');

/** The way to what has come in. */
export const BELL = say('la cloche', 'the bell');
