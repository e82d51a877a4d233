// The pages of the payment vendors, which the app shows in frames.
import { readFileSync } from 'node:fs';

const page = (title: string, body: string) =>
  new Response(
    `<!doctype html><html lang="fr"><meta name="viewport" content="width=device-width"><title>${title}</title><style>
body { margin: 0; padding: 6px; font: 16px sans-serif; color: #30313f }
body.middle { padding: 3em 1em; text-align: center }
label { display: block; margin-bottom: 10px; font-size: 14px }
input { box-sizing: border-box; width: 100%; margin-top: 4px; padding: 12px; border: 1px solid #ccc; border-radius: 8px; font-size: 16px }
.two { display: grid; grid-template-columns: 1fr 1fr; gap: 10px }
a, button { display: inline-block; margin: 8px; padding: 14px 28px; border: 0; border-radius: 8px; font-size: 16px; color: #fff; background: #00983a; text-decoration: none }
.no { background: #be1622 }
</style>${body}`,
    { headers: { 'Content-Type': 'text/html; charset=utf-8' } },
  );

export const checkoutPage = (amount: number, isPaid: boolean) =>
  page(
    'Paiement',
    `<body class="middle"><h1>${isPaid ? 'Paiement accepté' : 'Confirmez votre paiement'}</h1><p>${amount} FCFA</p>
${isPaid ? '' : '<a href="?payer=oui">Payer</a>'}`,
  );

/** Answers the vendor's script once the person has answered. */
const answering = (when: string) => `<script>addEventListener('message', ({ ports: [port] }) => { ${when} })</script>`;

export const cardPage = () =>
  page(
    'Carte bancaire',
    `<label>Numéro de carte<input id="card" inputmode="numeric" placeholder="4242 4242 4242 4242"></label>
<div class="two"><label>Expiration<input inputmode="numeric" placeholder="MM / AA"></label>
<label>Code de sécurité<input inputmode="numeric" placeholder="CVC"></label></div>
${answering('port.postMessage(card.value)')}`,
  );

export const bankPage = () =>
  page(
    'Banque',
    `<body class="middle"><h1>Votre banque</h1><p>Confirmez-vous ce paiement ?</p>
<button id="yes">Confirmer</button><button id="no" class="no">Refuser</button>
${answering('yes.onclick = () => port.postMessage(true); no.onclick = () => port.postMessage(false)')}`,
  );

export const script = () =>
  new Response(readFileSync(new URL('vendor/stripe.js', import.meta.url)), {
    headers: { 'Content-Type': 'text/javascript; charset=utf-8' },
  });
