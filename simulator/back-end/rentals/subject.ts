/*
 * Gathers the state, routes, sample data and desk controls of rentals under one name.
 */
import { rentalControls } from './controls';
import { rentalRoutes } from './routes';
import { seedRentals } from './seed';
import { createRentals } from './world';

export const rentals = { world: createRentals, routes: rentalRoutes, seed: seedRentals, controls: rentalControls };
