/*
 * Gathers the state, routes, sample data and desk controls of opinions under one name.
 */
import { opinionControls } from './controls';
import { opinionRoutes } from './routes';
import { seedOpinions } from './seed';
import { createOpinions } from './world';

export const opinions = { world: createOpinions, routes: opinionRoutes, seed: seedOpinions, controls: opinionControls };
