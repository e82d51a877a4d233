// The prizes that the driver has taken for his points, and what is left of them.
import type { Cast } from '../accounts/seed';
import { DAY, HOUR } from '../core';
import type { World } from '../world';

const EXCHANGES = 25;

export function seedRewards({ core, rewards }: World, { koffi }: Cast) {
  rewards.setPoints(koffi, 100_000);
  for (let count = EXCHANGES; count > 0; count--) {
    // Two or three on one day.
    const at = core.now() - (1 + Math.ceil(count / 2.5)) * DAY - (count % 3) * HOUR;
    const state = count <= 2 ? 'PENDING' : count % 6 === 0 ? 'CANCELED' : 'RECEIVED';
    rewards.exchange(koffi, 1 + (count % 4), { state, at });
  }
  rewards.setPoints(koffi, 750);
}
