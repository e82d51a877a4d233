// Card payments whose end the platform has still to hear. A card that was charged is credited, whatever happens to the line,
// to the app or to the session meanwhile: the phone keeps each payment in mind until its end is told.
import { makeAutoObservable, reaction } from 'mobx';
import { repository } from '../data/repository';
import type { CardPayment } from '../data/store/keys';
import { cardVendor } from '../phone/card-vendor';
import type { CardState } from '../phone/card-vendor';
import { clock } from '../phone/clock';
import { connectivity } from '../phone/connectivity';
import { lock } from '../phone/lock';
import { session } from './session';
import { stripeProvider } from './StripeProvider';

const AGAIN = 60_000;

class CardPayments {
  /** How many ends the platform has heard since the start: each changes the wallet. */
  told = 0;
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

  /** As long as the work takes, nobody else tells the end of this payment. */
  hold<T>({ intent }: CardPayment, work: () => Promise<T>): Promise<T | undefined> {
    return lock.alone(`card payment ${intent}`, work);
  }
  /** To be called before a card can be charged; false on a phone that would forget it with the app. */
  async remember(payment: CardPayment): Promise<boolean> {
    await repository.changeCardPayments(all => [...all.filter(({ intent }) => intent !== payment.intent), payment]);
    return repository.keepsCardPayments();
  }

  /** Tells the platform how a payment has ended; true when it need not hear more. */
  async report(payment: CardPayment, statut: 'PAYER' | 'ERROR'): Promise<boolean> {
    const { intent: factureId, transaction: idTransaction, wallet: idWallet, amount: montant, driver } = payment;
    // The next driver on this phone has a wallet of their own.
    if (session.user?.id !== driver) return false;
    const isPaid = statut === 'PAYER';
    try {
      await repository.updateWalletTransactionInfo({ factureId, idTransaction, statut, idWallet, montant });
    } catch (error) {
      console.warn(`The end of a card payment was not told. ${String(error)}`);
      if (isPaid) return false;
    }
    await repository.changeCardPayments(all => all.filter(({ intent }) => intent !== factureId));
    this.count();
    return true;
  }
  private count(): void {
    this.told++;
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
      await this.hold(listed, async () => {
        // Its sheet, or another window, may have told its end since the list was read.
        const payment = (await this.#own()).find(({ intent }) => intent === listed.intent);
        if (!payment) return;
        const state = await this.#find(payment);
        if (state !== 'open') await this.report(payment, state === 'paid' ? 'PAYER' : 'ERROR');
      });
    }
    if ((await this.#own()).length) this.#settleLater();
  }
  #settleLater(): void {
    this.#stop();
    this.#stop = clock.after(AGAIN, () => void this.settle());
  }
  async #own(): Promise<CardPayment[]> {
    return (await repository.getCardPayments()).filter(({ driver }) => driver === session.user?.id);
  }
  async #find({ secret, isPaid }: CardPayment): Promise<CardState> {
    if (isPaid) return 'paid';
    try {
      await cardVendor.load(await stripeProvider.key());
      return await cardVendor.end(secret);
    } catch (error) {
      console.warn(`The end of a card payment is not known yet. ${String(error)}`);
      return 'open';
    }
  }
}

export const cardPayments = new CardPayments();
