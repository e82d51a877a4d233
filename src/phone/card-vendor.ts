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

interface CardVendor {
  /** Fetches the library for the platform's public key; fails when it does not come. */
  load(key: string): Promise<void>;
  /** What is charged for a payment, which its secret names. */
  amount(secret: string): Promise<number>;
  /** How a payment has ended that nobody has heard the end of. */
  end(secret: string): Promise<CardState>;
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

/** The library's own words may quote what it was given, also the secret of a payment: they must reach no log. */
function quietly<T>(call: () => T): T {
  const fail = (fault: unknown): never => {
    throw new Error(`The library for card payments has failed: ${(fault as Error)?.name}`);
  };
  try {
    const answer = call();
    return answer instanceof Promise ? (answer.catch(fail) as T) : answer;
  } catch (fault) {
    return fail(fault);
  }
}

async function retrieve(secret: string): Promise<PaymentIntent> {
  const stripe = library();
  const { paymentIntent, error } = await soon(quietly(() => stripe.retrievePaymentIntent(secret)));
  if (!paymentIntent) throw new Error(`The card vendor does not know a payment: ${error?.type}`);
  return paymentIntent;
}

/** While the vendor still works on a card that has reached it, the payment looks as if nobody had paid. */
const ON_ITS_WAY = 10_000;
async function findEnd(secret: string): Promise<CardState> {
  const intent = await retrieve(secret);
  if (intent.status !== 'requires_payment_method') return stateOf(intent);
  await new Promise<void>(done => clock.after(ON_ITS_WAY, done));
  return stateOf(await retrieve(secret));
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

  amount: async secret => (await retrieve(secret)).amount,
  end: findEnd,

  open(box, secret, language, { ready, failed }) {
    const stripe = library();
    const build = () => {
      const elements = stripe.elements({ clientSecret: secret, locale: language, appearance });
      const fields = elements.create('payment', {
        business: { name: 'Kavindo' },
        wallets: { applePay: 'never', googlePay: 'never', link: 'never' },
      });
      fields.on('ready', ready);
      fields.on('loaderror', failed);
      fields.mount(box);
      return { elements, fields };
    };
    const { elements, fields } = quietly(build);
    return {
      async pay() {
        const confirm = async () => quietly(() => stripe.confirmPayment({ elements, redirect: 'if_required' }));
        const { paymentIntent, error } = await confirm().catch((fault: unknown) => {
          console.warn(String(fault));
          return { paymentIntent: undefined, error: undefined };
        });
        if (error?.type === 'validation_error') return { state: 'unpaid', fault: error.message };
        const intent = paymentIntent ?? error?.payment_intent;
        if (intent) return { state: stateOf(intent), fault: error?.message };
        // The line may have broken after the card had left.
        return { state: await findEnd(secret).catch(() => 'open' as const), fault: error?.message };
      },
      close: () => fields.destroy(),
    };
  },
};
