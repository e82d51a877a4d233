// A word to the support: what the driver draws on a picture of the screen and writes below it, sent together.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { Entry } from '../../flow/entry';
import { saying } from '../../flow/errors';
import { keepTyped } from '../../flow/keep-typed';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { screenPicture } from '../../phone/screen-picture';
import type { Line } from '../../phone/screen-picture';

/** Seen on any screen of the app. */
export const colours = { Rouge: '#e0101f', Bleu: '#1557d6', Jaune: '#ffcc00', Noir: '#000000' };

export class _SupportTicketState {
  colour = colours.Rouge;
  lines: readonly Line[] = [];
  readonly description = new Entry();
  readonly #page: Page<'SupportTicket'>;
  readonly #forget: () => void;

  constructor(page: Page<'SupportTicket'>) {
    this.#page = page;
    makeAutoObservable(this, { lines: observableRef, description: false }, { autoBind: true });
    this.#forget = keepTyped(page, 'ticket', { description: this.description });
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
    await act(this.#page, 'send', this.post, {
      failed: saying('Une erreur est survenue'),
      succeeded: this.finish,
    });
  }
  /** Whoever opened the page tells it, unless the driver has left it meanwhile. */
  private finish(): void {
    if (this.#page.open) nav.close(this.#page, true);
    else void showMessage(t('Feedback envoyé avec succès !'), 'success');
  }
  private async post(): Promise<void> {
    const picture = await screenPicture.draw(this.#page.needs.picture, this.lines);
    const form = new FormData();
    form.append('description', this.description.text);
    form.append('isImage', 'true');
    form.append('origine', 'zuri');
    form.append('image', new File([picture], 'ecran.jpg', { type: picture.type }));
    await repository.sendFeedback(form);
    this.#forget();
  }
}
