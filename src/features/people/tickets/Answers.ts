// What the driver answers about a ticket: in the field, on its way, and in the field again when it has not arrived.
import { makeAutoObservable, observableStruct } from 'mobx';
import { send } from '../../../flow/errand';
import { saying } from '../../../flow/errors';
import type { Page } from '../../../flow/page';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import type { FeedBack } from '../../../records/ticket';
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
  /** Those that the conversation does not show yet. */
  sent: readonly Answer[] = [];
  /** Those that are back in the field; they may have arrived all the same. */
  #returned: readonly Answer[] = [];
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
    if (this.#returned.length === 0) this.text = '';
  }
  /** What stands in the conversation is neither on its way nor to be sent again. */
  recognise(ticket: FeedBack): void {
    const hasArrived = ({ text, before }: Answer) => timesSaid(ticket, text) > before;
    this.#ticket = ticket;
    this.#returned.filter(hasArrived).forEach(this.settle);
    this.sent = this.sent.filter(one => !hasArrived(one) && --one.readings > 0);
  }

  /** The driver goes on writing meanwhile. */
  async send(page: Page): Promise<void> {
    const { text } = this;
    if (!text.trim()) return;
    const before = timesSaid(this.#ticket, text) + this.sent.filter(one => one.text === text).length;
    const answer = { text, before, date: Stamp.local().toUtc(), readings: Infinity };
    this.text = '';
    this.#returned = [];
    this.sent = [...this.sent, answer];
    const given = { ticketId: this.#id, response: text, before };
    await send(page, reply, given, {
      wait: false,
      taken: () => this.settle(answer),
      failed: saying(t("Erreur lors de l'envoi de la réponse.")),
    });
    if (answer.readings === Infinity) this.giveBack(answer);
  }
  private settle(answer: Answer): void {
    answer.readings = AFTERWARDS;
    if (!this.#returned.includes(answer)) return;
    this.#returned = this.#returned.filter(one => one !== answer);
    this.text = this.text.replace(answer.text, () => '').trimStart();
  }
  /** Before what was typed since. */
  private giveBack(answer: Answer): void {
    this.#returned = [...this.#returned, answer];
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
