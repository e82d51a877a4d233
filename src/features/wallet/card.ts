// A top-up by card up to the moment in which the driver types the card: everything that can fail before money moves.
import { repository } from '../../data/repository';
import type { CardPayment } from '../../data/store/keys';
import { showMessage } from '../../flow/messages';
import { t } from '../../lib/translation';
import { cardVendor } from '../../phone/card-vendor';
import { session } from '../../services/session';
import { stripeProvider } from '../../services/StripeProvider';

/** A failure with the driver's words for it, if they are to hear any. */
class CardFailure extends Error {
  readonly tell: () => unknown;
  constructor(cause: unknown, tell: () => unknown = () => undefined) {
    super(`A card payment did not begin. ${String(cause)}`, { cause });
    this.tell = tell;
  }
}
const telling = (tell?: () => unknown) => (cause: unknown) => {
  throw new CardFailure(cause, tell);
};

export const tellNotReady = () => showMessage(t('Une erreur est survenue lors de la création de la requête'));
const tellUnavailable = () =>
  showMessage(
    t('Le paiement par carte est indisponible. Vérifiez votre connexion ou choisissez un autre moyen de paiement.'),
    'warning',
    5,
  );

/** For `pay`: what stopped the beginning of a card payment. */
export function tellCardFailure(error: unknown): void {
  console.warn(String(error));
  if (error instanceof CardFailure) error.tell();
}

/** Has the platform begin a transaction; gives it with the amount that the card will be charged. */
export async function beginCardPayment(body: { idWallet: number; montant: number }) {
  const key = await stripeProvider.key().catch(telling(tellNotReady));
  await cardVendor.load(key).catch(telling(tellUnavailable));
  const { result } = await repository.creditWalletByStripe(body).catch(telling(tellNotReady));
  if (!result?.id || result.id < 0) return telling(tellNotReady)('The transaction has no id');
  const { id: intent, client_secret: secret } = result.intent ?? {};
  if (!intent || !secret) return telling()('There is no intent for it');
  const charged = await cardVendor.amount(secret).catch(telling());
  const driver = session.user?.id ?? 0;
  const payment: CardPayment = {
    intent,
    secret,
    transaction: result.id,
    wallet: body.idWallet,
    amount: body.montant,
    driver,
  };
  return { payment, charged };
}
