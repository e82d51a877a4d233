// What the driver answers about a ticket: in the field, on its way, and in the field again when it has not arrived.
import { makeAutoObservable, observableStruct } from 'mobx';
import { isSending, openForm, send } from '../../../flow/errand';
import { saying } from '../../../flow/errors';
import type { Page } from '../../../flow/page';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import type { FeedBack } from '../../../records/ticket';
import { errands, keyOf } from '../../../services/errands/errands';
import { reply, timesSaid } from '../../../services/errands/people';
import { session } from '../../../services/session';

interface Answer {
  text: string;
  date: Stamp;
  /** How often the driver had said the same before. */
  before: number;
  /** For how many readings of the conversation it stays in view without being found there. */
  readings: number;
}

/** Once the platform has said that it has an answer: the first reading may have begun before. */
const AFTERWARDS = 2;

export class Answers {
  text = '';
  /** Those that the conversation does not show yet; only the last one may still be on its way. */
  sent: readonly Answer[] = [];
  /** The last one is back in the field; it may have arrived all the same. */
  #isReturned = false;
  /** As last read. */
  #ticket: Partial<FeedBack> = {};
  readonly #id: number;

  constructor(id: number) {
    this.#id = id;
    makeAutoObservable(this, { sent: observableStruct }, { autoBind: true });
  }

  type(text: string): void {
    this.text = text;
  }
  /** The page closes: what could not be sent is there at its next opening. */
  leave(): void {
    if (!this.#isReturned) this.text = '';
  }
  /** What stands in the conversation is neither on its way nor to be sent again. */
  recognise(ticket: FeedBack): void {
    this.#ticket = ticket;
    const given = errands.open(reply, this.#about);
    if (given && timesSaid(ticket, given.response) > given.before) errands.finish(reply, given);
    this.sent = this.sent.filter(({ text, before }) => timesSaid(ticket, text) <= before).filter(one => --one.readings);
  }

  get #about() {
    return { ticketId: this.#id };
  }
  get isSending(): boolean {
    return isSending(reply, this.#about);
  }
  /** The driver goes on writing meanwhile. */
  async send(page: Page): Promise<void> {
    const { text } = this;
    if (!text.trim() || this.isSending) return;
    const before = timesSaid(this.#ticket, text) + this.sent.filter(one => one.text === text).length;
    const answer = { text, before, date: Stamp.local().toUtc(), readings: Infinity };
    this.text = '';
    this.#isReturned = false;
    this.sent = [...this.sent, answer];
    openForm(page, keyOf(reply, this.#about), { typed: () => undefined });
    const given = { ...this.#about, response: text, before };
    await send(page, reply, given, {
      wait: false,
      taken: (_, { response }) => this.settle(response),
      failed: saying(t("Erreur lors de l'envoi de la réponse.")),
    });
    if (answer.readings === Infinity) this.giveBack(answer);
  }
  /** The platform has these words, and is not to hear them again. */
  private settle(words: string): void {
    const without = (text: string) => text.replace(words, () => '').trimStart();
    const last = this.sent.find(({ readings }) => readings === Infinity);
    if (last?.text === words) last.readings = AFTERWARDS;
    else if (last) last.text = without(last.text);
    else if (this.#isReturned) this.text = without(this.text);
    this.#isReturned = false;
  }
  /** Before what was typed since. */
  private giveBack(answer: Answer): void {
    this.#isReturned = true;
    this.text = [answer.text, this.text].filter(Boolean).join(' ');
    this.sent = this.sent.filter(one => one !== answer);
  }
}

const all = new Map<number, Answers>();
session.whenEnding(() => all.clear());

/** They outlive the page of their ticket. */
export function answersTo(ticket: number): Answers {
  const answers = all.get(ticket) ?? new Answers(ticket);
  all.set(ticket, answers);
  return answers;
}
