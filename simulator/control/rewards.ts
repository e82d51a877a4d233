// The driver's points, and the prizes that he has asked for.
import { t } from '../../src/lib/translation';
import { action, el, field, region, row, tell } from './dom';
import { say } from './language';
import { MONEY } from './part';
import type { Part, Path } from './part';
import { simulator } from './simulator';

const card = region<number>('card', points => {
  const input = el('input', { type: 'number', step: '50', value: String(points) });
  input.onchange = () => {
    const set = simulator.rewards.set({ points: Math.round(Number(input.value)) });
    set.catch((error: Error) => tell(error.message, true));
  };
  const settle = (name: string, state: 'RECEIVED' | 'CANCELED', said: string) =>
    action(name, () => simulator.rewards.settle({ state }).then(() => said), 'second');
  return [
    el('h2', {}, say('Points et lots', 'Points and prizes')),
    field('Points', input),
    row(
      settle(say('Remettre le lot', 'Hand the prize over'), 'RECEIVED', say('Lot remis', 'Prize handed over')),
      settle(say('Annuler l’échange', 'Cancel the exchange'), 'CANCELED', say('Échange annulé', 'Exchange cancelled')),
    ),
  ];
});

const firstPrize: Path = {
  name: say('Un lot à gagner', 'A prize'),
  steps: [
    {
      name: say('Ouvrez la boutique', 'Open the shop'),
      taps: [t('Scores'), t('Lots à gagner')],
      done: ({ asked }) => asked('GET /recompense-point/liste'),
    },
    {
      name: say('Échangez vos points', 'Exchange your points'),
      taps: [say('un lot à 300 points', 'a prize for 300 points'), t('Valider')],
      done: ({ asked }) => asked('PUT /echanger-point-lot'),
    },
    {
      name: say('La plateforme vous le remet', 'The platform hands it over'),
      button: say('Remettre le lot', 'Hand the prize over'),
      play: () => simulator.rewards.settle({ state: 'RECEIVED' }),
    },
  ],
  end: say(
    'Le lot est à vous ! Chaque course rapporte des points pour le suivant.',
    'The prize is yours! Each ride earns points for the next one.',
  ),
};

export const rewards: Part = {
  tab: MONEY,
  cards: [card.box],
  paths: [firstPrize],
  show({ driver: { points } }) {
    // A number that is being typed stays under the fingers.
    if (!card.box.contains(document.activeElement)) card.show(points);
  },
};
