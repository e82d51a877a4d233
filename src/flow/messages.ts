// The message bar: one message at a time, above every page, gone by itself or swiped away.
import { makeAutoObservable } from 'mobx';
import { clock } from '../phone/clock';
import { visibility } from '../phone/visibility';

/** What a message is about decides its colour. */
export type Tone = 'plain' | 'success' | 'error' | 'warning';

export interface Message {
  id: number;
  text: string;
  tone: Tone;
}

/** Until a message has slid in, in ms: it rests in view for the whole of its time. */
const SLIDE = 1000;

/** The time begins when the driver sees the app: on the way to a passenger they follow another one. */
function afterSeen(ms: number, call: () => void): () => void {
  if (visibility.visible()) return clock.after(ms, call);
  let stop = visibility.watch(visible => {
    if (!visible) return;
    stop();
    stop = clock.after(ms, call);
  });
  return () => stop();
}

class Messages {
  current: Message | undefined;
  #last = 0;
  #stop = () => {};
  /** Those who go on once the current message has closed. */
  #waiting: (() => void)[] = [];
  #next: (() => void) | undefined;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  /** The answer comes when it has closed. A newer message closes the one shown; the same one stays longer. */
  show(text: string, tone: Tone = 'plain', seconds = 3): Promise<void> {
    if (this.current?.text !== text || this.current.tone !== tone) {
      this.finish();
      this.current = { id: ++this.#last, text, tone };
    }
    const { id } = this.current;
    this.#stop();
    this.#stop = afterSeen(SLIDE + seconds * 1000, () => this.close(id));
    return new Promise(done => this.#waiting.push(done));
  }

  /** Shows a message, and goes on when it has closed: once, however often the same message is asked for. */
  showThen(text: string, tone: Tone, next: () => void, seconds = 3): void {
    void this.show(text, tone, seconds);
    this.#next = next;
  }

  /** Whoever tries again no longer needs to read what was wrong; a success and a warning stay. */
  clearError(): void {
    if (this.current && (this.current.tone === 'error' || this.current.tone === 'plain')) this.close(this.current.id);
  }

  close(id: number): void {
    if (this.current?.id !== id) return;
    this.current = undefined;
    this.finish();
  }

  private finish(): void {
    this.#stop();
    const next = this.#next;
    this.#next = undefined;
    next?.();
    for (const done of this.#waiting.splice(0)) done();
  }
}

export const messages = new Messages();

export const { show: showMessage, showThen: showMessageThen } = messages;
