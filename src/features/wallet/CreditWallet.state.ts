// Tops up the wallet: by which way, with how much, and one payment at a time.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../../data/repository';
import type { CardPayment } from '../../data/store/keys';
import { AmountEntry } from '../../flow/amount-entry';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { userCreditProvider } from '../../holders/UserCreditProvider';
import { findCountry, HOME_CODE } from '../../lib/countries';
import { t } from '../../lib/translation';
import { clock } from '../../phone/clock';
import { cardPayments } from '../../services/card-payments';
import { session } from '../../services/session';
import { stripeProvider } from '../../services/StripeProvider';
import { beginCardPayment, tellCardFailure, tellNotReady } from './card';
import { CardSheetState } from './CardSheet.state';
import type { CardEnd } from './CardSheet.state';
import { isPaying, keepWaiting, orLookFirst, pay } from './pay';
import { wayOf } from './ways';
import type { Way } from './ways';

/** Only named: the platform decides what it refuses. */
export const MINIMUM = 500;
/** For how long the vendor's own answer is waited for, in ms. */
const LONGEST_CHARGE = 120_000;

const fail = () => showMessage(t('Échec de la transaction.'), 'error');
/** Also to a driver whom a ride has led home meanwhile: they would pay again. */
function tellPaid(page: Page, amount: number): void {
  if (page.open) void nav.replace(page, 'CreditWalletSuccess', { amount });
  else void showMessage(t('Votre portefeuille a été rechargé de {amount} FCFA.', { amount }), 'success');
}

/** T-Money now asks the driver for it. */
const isTaken = ({ result }: Awaited<ReturnType<typeof repository.creditWalletByTmoney>>) =>
  (result?.status || 'ERROR') !== 'ERROR';

/** An address that runs nothing in the app's own name. */
const isSafe = (address: string | undefined): address is string => {
  const url = address !== undefined && URL.canParse(address) && new URL(address);
  return url !== false && (url.protocol === 'https:' || url.origin === location.origin);
};

export class _CreditWalletState {
  way: Way | undefined;
  readonly amount = new AmountEntry({ presets: [500, 1000, 2000, 5000, 10_000, 15_000, 20_000, 25_000] });
  /** What the driver's number is asked for. */
  asksNumberFor: 'momo' | 'fedapay' | undefined;
  /** The card is being typed or charged. */
  card: CardSheetState | undefined;
  /** The operator has the request: whoever leaves now loses nothing. */
  private isAccepted = false;
  readonly #page: Page<'CreditWallet'>;

  constructor(page: Page<'CreditWallet'>) {
    this.#page = page;
    this.way = wayOf(session.user?.tel);
    makeAutoObservable(this, { amount: false, card: observableRef }, { autoBind: true });
    stripeProvider.key().catch(() => {
      if (page.open) void tellNotReady();
    });
    page.onBack = () => !this.isAccepted && isPaying(page);
  }

  choose(way: Way): void {
    this.way = way;
  }

  /** "Recharger" */
  begin(): void {
    if (isPaying(this.#page) || this.card) return;
    if (!this.way) return void showMessage('Veuillez choisir un moyen de paiement', 'error');
    if (!this.amount.entry.text) return void showMessage('Veuillez entrer un montant', 'error');
    if (this.way === 'tmoney') void this.#payWithTmoney();
    else if (this.way === 'stripe') void this.#payWithStripe();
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
    if (way) void (way === 'momo' ? this.#payWithMoMo() : this.#payWithFedapay());
  }

  get #topUp() {
    return { idWallet: this.#page.needs.idWallet, montant: this.amount.amount };
  }
  get #payer() {
    const { phone } = userCreditProvider;
    return { indicatifTel: phone.indicatif, tel: phone.number.text };
  }

  async #payWithMoMo(): Promise<void> {
    const page = this.#page;
    const body = { ...this.#topUp, ...this.#payer };
    const refused = orLookFirst(page, saying(t('Échec de la transaction.')));
    const { montant: amount } = body;
    await pay(
      page,
      () => repository.creditWalletByMoMo(body),
      refused,
      ({ status }) => {
        if (status !== 200) {
          console.warn(`MTN MoMo has refused a payment: ${String(status)}`);
          void fail();
        } else tellPaid(page, amount);
      },
    );
  }

  /** The platform answers with the address of the checkout. */
  async #payWithFedapay(): Promise<void> {
    const page = this.#page;
    const country = findCountry(session.user?.indicatifTel?.replace('+', '') || HOME_CODE)?.isoCode.toLowerCase();
    if (!country) return;
    const { idWallet, montant } = this.#topUp;
    const body = { idWallet, montantAvecTaux: montant, montant, country, ...this.#payer };
    const call = () => repository.creditWalletByFedaPay(body);
    const sent = await pay(page, call, saying(t('Échec de la transaction.')));
    if (!sent) return;
    const { Done, url } = sent.answer;
    if (!Done || !isSafe(url)) return void fail();
    await nav.push('Fedapay', { url });
    nav.close(page);
  }

  async #payWithStripe(): Promise<void> {
    const body = this.#topUp;
    const begin = async () => {
      const begun = await beginCardPayment(body);
      // A ride has closed the page: without a word the wallet would show it as pending for ever.
      if (!this.#page.open) await cardPayments.report(begun.payment, 'ERROR');
      return begun;
    };
    const begun = await pay(this.#page, begin, tellCardFailure);
    if (!begun) return;
    const { payment, charged } = begun.answer;
    // Without a pause between the wait dialog and the sheet, in which a second tap would begin another payment.
    const ending = this.#showCard(payment, charged);
    const { card } = this;
    await cardPayments.hold(payment, async () => {
      await this.#end(payment, await ending);
      // A ride that was accepted meanwhile has closed this page: until the card is charged, it looks as if nobody had paid.
      await Promise.race([card?.answered, new Promise<void>(done => clock.after(LONGEST_CHARGE, done))]);
    });
    // What nobody knows yet is asked for again, also once this page has closed.
    void cardPayments.settle();
  }
  #showCard(payment: CardPayment, charged: number): Promise<CardEnd> {
    return new Promise(settle => {
      const card = new CardSheetState(payment, charged, how => {
        this.setCard(undefined);
        settle(how);
      });
      this.setCard(card);
      this.#page.untilClosed(card.leave);
    });
  }
  private setCard(card: CardSheetState | undefined): void {
    this.card = card;
  }

  /** Tells the platform how the payment has ended, then the driver. */
  async #end(payment: CardPayment, how: CardEnd): Promise<void> {
    const page = this.#page;
    let isHeard = false;
    const report = async (statut: 'PAYER' | 'ERROR') => void (isHeard = await cardPayments.report(payment, statut));
    if (how === 'cancelled') {
      await pay(page, () => report('ERROR'), tellCardFailure);
      if (page.open) void showMessage(t('Transaction non effectuée'), 'error');
      return;
    }
    if (how === 'paid') {
      const tell = async () => {
        await cardPayments.remember({ ...payment, isPaid: true });
        await report('PAYER');
      };
      await pay(page, tell, tellCardFailure);
      if (isHeard) return tellPaid(page, payment.amount);
    }
    void showMessage(
      t(
        'Paiement en cours de vérification. Si votre carte a été débitée, votre portefeuille sera crédité. Ne payez pas une deuxième fois.',
      ),
      'warning',
      5,
    );
    nav.close(page);
  }

  /** The operator asks the driver on the phone, which takes a while. */
  async #payWithTmoney(): Promise<void> {
    const page = this.#page;
    const body = this.#topUp;
    const refused = orLookFirst(page, saying(t('Échec de la transaction.')));
    const call = () => repository.creditWalletByTmoney(body);
    const sent = await pay(page, call, refused, answer => isTaken(answer) || fail());
    if (!sent || !isTaken(sent.answer)) return;
    this.isAccepted = true;
    await keepWaiting(page, 30_000);
    nav.close(page);
  }
}
