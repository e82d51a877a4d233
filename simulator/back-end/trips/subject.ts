import { tripControls } from './controls';
import { tripRoutes } from './routes';
import { seedTrips } from './seed';
import { createTrips } from './world';

export const trips = { world: createTrips, routes: tripRoutes, seed: seedTrips, controls: tripControls };
