// The driver's balance, what it must not fall below, and what waits to be paid.
import { t } from '../../src/lib/translation';
import { action, el, field, region, row, tell } from './dom';
import { language, say } from './language';
import { MONEY } from './part';
import type { PageState, Part, Path } from './part';
import { simulator } from './simulator';

const money = (name: 'balance' | 'minimum', text: string, amount: number) => {
  const input = el('input', { type: 'number', step: '100', value: String(amount) });
  input.onchange = () => {
    const set = simulator.wallet.set({ [name]: Math.round(Number(input.value)) });
    set.catch((error: Error) => tell(error.message, true));
  };
  return field(text, input, 'F');
};
const card = region<Pick<PageState['driver'], 'balance' | 'minimum'>>('card', ({ balance, minimum }) => [
  el('h2', {}, say('Portefeuille', 'Wallet')),
  money('balance', say('Solde', 'Balance'), balance),
  money('minimum', 'Minimum', minimum),
]);

const settle = (line: number, paid: boolean) =>
  action(
    paid ? say('Payer', 'Pay') : say('Refuser', 'Refuse'),
    () => simulator.wallet.settle({ line, paid }),
    paid ? '' : 'second',
  );
const waiting = region<Awaited<ReturnType<typeof simulator.wallet.waiting>>>('card', lines => [
  el('h2', {}, say('Paiements en attente', 'Waiting payments')),
  ...lines.flatMap(({ id, title, way, amount }) => [
    el('p', {}, `${title} · ${way} · ${amount.toLocaleString(language)} F`),
    row(settle(id, true), settle(id, false)),
  ]),
  !lines.length && el('p', { className: 'quiet' }, say('Rien n’attend.', 'Nothing is waiting.')),
]);

const inAndOut: Path = {
  name: say('Le portefeuille', 'The wallet'),
  steps: [
    {
      name: say('Rechargez-le', 'Top it up'),
      taps: [t('Portefeuille'), t('Recharger'), 'MTN MoMo', '2000', 'Recharger', t('Confirmer')],
      done: ({ asked }) => asked('POST /wallet/credit/momo'),
    },
    {
      name: say('Retirez vos gains', 'Withdraw what you have earned'),
      taps: [t('Retour au menu principal'), t('Portefeuille'), t('Retirer'), '500 FCFA', t('Retirer')],
      done: ({ asked }) => asked('POST /wallet/demande-virement'),
    },
    {
      name: say('La plateforme vous paie', 'The platform pays you'),
      button: say('Payer', 'Pay'),
      play: () => simulator.wallet.settle({ paid: true }),
    },
  ],
  end: say(
    'L’argent est parti. Sur le téléphone, le menu « Virements » le montre.',
    'The money is on its way. On the phone, the menu’s “Transfers” shows it.',
  ),
};

export const wallet: Part = {
  tab: MONEY,
  cards: [card.box, waiting.box],
  paths: [inAndOut],
  async show({ driver: { balance, minimum } }) {
    waiting.show(await simulator.wallet.waiting());
    // An amount that is being typed stays under the fingers.
    if (!card.box.contains(document.activeElement)) card.show({ balance, minimum });
  },
};
