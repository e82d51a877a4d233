import { schoolControls, shuttleControls } from './controls';
import { schoolRoutes, shuttleRoutes } from './routes';
import { createSchool } from './school';
import { seedSchool, seedShuttles } from './seed';
import { createShuttles } from './shuttles';

export const school = { world: createSchool, routes: schoolRoutes, seed: seedSchool, controls: schoolControls };
export const shuttles = { world: createShuttles, routes: shuttleRoutes, seed: seedShuttles, controls: shuttleControls };
