// The driver's balance, and what it must not fall below.
import { el, field, region, tell } from './dom';
import { say } from './language';
import { PLATFORM } from './part';
import type { PageState, Part } from './part';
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

export const wallet: Part = {
  tab: PLATFORM,
  cards: [card.box],
  show({ driver: { balance, minimum } }) {
    // An amount that is being typed stays under the fingers.
    if (!card.box.contains(document.activeElement)) card.show({ balance, minimum });
  },
};
