// The platform's public key at the card vendor.
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';

class StripeProvider {
  publishableKey: string | undefined;

  /** Fetches the key; whoever needs it hears of a failure. */
  async initStripe(): Promise<void> {
    try {
      const { valeur } = await repository.getStripeConfig();
      if (!valeur?.public) throw new HttpFailure('An answer without the key for card payments');
      this.publishableKey = valeur.public;
    } catch (error) {
      console.warn(`Cards cannot be paid with yet. ${String(error)}`);
      throw error;
    }
  }
  async key(): Promise<string> {
    if (!this.publishableKey) await this.initStripe();
    return this.publishableKey!;
  }
}

export const stripeProvider = new StripeProvider();
