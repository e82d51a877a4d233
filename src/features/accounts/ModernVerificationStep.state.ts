// The code that a driver has been sent: it goes out by itself once it is complete, and a new one can be had after a while.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../../data/repository';
import { act, showActing } from '../../flow/act';
import { send } from '../../flow/errand';
import { messages } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { after, every } from '../../flow/repeat';
import { countdownText } from '../../lib/formats';
import { clock } from '../../phone/clock';
import { code } from '../../services/errands/sign-in';
import { keepAwaitedCode, CODE_LIFE } from './awaited-code';
import { modeOnWire, tellFailure } from './recovery';

const empty: readonly string[] = ['', '', '', '', ''];
const last = empty.length - 1;
const isComplete = (digits: readonly string[]) => digits.every(Boolean);

export class _ModernVerificationStepState {
  digits = empty;
  secondsLeft = CODE_LIFE / 1000;
  /** The box that comes next, and how often it had to be made ready for the driver. */
  next = 0;
  round = 1;
  private isAccepted = false;
  /** Another code was typed while one is on its way: it goes out when that one is refused. */
  #isCorrected = false;
  #stopCountdown = () => {};
  readonly #page: Page<'ResetPasswordStepsPage'>;
  readonly #onAccepted: () => void;

  constructor(page: Page<'ResetPasswordStepsPage'>, onAccepted: () => void, sentAt?: number) {
    this.#page = page;
    this.#onAccepted = onAccepted;
    makeAutoObservable(this, { digits: observableRef }, { autoBind: true });
    this.startCountdown(sentAt);
  }

  /** "04:59" */
  get timeLeft(): string {
    return countdownText(this.secondsLeft);
  }

  /** Takes what a box holds now, one digit at most; gives the box that comes next. */
  type(box: number, text: string): number {
    const digit = text.replace(/\D/g, '').slice(0, 1);
    const digits = this.digits.with(box, digit);
    this.digits = digits;
    this.next = digit ? Math.min(box + 1, last) : box;
    // Whoever corrects a digit further ahead may go on to others: half a correction must not go out.
    const rest = box === last ? 100 : 1500;
    if (isComplete(digits)) after(this.#page, rest, () => void (digits === this.digits && this.verify()));
    return this.next;
  }

  async resend(): Promise<void> {
    const { mode, telephone, indicatif } = this.#page.needs;
    const given = { telephone, indicatif, mode: modeOnWire[mode] };
    await send(this.#page, code, given, { failed: tellFailure(400, 404, 429), succeeded: this.beginAnew });
  }
  private beginAnew(): void {
    this.digits = empty;
    this.next = 0;
    this.round++;
    this.startCountdown();
  }

  /** Counts by the clock: the phone may sleep while the driver looks for the code. */
  private startCountdown(sentAt = clock.now()): void {
    keepAwaitedCode(this.#page, sentAt);
    const end = sentAt + CODE_LIFE;
    this.#stopCountdown();
    this.#stopCountdown = every(this.#page, 1000, () => this.count(end));
    this.count(end);
  }
  private count(end: number): void {
    this.secondsLeft = Math.max(0, Math.ceil((end - clock.now()) / 1000));
    if (!this.secondsLeft) this.#stopCountdown();
  }

  private async verify(): Promise<void> {
    // The boxes may still be in view for a moment.
    if (this.isAccepted) return;
    this.#isCorrected = showActing(this.#page, 'verify');
    if (this.#isCorrected) return;
    const { telephone, indicatif } = this.#page.needs;
    const request = () => repository.verifyPasswordForgotten({ telephone, indicatif, code: this.digits.join('') });
    const accepted = await act(this.#page, 'verify', request, { failed: this.fail });
    if (accepted) this.accept();
    else if (this.#isCorrected && this.#page.open && isComplete(this.digits)) void this.verify();
  }
  private accept(): void {
    this.isAccepted = true;
    // What was said about an earlier code would stand over the next step.
    if (messages.current) messages.close(messages.current.id);
    this.#stopCountdown();
    this.#onAccepted();
  }
  private fail(error: unknown): void {
    if (this.#isCorrected) return;
    this.round++;
    void tellFailure(400, 404)(error);
  }
}
