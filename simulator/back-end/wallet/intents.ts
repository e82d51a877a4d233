// The card vendor's side of a payment: each intent with its state, and what the test cards do to it.
import { refuse } from '../core';

interface Intent {
  id: string;
  client_secret: string;
  /** Francs have no smaller coin: 1050 is 1,050 francs. */
  amount: number;
  currency: 'xof';
  status: 'requires_payment_method' | 'requires_action' | 'succeeded';
}

const error = (type: string, message: string, payment_intent?: Intent) => ({
  error: { type, message, payment_intent },
});
const cards: Record<string, (intent: Intent) => object | undefined> = {
  '4242424242424242': intent => void (intent.status = 'succeeded'),
  '4000000000000002': intent => error('card_error', 'Votre carte a été refusée.', intent),
  '4000000000003220': intent => void (intent.status = 'requires_action'),
};

export function createIntents() {
  const all = new Map<string, Intent>();
  const find = (secret: string) => all.get(secret) ?? refuse(404, 'Ce paiement est inconnu.');
  /** The driver's word to their bank. */
  function confirm(secret: string, isTheirs: boolean) {
    const intent = find(secret);
    if (intent.status === 'requires_action') intent.status = isTheirs ? 'succeeded' : 'requires_payment_method';
    return isTheirs
      ? { paymentIntent: intent }
      : error('invalid_request_error', 'Votre banque n’a pas confirmé.', intent);
  }
  return {
    /** For a top-up, with the vendor's share on it. */
    create(id: string, key: string, toppedUp: number): Intent {
      const intent: Intent = {
        id,
        client_secret: `${id}_secret_${key}`,
        amount: Math.round((toppedUp * 105) / 100),
        currency: 'xof',
        status: 'requires_payment_method',
      };
      all.set(intent.client_secret, intent);
      return intent;
    },
    find,
    isPaid: (id: string) => [...all.values()].some(intent => intent.id === id && intent.status === 'succeeded'),
    pay(secret: string, card: unknown) {
      const intent = find(secret);
      if (intent.status === 'succeeded') return { paymentIntent: intent };
      const charge = cards[String(card).replace(/\D/g, '')];
      if (!charge) return error('validation_error', 'Votre numéro de carte est invalide.');
      return charge(intent) ?? { paymentIntent: intent };
    },
    answerNewest: (isTheirs: boolean) => void confirm([...all.keys()].at(-1) ?? '', isTheirs),
    confirm,
  };
}
