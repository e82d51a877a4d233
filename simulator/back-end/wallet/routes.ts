// The wallet: its lines, the four ways to top it up, withdrawals and transfers.
import type { Routes } from '../router';
import { refuse } from '../core';

export const walletRoutes: Routes = {
  'GET /wallet-new': ({ world, user }) => world.wallet.record(user),
  'GET /virements/bydate': ({ world, user, value }) => world.wallet.transfers(user, value('date')),
  'POST /wallet/demande-virement': async ({ world, user, body }) => {
    world.wallet.withdraw(user, (await body()).montant);
    return { Done: true };
  },
  'POST /paiement/tmoney': async ({ world, user, body }) => {
    const { id } = world.wallet.topUp(user, (await body()).montant, 'T-MONEY');
    return { result: { id, status: 'SUCCESS' } };
  },
  'POST /wallet/credit/momo': async ({ world, user, body }) => {
    world.wallet.topUp(user, (await body()).montant, 'MTN MOMO');
    return { status: 200 };
  },
  'POST /wallet/credit/fedapay': async ({ world, user, body }) => {
    const { id } = world.wallet.topUp(user, (await body()).montant, 'FEDAPAY', 'ATTENTE');
    return { Done: true, url: `${world.core.address}/fedapay/${world.wallet.paymentKey(id)}` };
  },
  'POST /wallet/credit/stripe': async ({ world, user, body }) => {
    const { id, amount } = world.wallet.topUp(user, (await body()).montant, 'CARTE', 'ATTENTE');
    const intent = { id: `pi_${id}`, client_secret: `pi_${id}_secret_${world.wallet.paymentKey(id)}`, amount };
    return { result: { id, intent } };
  },
  'POST /wallet/credit/stripe-update': async ({ world, user, body }) => {
    const { idTransaction, statut, factureId } = await body();
    if (factureId !== `pi_${String(idTransaction)}`) refuse(400, 'Ce paiement est inconnu.');
    world.wallet.settleTopUp(user, idTransaction, statut === 'PAYER' ? 'PAYER' : 'ERROR', String(factureId));
    return { Done: true };
  },
  'GET /variable/stripe-config': () => ({
    id: 1,
    description: 'Configuration du paiement par carte',
    valeur: { public: 'pk_test_simulateur', secret: null },
    type: 'STRIPE',
  }),
};

/** The payment provider's own page, where nobody has a token. */
export const paymentRoutes: Routes = {
  'GET /fedapay/{key}': ({ world, value }) => {
    const payment = world.wallet.paymentOf(value('key'));
    if (value('payer') && payment.state === 'ATTENTE') payment.state = 'PAYER';
    const paid = payment.state === 'PAYER';
    const page = `<!doctype html><html lang="fr"><meta name="viewport" content="width=device-width"><title>Paiement</title>
<body style="font:18px sans-serif;text-align:center;padding:3em 1em">
<h1>${paid ? 'Paiement accepté' : 'Confirmez votre paiement'}</h1><p>${payment.amount} FCFA</p>
${paid ? '' : '<a href="?payer=oui" style="padding:1em 2em;border-radius:8px;background:#00983a;color:#fff">Payer</a>'}`;
    return new Response(page, { headers: { 'Content-Type': 'text/html; charset=utf-8' } });
  },
};
