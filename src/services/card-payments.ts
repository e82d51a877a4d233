// Top-ups by card. A card that was charged is credited, and a payment that nobody has made is called off, whatever happens to the
// line, to the app or to the session: the phone keeps each from before its beginning until the platform has heard its end, or has
// refused to for a month.
import { makeAutoObservable, reaction } from 'mobx';
import { forErrand, HttpFailure, KNOWN, mayHaveArrived } from '../data/http';
import { repository } from '../data/repository';
import type { CardPayment } from '../data/store/keys';
import { newId } from '../lib/new-id';
import { cardVendor } from '../phone/card-vendor';
import type { CardState } from '../phone/card-vendor';
import { clock } from '../phone/clock';
import { connectivity } from '../phone/connectivity';
import { lock } from '../phone/lock';
import { session } from './session';
import { stripeProvider } from './StripeProvider';

const AGAIN = 60_000;
/** What the platform has refused to hear for so long, it never will. */
const LONGEST = 30 * 86_400_000;

type BegunPayment = CardPayment & Required<Pick<CardPayment, 'intent' | 'secret' | 'transaction'>>;
const isBegun = (payment: CardPayment): payment is BegunPayment => payment.intent !== undefined;

/** The first call under an id begins it, each further one brings the same answer. */
async function begin(payment: CardPayment): Promise<BegunPayment> {
  const body = { idWallet: payment.wallet, montant: payment.amount };
  const { result } = await forErrand(payment, () => repository.creditWalletByStripe(body)).catch(async error => {
    if (!mayHaveArrived(error)) await forget(payment);
    throw error;
  });
  const { id: transaction = 0, intent } = result ?? {};
  if (transaction <= 0 || !intent?.id || !intent.client_secret)
    throw new HttpFailure('A card payment without its transaction');
  return { ...payment, transaction, intent: intent.id, secret: intent.client_secret };
}

const forget = ({ id }: CardPayment) => repository.changeCardPayments(all => all.filter(other => other.id !== id));
async function keep(payment: CardPayment): Promise<void> {
  await repository.changeCardPayments(all => [...all.filter(({ id }) => id !== payment.id), payment]);
  // A phone that is full would forget a card that was charged.
  if (!repository.keepsCardPayments()) throw new Error('The phone keeps no card payments');
}

/** The phone keeps it: under the former id the same answer would come again, also after a restart. */
async function noteAnswer(payment: CardPayment, error: unknown): Promise<void> {
  if (!(error instanceof HttpFailure) || !error.status) return;
  // The platform has not looked at it, or a server before it answers: an earlier try may have credited the card all the same.
  if (error.asksForSignIn || [429, 502, 503, 504].includes(error.status)) return;
  const { id, answers = 0, refusedSince = clock.now() } = payment;
  const isRefused = !error.isLost;
  if (isRefused && clock.now() > refusedSince + LONGEST) return void (await forget(payment));
  const noted = { answers: answers + 1, ...(isRefused && { refusedSince }) };
  await repository.changeCardPayments(all => all.map(one => (one.id === id ? { ...one, ...noted } : one)));
}

async function findEnd({ secret, isPaid }: BegunPayment): Promise<CardState> {
  if (isPaid) return 'paid';
  await cardVendor.load(await stripeProvider.key());
  return cardVendor.end(secret);
}

class CardPayments {
  /** How many ends the platform has heard since the start: each changes the wallet. */
  reported = 0;
  #settling: Promise<void> | undefined;
  #stop = () => {};

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  /** Tells what is left to tell at the start, at each sign-in, and when the network is back. */
  follow(): void {
    reaction(
      () => session.user?.id,
      // What is under way looks for the payments of whoever was signed in before.
      () => void Promise.resolve(this.#settling).then(this.settle),
      { fireImmediately: true },
    );
    connectivity.watch(online => online && void this.settle());
  }

  /**
   * Lets the driver pay by card: `charge` has the card typed and charged, and tells how that has ended. "open": the platform has
   * still to hear of a card that was charged, or nobody knows yet.
   */
  async pay(
    order: Pick<CardPayment, 'wallet' | 'amount'>,
    charge: (payment: BegunPayment) => Promise<CardState>,
  ): Promise<CardState> {
    const payment: CardPayment = { ...order, id: newId(), since: clock.now(), driver: session.user?.id ?? 0 };
    const run = async () => {
      await keep(payment).catch(async error => {
        await forget(payment);
        throw error;
      });
      const begun = await begin(payment);
      await keep(begun);
      const state = await charge(begun);
      // A phone that is full by now has it as begun, and the platform still hears of it.
      if (state === 'paid') await keep({ ...begun, isPaid: true }).catch(console.warn);
      const isHeard = state !== 'open' && (await this.#report(begun, state));
      return isHeard || state === 'unpaid' ? state : 'open';
    };
    try {
      return (await this.#alone(payment, run)) ?? 'open';
    } finally {
      void this.settle();
    }
  }
  /** As long as the work takes, nobody else tells the end of this payment. */
  #alone<T>({ id }: CardPayment, work: () => Promise<T>): Promise<T | undefined> {
    return lock.alone(`card payment ${id}`, work);
  }

  /** Tells the platform how a payment has ended; true when it has heard it. */
  async #report(payment: BegunPayment, state: 'paid' | 'unpaid'): Promise<boolean> {
    const { intent: factureId, transaction: idTransaction, wallet: idWallet, amount: montant, driver } = payment;
    // The next driver on this phone has a wallet of their own.
    if (session.user?.id !== driver) return false;
    const statut = state === 'paid' ? 'PAYER' : 'ERROR';
    const end = { factureId, idTransaction, statut, idWallet, montant } as const;
    // The same id until the platform has answered: it may have credited the card, and only the reply was lost.
    const id = `${payment.id} ${statut} ${payment.answers ?? 0}`;
    try {
      await forErrand({ id }, () => repository.updateWalletTransactionInfo(end));
    } catch (error) {
      await noteAnswer(payment, error);
      console.warn(`The end of a card payment was not told. ${String(error)}`);
      return false;
    }
    await forget(payment);
    this.reported++;
    return true;
  }

  /** Finds out how the driver's payments have ended, and tells it; again in a minute, as long as something is left. */
  settle(): Promise<void> {
    this.#settling ??= this.#settleAll()
      .catch(error => {
        console.warn(`The open card payments were not read. ${String(error)}`);
        this.#settleLater();
      })
      .finally(() => (this.#settling = undefined));
    return this.#settling;
  }
  async #settleAll(): Promise<void> {
    for (const listed of await this.#own()) {
      await this.#alone(listed, async () => {
        // Its sheet, or another window, may have told its end since the list was read.
        const payment = (await this.#own()).find(({ id }) => id === listed.id);
        if (payment) await this.#settleOne(payment);
      });
    }
    if ((await this.#own()).length) this.#settleLater();
  }
  async #settleOne(payment: CardPayment): Promise<void> {
    try {
      // Nobody can say any more whether it was begun; it was never charged.
      if (!isBegun(payment) && clock.now() > payment.since + KNOWN) return void (await forget(payment));
      const begun = isBegun(payment) ? payment : await begin(payment);
      const state = await findEnd(begun);
      if (state !== 'open') await this.#report(begun, state);
    } catch (error) {
      console.warn(`The end of a card payment is not known yet. ${String(error)}`);
    }
  }
  #settleLater(): void {
    this.#stop();
    this.#stop = clock.after(AGAIN, () => void this.settle());
  }
  async #own(): Promise<CardPayment[]> {
    return (await repository.getCardPayments()).filter(({ driver }) => driver === session.user?.id);
  }
}

export const cardPayments = new CardPayments();
