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
  name: string;
  steps: Step[];
  /** Said at its end. */
  end: string;
}

export interface Step {
  name: string;
  /** The buttons to tap on the phone, one after the other, as the app names them: `t('Démarrer')`. */
  taps: string[];
  /** A sentence. */
  hint?: string;
  /** The steps before it count as done, too. */
  done(seen: Seen): boolean;
}

export interface Seen {
  state: PageState;
  /** Has the back end answered this well? "POST /trajets", without its query. */
  asked(call: `${'GET' | 'POST' | 'PUT'} /${string}`): boolean;
}

export const PLATFORM = say('Plateforme', 'Platform');
