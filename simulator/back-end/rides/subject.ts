import { rideControls } from './controls';
import { createDriving } from './driving';
import { createOffers } from './offers';
import { createPickups } from './pickups';
import { rideRoutes } from './routes';
import { seedRides } from './seed';
import { createRides } from './world';

export const rides = { world: createRides, routes: rideRoutes, seed: seedRides, controls: rideControls };
export const offers = { world: createOffers };
export const driving = { world: createDriving };
export const pickups = { world: createPickups };
