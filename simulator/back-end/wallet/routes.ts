// The wallet: its lines, the four ways to top it up, withdrawals and transfers.
import type { Routes } from '../router';
import { done, refuse } from '../core';
import { bankPage, cardPage, checkoutPage, script } from './pages';

export const walletRoutes: Routes = {
  'GET /wallet-new': ({ world, user }) => world.wallet.record(user),
  'GET /virements/bydate': ({ world, user, value }) => world.wallet.transfers(user, value('date')),
  'POST /wallet/demande-virement': async ({ world, user, body }) => {
    world.wallet.withdraw(user, (await body()).montant);
    return done;
  },
  'POST /paiement/tmoney': async ({ world, user, body }) => {
    const { id } = world.wallet.topUp(user, (await body()).montant, 'T-MONEY', {
      state: 'ATTENTE',
      due: world.core.now() + 20_000,
    });
    return { result: { id, status: 'PENDING' } };
  },
  'POST /wallet/credit/momo': async ({ world, user, body }) => {
    world.wallet.topUp(user, (await body()).montant, 'MTN MOMO');
    return { status: 200 };
  },
  'POST /wallet/credit/fedapay': async ({ world, user, body }) => {
    const { id } = world.wallet.topUp(user, (await body()).montant, 'FEDAPAY', { state: 'ATTENTE' });
    const address = `/simulator/payments/checkout/${world.wallet.paymentKey(id)}`;
    return { Done: true, url: new URL(address, world.core.address).href };
  },
  'POST /wallet/credit/stripe': async ({ world, user, body }) => {
    const { id, amount } = world.wallet.topUp(user, (await body()).montant, 'CARTE', { state: 'ATTENTE' });
    return { result: { id, intent: world.wallet.intents.create(`pi_${id}`, world.wallet.paymentKey(id), amount) } };
  },
  'POST /wallet/credit/stripe-update': async ({ world, user, body }) => {
    const { idTransaction, statut, factureId } = await body();
    if (factureId !== `pi_${String(idTransaction)}`) refuse(400, 'Ce paiement est inconnu.');
    if (statut === 'PAYER' && !world.wallet.intents.isPaid(factureId)) refuse(409, 'Cette carte n’a pas été débitée.');
    world.wallet.settleTopUp(user, idTransaction, statut === 'PAYER' ? 'PAYER' : 'ERROR', String(factureId));
    return done;
  },
  'GET /variable/stripe-config': () => ({
    id: 1,
    description: 'Configuration du paiement par carte',
    valeur: { public: 'pk_test_simulateur', secret: null },
    type: 'STRIPE',
  }),
};

/** What the payment vendors answer themselves, to everybody: nobody has a token there. */
export const vendorRoutes: Routes = {
  'GET /simulator/payments/checkout/{key}': ({ world, value }) => {
    const payment = world.wallet.paymentOf(value('key'));
    if (value('payer')) world.wallet.settle(payment.id, true);
    return checkoutPage(payment.amount, payment.state === 'PAYER');
  },
  'GET /simulator/payments/stripe.js': script,
  'GET /simulator/payments/card': cardPage,
  'GET /simulator/payments/bank': bankPage,
  'GET /simulator/payments/intents/{secret}': ({ world, value }) => world.wallet.intents.find(value('secret')),
  'POST /simulator/payments/intents/{secret}/pay': async ({ world, value, body }) =>
    world.wallet.intents.pay(value('secret'), (await body()).card),
  'POST /simulator/payments/intents/{secret}/confirm': async ({ world, value, body }) =>
    world.wallet.intents.confirm(value('secret'), (await body()).isTheirs === true),
};
