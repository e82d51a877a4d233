// The card is typed and charged here; one that is declined can be followed by another.
import { makeAutoObservable } from 'mobx';
import { translation, t } from '../../lib/translation';
import { cardVendor } from '../../phone/card-vendor';
import type { CardFields, CardState } from '../../phone/card-vendor';
import { clock } from '../../phone/clock';

/** For how long the vendor's answer is waited for, in ms. */
const LONGEST = 120_000;
const late = () =>
  new Promise<{ state: 'open'; fault?: string }>(done => clock.after(LONGEST, () => done({ state: 'open' })));

export class CardSheetState {
  readonly charged: number;
  fault: string | undefined;
  isReady = false;
  /** Nothing closes the sheet meanwhile. */
  isCharging = false;
  /** The page around it is still there. */
  #isShown = true;
  readonly #secret: string;
  readonly #end: (how: CardState) => void;
  #fields: CardFields | undefined;

  /** `end` hears how the last card has ended; "unpaid" when there was none. */
  constructor(secret: string, charged: number, end: (how: CardState) => void) {
    this.charged = charged;
    this.#secret = secret;
    this.#end = end;
    makeAutoObservable(this, { charged: false }, { autoBind: true });
  }

  /** The box for the vendor's fields is there; the answer takes them out of it again. */
  mount(box: HTMLElement): () => void {
    try {
      const on = { ready: () => (this.isReady = true), failed: this.miss };
      const fields = cardVendor.open(box, this.#secret, translation.language, on);
      this.#fields = fields;
      return () => fields.close();
    } catch (error) {
      console.warn(`There are no fields for a card. ${String(error)}`);
      this.miss();
      return () => undefined;
    }
  }
  private miss(): void {
    this.refuse(t('Une erreur est survenue lors de la création de la requête'));
  }
  private refuse(fault = t('Une erreur est survenue.')): void {
    this.fault = fault;
    this.isCharging = false;
  }

  async pay(): Promise<void> {
    if (this.isCharging || !this.isReady || !this.#fields) return;
    this.isCharging = true;
    this.fault = undefined;
    const { state, fault } = await Promise.race([this.#fields.pay(), late()]);
    if (state === 'unpaid' && this.#isShown) this.refuse(fault);
    else this.#end(state);
  }

  cancel(): void {
    if (!this.isCharging) this.#end('unpaid');
  }
  /** The page around it has closed; a card that is being charged has still to end. */
  leave(): void {
    this.#isShown = false;
    this.cancel();
  }
}
