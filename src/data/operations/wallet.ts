// The back-end calls around the wallet: balance, top-ups, withdrawals and transfers; amounts are whole FCFA.
import { any, flag, nested, record, text, whole } from '../../records/codec';
import { StripeConfig, TransactionZentaxiResponse, WalletResponse } from '../../records/money';
import { done, get, json, members, one, post, within } from '../operation';

/** Who has sent money on its way waits longer than for a reading. */
const PAYING = 120_000;

interface TopUp {
  idWallet: number;
  montant: number;
}
interface Payer {
  indicatifTel: string;
  tel: string;
}

const intent = record('intent', { id: text(), client_secret: text() });

export const wallet = {
  getWallet: get('/wallet-new', one(WalletResponse)),
  getTransactionByDate: get('/virements/bydate?date={date}', one(TransactionZentaxiResponse)),
  demandeRetrait: within(PAYING, post('/wallet/demande-virement', json<{ montant: number }>(), done)),

  // Top-ups
  getStripeConfig: get('/variable/stripe-config', one(StripeConfig)),
  /** The transaction, and the vendor's intent of a payment for it. */
  creditWalletByStripe: within(
    PAYING,
    post(
      '/wallet/credit/stripe',
      json<TopUp>(),
      members({
        result: nested(record('result', { id: whole(), intent: nested(intent) })),
      }),
    ),
  ),
  updateWalletTransactionInfo: within(
    PAYING,
    post(
      '/wallet/credit/stripe-update',
      json<{ factureId: string; idTransaction: number; statut: 'PAYER' | 'ERROR' } & TopUp>(),
      done,
    ),
  ),
  creditWalletByFedaPay: within(
    PAYING,
    post(
      '/wallet/credit/fedapay',
      json<TopUp & Payer & { montantAvecTaux: number; country: string }>(),
      members({ Done: flag(false), url: text() }),
    ),
  ),
  /** The status 200 is a success, anything else a failure. */
  creditWalletByMoMo: within(PAYING, post('/wallet/credit/momo', json<TopUp & Payer>(), members({ status: any() }))),
  creditWalletByTmoney: within(
    PAYING,
    post('/paiement/tmoney', json<TopUp>(), members({ result: nested(record('result', { status: text() })) })),
  ),
};
