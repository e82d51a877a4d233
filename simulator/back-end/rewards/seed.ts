// The prizes that the driver has taken for his points.
import type { Cast } from '../accounts/seed';
import { DAY } from '../core';
import type { World } from '../world';

export function seedRewards({ core, rewards }: World, { koffi }: Cast) {
  rewards.exchange(koffi, 2, { state: 'RECEIVED', at: core.now() - 30 * DAY });
  rewards.exchange(koffi, 1, { at: core.now() - 2 * DAY });
}
