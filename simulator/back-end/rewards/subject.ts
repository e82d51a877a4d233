/*
 * Bundles the world builder, routes, seeding and controls of rewards into one object.
 */
import { rewardControls } from './controls';
import { rewardRoutes } from './routes';
import { seedRewards } from './seed';
import { createRewards } from './world';

export const rewards = { world: createRewards, routes: rewardRoutes, seed: seedRewards, controls: rewardControls };
