// What the driver answers about a ticket: in the field, on its way, and in the field again when it has not arrived.
import { makeAutoObservable, observableRef, observableStruct } from 'mobx';
import { repository } from '../../../data/repository';
import { Entry } from '../../../flow/entry';
import { isSending, openForm, send } from '../../../flow/errand';
import { saying } from '../../../flow/errors';
import { keepTyped } from '../../../flow/keep-typed';
import type { Typed } from '../../../flow/keep-typed';
import type { Page } from '../../../flow/page';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import type { FeedBack } from '../../../records/ticket';
import { errands, keyOf } from '../../../services/errands/errands';
import { reply, timesSaid } from '../../../services/errands/people';

interface Answer {
  text: string;
  date: Stamp;
  /** How often the driver had said the same before. */
  before: number;
}
interface Taken extends Answer {
  /** For how many readings of the conversation it stays in view without being found there. */
  readings: number;
}

/** Once the platform has said that it has an answer: the first reading may have begun before. */
const AFTERWARDS = 2;

const joined = (...texts: (string | undefined)[]) => texts.filter(Boolean).join(' ');
/** All that the platform is not known to have. */
const unsaid = (answers: Answers): Typed => ({
  get text() {
    return joined(answers.leaving?.text, answers.text);
  },
  type: answers.type,
});
/** Of that, what has gone out: at a later opening, too, it is no mere draft. */
const gone = (answers: Answers): Typed => ({
  get text() {
    return answers.leaving?.text ?? answers.returned.text;
  },
  type: answers.returned.type,
});

export class Answers {
  text = '';
  /** On its way. */
  leaving: Answer | undefined;
  /** The platform has them. */
  private taken: readonly Taken[] = [];
  /** These words of the last one are back in the field, though it may have arrived. */
  readonly returned = new Entry();
  /** As last read. */
  private ticket: Partial<FeedBack> = {};
  readonly #page: Page<'FeedbackDetails'>;

  constructor(page: Page<'FeedbackDetails'>) {
    this.#page = page;
    makeAutoObservable<this, 'taken' | 'ticket'>(
      this,
      { leaving: observableRef, taken: observableStruct, returned: false, ticket: observableStruct },
      { autoBind: true },
    );
    keepTyped(page, this.#form, { response: unsaid(this), gone: gone(this) });
    // From an earlier opening of the page, or start of the app.
    this.returned.type(errands.open(reply, this.#about)?.response ?? '');
    // What has not arrived is there again at each opening, until its driver deletes it. What was only typed goes.
    page.onBack = () => {
      if (this.text) this.text = this.returned.text;
      else this.returned.type('');
      return false;
    };
    // What was typed since the last one is no part of it.
    openForm(page, this.#form, { typed: () => undefined, empty: () => this.settle(this.returned.text) });
  }

  type(text: string): void {
    this.text = text;
  }
  /** Those that the conversation does not show yet. */
  get sent(): readonly Answer[] {
    const all = this.leaving ? [...this.taken, this.leaving] : this.taken;
    return all.filter(({ text, before }) => timesSaid(this.ticket, text) <= before);
  }
  /** What stands in the conversation is not to be sent again. */
  recognise(ticket: FeedBack): void {
    this.ticket = ticket;
    this.taken = this.taken.filter(one => --one.readings);
    const given = errands.open(reply, this.#about);
    if (given && timesSaid(ticket, given.response) > given.before) errands.finish(reply, given);
  }

  get #about() {
    return { ticketId: this.#page.needs.ticket };
  }
  get #form() {
    return keyOf(reply, this.#about);
  }
  get isSending(): boolean {
    return this.leaving !== undefined || isSending(reply, this.#about);
  }
  async send(): Promise<void> {
    const { text } = this;
    if (!text.trim() || this.isSending) return;
    const before = timesSaid(this.ticket, text) + this.sent.filter(one => one.text === text).length;
    this.text = '';
    this.returned.type('');
    this.leaving = { text, before, date: Stamp.local().toUtc() };
    const given = { ...this.#about, response: text, before };
    await send(this.#page, reply, given, {
      wait: false,
      taken: (_, { response }) => {
        this.settle(response);
        // What was typed since is still to be said at the next opening.
        if (!this.#page.open && this.text) return repository.saveTyped(this.#form, { response: this.text });
      },
      failed: saying(t("Erreur lors de l'envoi de la réponse.")),
    });
    this.giveBack();
  }
  /** The platform has these words, and is not to hear them again. */
  private settle(words = ''): void {
    const { leaving } = this;
    const without = (text: string) => text.replace(words, () => '').trimStart();
    if (leaving?.text === words) {
      this.taken = [...this.taken, { ...leaving, readings: AFTERWARDS }];
      this.leaving = undefined;
    } else if (leaving) this.leaving = { ...leaving, text: without(leaving.text) };
    else if (this.returned.text) this.text = without(this.text);
    this.returned.type('');
  }
  /** What has not arrived stands before what was typed since. */
  private giveBack(): void {
    if (!this.leaving) return;
    this.returned.type(this.leaving.text);
    this.text = joined(this.leaving.text, this.text);
    this.leaving = undefined;
  }
}
