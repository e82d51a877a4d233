// The card is typed and charged here; one that is declined can be followed by another.
import { makeAutoObservable } from 'mobx';
import type { CardPayment } from '../../data/store/keys';
import { translation, t } from '../../lib/translation';
import { cardVendor } from '../../phone/card-vendor';
import type { CardFields } from '../../phone/card-vendor';
import { cardPayments } from '../../services/card-payments';

/** "open": the card may have been charged. */
export type CardEnd = 'paid' | 'cancelled' | 'open';

export class CardSheetState {
  /** What the card is charged. */
  readonly charged: number;
  fault: string | undefined;
  /** The vendor's fields are there. */
  isReady = false;
  /** Nothing closes the sheet meanwhile. */
  isCharging = false;
  /** Settles once the vendor has answered for the last card. */
  answered: Promise<unknown> | undefined;
  readonly #payment: CardPayment;
  readonly #end: (how: CardEnd) => void;
  #fields: CardFields | undefined;

  constructor(payment: CardPayment, charged: number, end: (how: CardEnd) => void) {
    this.charged = charged;
    this.#payment = payment;
    this.#end = end;
    makeAutoObservable(this, { charged: false, answered: false }, { autoBind: true });
  }

  /** The box for the vendor's fields is there; the answer takes them out of it again. */
  mount(box: HTMLElement): () => void {
    try {
      const on = { ready: this.setReady, failed: this.miss };
      const fields = cardVendor.open(box, this.#payment.secret, translation.language, on);
      this.#fields = fields;
      return () => fields.close();
    } catch (error) {
      console.warn(`There are no fields for a card. ${String(error)}`);
      this.miss();
      return () => undefined;
    }
  }
  private setReady(): void {
    this.isReady = true;
  }
  private miss(): void {
    this.refuse(
      t('Le paiement par carte est indisponible. Vérifiez votre connexion ou choisissez un autre moyen de paiement.'),
    );
  }
  private refuse(fault = t('Une erreur est survenue.')): void {
    this.fault = fault;
    this.isCharging = false;
  }

  async pay(): Promise<void> {
    if (this.isCharging || !this.isReady || !this.#fields) return;
    this.isCharging = true;
    this.fault = undefined;
    const isKept = await cardPayments.remember(this.#payment).catch((error: unknown) => {
      console.warn(`A card payment was not kept. ${String(error)}`);
      return false;
    });
    // A phone that is full would forget a card that was charged.
    if (!isKept) return this.miss();
    const charging = this.#fields.pay();
    this.answered = charging;
    const { state, fault } = await charging;
    if (state === 'unpaid') this.refuse(fault);
    else this.#end(state);
  }

  cancel(): void {
    if (!this.isCharging) this.#end('cancelled');
  }
  /** The page around it has closed. */
  leave(): void {
    this.#end(this.isCharging ? 'open' : 'cancelled');
  }
}
