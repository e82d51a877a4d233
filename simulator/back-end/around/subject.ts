/*
 * Bundles the world, routes and seed of the `around` subject.
 */
import { aroundRoutes } from './routes';
import { seedAround } from './seed';
import { createAround } from './world';

export const around = { world: createAround, routes: aroundRoutes, seed: seedAround };
