// The message bar: one message at a time, above every page, gone by itself or swiped away.
import { makeAutoObservable } from 'mobx';
import { clock } from '../phone/clock';

/** What a message is about decides its colour. */
export type Tone = 'plain' | 'success' | 'error' | 'warning';

export interface Message {
  id: number;
  text: string;
  tone: Tone;
}

class Messages {
  current: Message | undefined;
  private finish: (() => void) | undefined;
  private last = 0;

  constructor() {
    makeAutoObservable<this, 'finish' | 'last'>(this, { finish: false, last: false }, { autoBind: true });
  }

  /** A newer message takes the place of the one shown, which counts as closed then. */
  show(text: string, tone: Tone, seconds: number): Promise<void> {
    this.finish?.();
    const id = ++this.last;
    this.current = { id, text, tone };
    return new Promise(done => {
      const stop = clock.after(seconds * 1000, () => this.close(id));
      this.finish = () => {
        stop();
        done();
      };
    });
  }

  /** Its time is over, or it was swiped away. */
  close(id: number): void {
    if (this.current?.id !== id) return;
    this.current = undefined;
    this.finish?.();
    this.finish = undefined;
  }
}

export const messages = new Messages();

/** Shows a message; the answer comes when it has closed. */
export const showMessage = (text: string, tone: Tone = 'plain', seconds = 3): Promise<void> =>
  messages.show(text, tone, seconds);
