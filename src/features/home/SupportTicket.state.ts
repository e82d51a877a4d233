// A word to the support: what the driver draws on a picture of the screen and writes below it, sent together.
import { makeAutoObservable, observableRef } from 'mobx';
import { Entry } from '../../flow/entry';
import { send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { keepTyped } from '../../flow/keep-typed';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import type { Line } from '../../phone/screen-picture';
import { keyOf } from '../../services/errands/errands';
import { ticket } from '../../services/errands/people';

/** Seen on any screen of the app. */
export const colours = { Rouge: '#e0101f', Bleu: '#1557d6', Jaune: '#ffcc00', Noir: '#000000' };

export class _SupportTicketState {
  colour = colours.Rouge;
  lines: readonly Line[] = [];
  readonly description = new Entry();
  readonly #page: Page<'SupportTicket'>;

  constructor(page: Page<'SupportTicket'>) {
    this.#page = page;
    makeAutoObservable(this, { lines: observableRef, description: false }, { autoBind: true });
    keepTyped(page, keyOf(ticket, {}), { description: this.description });
  }

  choose(colour: string): void {
    this.colour = colour;
  }
  /** The finger touches the picture; both as shares of its size. */
  begin(x: number, y: number): void {
    this.lines = [...this.lines, { colour: this.colour, points: [[x, y]] }];
  }
  extend(x: number, y: number): void {
    const { colour, points } = this.lines.at(-1)!;
    this.lines = [...this.lines.slice(0, -1), { colour, points: [...points, [x, y]] }];
  }
  undo(): void {
    this.lines = this.lines.slice(0, -1);
  }

  async send(): Promise<void> {
    const page = this.#page;
    const given = { ...page.needs, pictureId: page.id, description: this.description.text, lines: this.lines };
    await send(page, ticket, given, {
      failed: saying('Une erreur est survenue'),
      // Whoever opened the page tells it.
      succeeded: () => nav.close(page, true),
    });
  }
}
