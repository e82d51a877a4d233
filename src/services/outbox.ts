// What the driver has written to others, kept on the phone until the database has it: no gap, no reload loses a message, and
// none arrives twice.
import { makeAutoObservable, observableRef, reaction } from 'mobx';
import { FirebaseAPI } from '../data/documents/FirebaseAPI';
import type { Message } from '../data/documents/queries';
import { change, read } from '../data/store/keys';
import type { UnsentMessage } from '../data/store/keys';
import { newId } from '../lib/new-id';
import { clock } from '../phone/clock';
import { session } from './session';

class Outbox {
  /** In the order in which they were written. */
  unsent: readonly UnsentMessage[] = [];
  /** Those that the database has had since the app started: on a slow line it takes long until it tells of them itself. */
  sent: readonly UnsentMessage[] = [];

  constructor() {
    makeAutoObservable(this, { unsent: observableRef, sent: observableRef }, { autoBind: true });
  }

  start(): void {
    session.whenEnding(this.empty);
    reaction(() => session.user?.id, this.resume, { fireImmediately: true });
  }
  /** Sends what a former run of the app has left, or the driver's session before a refused token. */
  private async resume(): Promise<void> {
    if (!session.signedIn) return;
    const left = (await read('unsent_messages')) ?? [];
    this.unsent = [...left, ...this.unsent];
    for (const unsent of left) {
      const { receiver, sender } = unsent.message;
      // The conversation may have been as new as the message, and not have arrived either.
      FirebaseAPI.keepChat(unsent.chat, [receiver, sender]);
      void this.resend(unsent);
    }
  }

  async send(chat: string, message: Message): Promise<void> {
    const unsent = { chat, id: newId(), message };
    this.unsent = [...this.unsent, unsent];
    const kept = change('unsent_messages', (all = []) => [...all, unsent]);
    // A full phone holds no message back.
    await kept.catch(error => console.warn(`A message would not outlive the app. ${String(error)}`));
    await this.deliver(unsent);
  }

  /** One that has arrived may have been read since: it is not written again. */
  private async resend(unsent: UnsentMessage): Promise<void> {
    try {
      if (await FirebaseAPI.hasMessage(unsent.chat, unsent.id)) await this.settle(unsent);
      else await this.deliver(unsent);
    } catch {
      // No answer yet.
      this.resendIn(5000, unsent);
    }
  }
  private resendIn(ms: number, unsent: UnsentMessage): void {
    clock.after(ms, () => this.unsent.includes(unsent) && void this.resend(unsent));
  }
  private async deliver(unsent: UnsentMessage): Promise<void> {
    if (!this.unsent.includes(unsent)) return;
    try {
      await FirebaseAPI.sendMessage(unsent.chat, unsent.id, unsent.message);
      await this.settle(unsent);
    } catch (error) {
      // Refused, or the database could not even be opened; a mere gap in the line it bridges by itself.
      console.warn(`A message has to be sent again. ${String(error)}`);
      this.resendIn(60_000, unsent);
    }
  }
  private async settle(unsent: UnsentMessage): Promise<void> {
    this.sent = [...this.sent, unsent];
    this.unsent = this.unsent.filter(other => other !== unsent);
    await change('unsent_messages', (all = []) => all.filter(({ id }) => id !== unsent.id));
  }

  private empty(): void {
    this.unsent = this.sent = [];
  }
}

export const outbox = new Outbox();
