// The driver's points, and the counter at which prizes are handed over.
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';
import type { ExchangeState } from './world';

export function rewardControls({ messages, rewards }: World, whom: Whom) {
  return {
    /** Leaves the driver with so many points, and tells him. */
    set({ driver, points }: ForDriver & { points: number }) {
      const owner = whom.driver(driver);
      rewards.setPoints(owner, points);
      messages.notify(owner.id, { kind: 'action_points', text: `Vous avez maintenant <b>${points} points</b>.` });
    },
    /** Hands over the prize that the driver has last asked for, or calls the exchange off. */
    settle: ({ driver, state }: ForDriver & { state: ExchangeState }) =>
      rewards.settleExchange(whom.driver(driver), state),
  };
}
