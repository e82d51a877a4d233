// Tops up the wallet: by which way, with how much, and one payment at a time.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../../data/repository';
import { act, isActing } from '../../flow/act';
import { AmountEntry } from '../../flow/amount-entry';
import { wait } from '../../flow/dialogs';
import { send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { after } from '../../flow/repeat';
import { userCreditProvider } from '../../holders/UserCreditProvider';
import { findCountry, HOME_CODE } from '../../lib/countries';
import { t } from '../../lib/translation';
import { cardVendor } from '../../phone/card-vendor';
import type { CardState } from '../../phone/card-vendor';
import { cardPayments } from '../../services/card-payments';
import { errands } from '../../services/errands/errands';
import { topUp } from '../../services/errands/wallet';
import type { TopUp } from '../../services/errands/wallet';
import { session } from '../../services/session';
import { stripeProvider } from '../../services/StripeProvider';
import { CardSheetState } from './CardSheet.state';
import { beginCheckout } from './checkout';
import { wayOf } from './ways';
import type { Way } from './ways';

/** Only named: the platform decides what it refuses. */
export const MINIMUM = 500;
const awaitMoney = () => void repository.awaitMoney().catch(console.warn);
const tellNotReady = () => showMessage(t('Une erreur est survenue lors de la création de la requête'));

export class _CreditWalletState {
  way: Way | undefined;
  readonly amount = new AmountEntry({ presets: [500, 1000, 2000, 5000, 10_000, 15_000, 20_000, 25_000] });
  /** What the driver's number is asked for. */
  asksNumberFor: 'momo' | 'fedapay' | undefined;
  card: CardSheetState | undefined;
  readonly #page: Page<'CreditWallet'>;
  #uncover = () => {};

  constructor(page: Page<'CreditWallet'>) {
    this.#page = page;
    this.way = wayOf(session.user?.tel);
    makeAutoObservable(this, { amount: false, card: observableRef }, { autoBind: true });
    stripeProvider.key().catch(() => {
      if (page.open) void tellNotReady();
    });
  }

  choose(way: Way): void {
    this.way = way;
  }

  /** "Recharger" */
  begin(): void {
    // One payment at a time, by whichever way: the wait for it comes back.
    if (isActing(this.#page, 'card')) return this.card ? undefined : this.#cover();
    const paying = errands.isUnderWay(topUp, {}) && errands.open(topUp, {});
    if (paying) return void this.#pay({ ...paying, montant: this.amount.amount });
    if (!this.way) return void showMessage('Veuillez choisir un moyen de paiement', 'error');
    if (!this.amount.francs) return void showMessage('Veuillez entrer un montant', 'error');
    if (this.way === 'stripe') void act(this.#page, 'card', this.#payByCard, { wait: false });
    else if (this.way === 'tmoney') void this.#pay({ way: 'tmoney', ...this.#topUp });
    else this.askNumber(this.way);
  }

  private askNumber(way: 'momo' | 'fedapay'): void {
    userCreditProvider.initData(this.#page);
    this.asksNumberFor = way;
  }
  closeNumber(): void {
    this.asksNumberFor = undefined;
  }
  confirmNumber(): void {
    if (!userCreditProvider.phone.number.text.trim()) return void showMessage('Veuillez entrer un numéro', 'error');
    const way = this.asksNumberFor;
    this.closeNumber();
    if (way) this.#payFrom(way);
  }

  get #topUp() {
    return { idWallet: this.#page.needs.idWallet, montant: this.amount.amount };
  }
  get #payer() {
    const { phone } = userCreditProvider;
    return { indicatifTel: phone.indicatif, tel: phone.number.text };
  }

  #payFrom(way: 'momo' | 'fedapay'): void {
    const { idWallet, montant } = this.#topUp;
    if (way === 'momo') return void this.#pay({ way, idWallet, montant, ...this.#payer });
    const country = findCountry(session.user?.indicatifTel?.replace('+', '') || HOME_CODE)?.isoCode.toLowerCase();
    if (country) void this.#payAtCheckout({ idWallet, montantAvecTaux: montant, montant, country, ...this.#payer });
  }

  /** No money moves before the driver pays there: an answer that was lost, or comes too late, is no loss. */
  async #payAtCheckout(order: Parameters<typeof beginCheckout>[0]): Promise<void> {
    const page = this.#page;
    const failed = saying(t('Échec de la transaction.'));
    const checkout = await act(page, 'checkout', () => beginCheckout(order), { givesUp: true, failed });
    if (!checkout) return;
    awaitMoney();
    await nav.push('Fedapay', { url: checkout.answer });
    // They may have taken their time.
    awaitMoney();
    nav.close(page);
  }

  async #pay(order: TopUp): Promise<void> {
    awaitMoney();
    await send(this.#page, topUp, order, {
      failed: saying(t('Échec de la transaction.')),
      succeeded: () => this.#goOn(order),
    });
  }
  #goOn({ way, montant: amount }: TopUp): void {
    const page = this.#page;
    if (way === 'momo') return void nav.replace(page, 'CreditWalletSuccess', { amount });
    // The operator asks the driver on the phone, which takes a while. Another "Recharger" would have them pay twice.
    const leave = () => nav.close(page);
    wait(page, t('Veuillez patienter...'), leave);
    after(page, 30_000, leave);
  }

  #payByCard = async (): Promise<void> => {
    const { idWallet: wallet, montant: amount } = this.#topUp;
    const { signal } = session;
    this.#cover();
    try {
      await cardVendor.load(await stripeProvider.key());
      // It would be the payment of whoever has signed in meanwhile.
      signal.throwIfAborted();
      const end = await cardPayments.pay({ wallet, amount }, async ({ secret }) => {
        const charged = await cardVendor.amount(secret);
        const ending = this.#showCard(secret, charged);
        this.#uncover();
        return ending.finally(() => this.#cover());
      });
      if (!signal.aborted) this.#tellEnd(end, amount);
    } catch (error) {
      console.warn(`No card was charged. ${String(error)}`);
      if (!signal.aborted) void tellNotReady();
    } finally {
      this.#uncover();
    }
  };
  #cover(): void {
    this.#uncover();
    this.#uncover = wait(this.#page, t('Veuillez patienter...'), true);
  }
  /** Gives how the last card has ended, also once the page has closed. */
  #showCard(secret: string, charged: number): Promise<CardState> {
    return new Promise(settle => {
      const card = new CardSheetState(secret, charged, how => {
        this.card = undefined;
        settle(how);
      });
      this.card = card;
      this.#page.untilClosed(card.leave);
    });
  }
  #tellEnd(end: CardState, amount: number): void {
    const page = this.#page;
    if (end === 'paid') {
      if (!page.open || page.resting) {
        void showMessage(t('Votre portefeuille a été rechargé de {amount} FCFA.', { amount }), 'success');
      }
      if (page.open) void nav.replace(page, 'CreditWalletSuccess', { amount });
      return;
    }
    if (end === 'unpaid') return void (page.open && showMessage(t('Transaction non effectuée'), 'error'));
    void showMessage(
      t(
        'Paiement en cours de vérification. Si votre carte a été débitée, votre portefeuille sera crédité. Ne payez pas une deuxième fois.',
      ),
      'warning',
      5,
    );
    nav.close(page);
  }
}
