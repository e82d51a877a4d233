// What the driver answers about a ticket: in the field, on its way, and in the field again when it has not arrived.
import { makeAutoObservable, observableStruct } from 'mobx';
import { repository } from '../../../data/repository';
import { saying } from '../../../flow/errors';
import { Once } from '../../../flow/once';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { isObject } from '../../../records/codec';
import type { FeedBack } from '../../../records/ticket';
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

const timesSaid = ({ responses }: Partial<FeedBack>, text: string): number =>
  (responses ?? []).filter(one => isObject(one) && one.owner !== 'AGENT' && String(one.response).trim() === text.trim())
    .length;
/** Also when nothing is left to be said. */
const hasArrived = (ticket: FeedBack, { text, before }: Answer) => !text || timesSaid(ticket, text) > before;

/** What is left of a text without those of its parts that the platform has. */
const without = (text: string, returned: readonly Answer[], ticket: FeedBack): string =>
  returned
    .filter(one => hasArrived(ticket, one))
    .reduce((rest, one) => rest.replace(one.text, () => '').trimStart(), text);

export class Answers {
  text = '';
  /** Those that the conversation does not show yet. */
  sent: readonly Answer[] = [];
  /** Those that are back in the field. Only the reply may have been lost: they are not sent a second time then. */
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
    this.#ticket = ticket;
    this.text = without(this.text, this.#returned, ticket);
    this.#returned = this.#returned.filter(one => !hasArrived(ticket, one));
    this.sent = this.sent.filter(one => !hasArrived(ticket, one) && --one.readings > 0);
  }

  /** The driver goes on writing meanwhile. */
  async send(): Promise<void> {
    const { text } = this;
    if (!text.trim()) return;
    const before = timesSaid(this.#ticket, text) + this.sent.filter(one => one.text === text).length;
    const answer = { text, before, date: Stamp.local().toUtc(), readings: Infinity };
    let returned = this.#returned;
    this.take('', [], [...this.sent, answer]);
    try {
      if (returned.length > 0) {
        const ticket = await this.read();
        answer.text = without(text, returned, ticket);
        answer.before = timesSaid(ticket, answer.text);
        returned = [];
      }
      const find = async () => hasArrived(await this.read(), answer) || undefined;
      if (answer.text) await new Once(find).send(() => this.post(answer.text));
      answer.readings = AFTERWARDS;
    } catch (error) {
      // Before what was typed since.
      const typed = [answer.text, this.text].filter(Boolean).join(' ');
      this.take(
        typed,
        [...this.#returned, ...returned, answer],
        this.sent.filter(one => one !== answer),
      );
      void saying(t("Erreur lors de l'envoi de la réponse."))(error);
    }
  }
  private take(text: string, returned: readonly Answer[], sent: readonly Answer[]): void {
    this.text = text;
    this.#returned = returned;
    this.sent = sent;
  }
  private read(): Promise<FeedBack> {
    return repository.followFeedback({ ticketId: this.#id });
  }
  private post(response: string): Promise<FeedBack> {
    return repository.sendResponseFeedback({ idTicket: this.#id, response });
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
