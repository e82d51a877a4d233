// The back-end calls around the wallet: balance, top-ups, withdrawals and transfers; amounts are whole FCFA.
import { any, flag, nested, record, text, whole } from '../../records/codec';
import { StripeConfig, TransactionZentaxiResponse, WalletResponse } from '../../records/money';
import { done, get, json, members, one, post } from '../operation';

interface TopUp {
  idWallet: number;
  montant: number;
}
interface Payer {
  indicatifTel: string;
  tel: string;
}

export const wallet = {
  getWallet: get('/wallet-new', one(WalletResponse)),
  getTransactionByDate: get('/virements/bydate?date={date}', one(TransactionZentaxiResponse)),
  demandeRetrait: post('/wallet/demande-virement', json<{ montant: number }>(), done),

  // Top-ups
  getStripeConfig: get('/variable/stripe-config', one(StripeConfig)),
  creditWalletByStripe: post(
    '/wallet/credit/stripe',
    json<TopUp>(),
    members({ result: nested(record('result', { id: whole() })) }),
  ),
  updateWalletTransactionInfo: post(
    '/wallet/credit/stripe-update',
    json<TopUp & { factureId: string; idTransaction: number; statut: 'PAYER' | 'ERROR' }>(),
    done,
  ),
  creditWalletByFedaPay: post(
    '/wallet/credit/fedapay',
    json<TopUp & Payer & { montantAvecTaux: number; country: string }>(),
    members({ Done: flag(false), url: text() }),
  ),
  /** The status 200 is a success, anything else a failure. */
  creditWalletByMoMo: post('/wallet/credit/momo', json<TopUp & Payer>(), members({ status: any() })),
  creditWalletByTmoney: post(
    '/paiement/tmoney',
    json<TopUp>(),
    members({ result: nested(record('result', { status: text() })) }),
  ),
};
