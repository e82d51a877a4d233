// The card vendor's library: the fields in which a card is typed, and what became of a payment. It is fetched when a card is
// paid with, and never sees the app.
import type { PaymentIntent, Stripe } from '@stripe/stripe-js';
import { settings } from '../lib/settings';
import { clock } from './clock';

/** "open": nobody knows yet, or the vendor does not answer. */
export type CardState = 'paid' | 'unpaid' | 'open';

export interface CardFields {
  /** Charges the card; what was wrong with it comes in the vendor's words. */
  pay(): Promise<{ state: CardState; fault?: string | undefined }>;
  close(): void;
}

export interface CardVendor {
  /** Fetches the library for the platform's public key; fails when it does not come. */
  load(key: string): Promise<void>;
  /** A payment by its secret, with what is charged. */
  find(secret: string): Promise<{ state: CardState; amount: number }>;
  /** Puts the fields for a payment into a box. */
  open(box: HTMLElement, secret: string, language: 'fr' | 'en', on: Record<'ready' | 'failed', () => void>): CardFields;
}

const PATIENCE = 20_000;
const soon = <T>(answer: Promise<T>) =>
  Promise.race([
    answer,
    new Promise<never>((_, fail) => clock.after(PATIENCE, () => fail(new Error('The card vendor does not answer')))),
  ]);

let loaded: { key: string; stripe: Stripe } | undefined;
function library(): Stripe {
  if (!loaded) throw new Error('The library for card payments is not there');
  return loaded.stripe;
}

/** The package would fetch the script from an address of its own, if it did not find one that is there. */
async function fetchScript(): Promise<void> {
  if (window.Stripe) return;
  const script = document.createElement('script');
  const come = new Promise((done, fail) => {
    script.onload = done;
    script.onerror = () => fail(new Error('The library for card payments does not come'));
  });
  script.src = settings.cardLibrary;
  document.head.append(script);
  try {
    await soon(come);
    if (!window.Stripe) throw new Error('Something else came in the place of the library for card payments');
  } catch (error) {
    // Otherwise the next try would find it, and wait for it.
    script.remove();
    throw error;
  }
}

const states: { readonly [status in PaymentIntent.Status]?: CardState } = {
  succeeded: 'paid',
  requires_payment_method: 'unpaid',
  canceled: 'unpaid',
};
const stateOf = ({ status }: PaymentIntent): CardState => states[status] ?? 'open';

async function retrieve(secret: string): Promise<PaymentIntent> {
  const { paymentIntent, error } = await soon(library().retrievePaymentIntent(secret));
  if (!paymentIntent) throw new Error(`The card vendor does not know a payment: ${error?.type}`);
  return paymentIntent;
}

const green = '#00983a';
const appearance = {
  variables: { colorPrimary: green, borderRadius: '12px', fontFamily: 'Nunito, system-ui, sans-serif' },
  rules: { '.Input:focus': { borderColor: green, boxShadow: `0 0 0 3px ${green}22` } },
};

export const cardVendor: CardVendor = {
  async load(key) {
    if (loaded?.key === key) return;
    await fetchScript();
    const { loadStripe } = await import('@stripe/stripe-js/pure');
    const stripe = await loadStripe(key);
    if (stripe) loaded = { key, stripe };
  },

  async find(secret) {
    const intent = await retrieve(secret);
    return { state: stateOf(intent), amount: intent.amount };
  },

  open(box, secret, language, { ready, failed }) {
    const stripe = library();
    const elements = stripe.elements({ clientSecret: secret, locale: language, appearance });
    const fields = elements.create('payment', {
      business: { name: 'Kavindo' },
      wallets: { applePay: 'never', googlePay: 'never', link: 'never' },
    });
    fields.on('ready', ready);
    fields.on('loaderror', failed);
    fields.mount(box);
    return {
      async pay() {
        const { paymentIntent, error } = await stripe
          .confirmPayment({ elements, redirect: 'if_required' })
          .catch((fault: unknown) => {
            console.warn(`The card vendor's library has failed. ${String(fault)}`);
            return { paymentIntent: undefined, error: undefined };
          });
        if (error?.type === 'validation_error') return { state: 'unpaid', fault: error.message };
        // The line may have broken after the card was charged.
        const intent = paymentIntent ?? error?.payment_intent ?? (await retrieve(secret).catch(() => undefined));
        return { state: intent ? stateOf(intent) : 'open', fault: error?.message };
      },
      close: () => fields.destroy(),
    };
  },
};
