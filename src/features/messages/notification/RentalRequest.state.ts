// A client wants to rent the driver's vehicle: one answer, which every phone of the driver then knows of.
import { makeAutoObservable } from 'mobx';
import type { Found } from '../../../data/documents/database';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { AppNotification } from '../../../data/documents/queries';
import { Entry } from '../../../flow/entry';
import { showMessage } from '../../../flow/messages';
import type { Page } from '../../../flow/page';
import { answerRequest } from '../../../tasks/rental-answer';
import { francsIn, roundAmount } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import { checkRequest, rentalState } from '../../../services/errands/rental';

/** None for words, and for less than nothing. */
const amountOf = (written: unknown): number | undefined => {
  if (typeof written === 'number') return written >= 0 ? roundAmount(written) : undefined;
  const text = String(written ?? '');
  const francs = francsIn(text);
  return francs && !text.includes('-') ? Number(francs) : undefined;
};

export class _RentalRequestState {
  /** As its document has it; not before that has come. */
  private isUnanswered = false;
  /** Until the platform has told whether the owner has answered elsewhere. */
  isLooking = false;
  readonly offer = new Entry();
  readonly #page: Page;
  readonly #message: Found<AppNotification>;

  constructor(page: Page, message: Found<AppNotification>) {
    this.#page = page;
    this.#message = message;
    makeAutoObservable(this, { offer: false }, { autoBind: true });
  }

  follow(): () => void {
    return FirebaseAPI.listenToMessagestate(this.#message.id).listen(this.apply, () => this.apply(undefined));
  }
  private apply(message: AppNotification | undefined): void {
    this.isUnanswered = message !== undefined && message.used !== true;
  }
  /** The owner may have answered in the list of requests. Where the platform cannot be asked, the document counts. */
  async look(): Promise<void> {
    const { id: notification, used } = this.#message;
    if (used) return;
    this.isLooking = true;
    await checkRequest({ ...this.request, notification }).catch(console.warn);
    this.isLooking = false;
  }
  /** Whether the request waits for an answer. */
  get isOpen(): boolean {
    const isWaiting = rentalState({ id: this.request.idReservation, etat: 'attente' }) === 'attente';
    return this.isUnanswered && isWaiting;
  }

  /** What the vehicle costs as its owner reads it; 0 where the platform names no price. */
  get cost(): number {
    return amountOf(this.#message.data?.cout) ?? 0;
  }
  private get request() {
    const { idReservation, idClient } = this.#message.data ?? {};
    return { idReservation: Number(idReservation), idClient: Number(idClient) };
  }

  accept(): Promise<void> {
    return this.answer(1);
  }
  refuse(): Promise<void> {
    return this.answer(0);
  }
  /** Accepts at the driver's own price, which is the listed one where they name none. */
  async acceptAtOffer(): Promise<void> {
    const { cost } = this;
    const prix = this.offer.text.trim() ? amountOf(this.offer.text) : cost || undefined;
    // An offer is read in whole francs, also where it repeats the cost.
    if (prix === undefined || prix < Math.trunc(cost)) {
      void showMessage(t('Veuillez soumettre une offre supérieur à {cost}.', { cost }), 'error');
      return;
    }
    await this.answer(1, prix);
  }

  private answer(action: 0 | 1, prix?: number): Promise<void> {
    const notification = this.#message.id;
    const answer = { ...this.request, action, ...(prix !== undefined && { prix }), notification };
    const lost = prix === undefined ? 'plain' : 'error';
    return answerRequest(this.#page, answer, { lost, taken: () => (this.isUnanswered = false) });
  }
}
