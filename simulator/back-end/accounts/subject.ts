/*
 * Gathers the factories, routes and controls of accounts, sessions and vehicles into three
 * objects, of which only `accounts` brings routes of its own.
 */
import { accountControls } from './controls';
import { accountRoutes, openRoutes } from './routes';
import { createSessions } from './sessions';
import { createVehicles } from './vehicles';
import { createAccounts } from './world';

export const accounts = { world: createAccounts, open: openRoutes, routes: accountRoutes, controls: accountControls };
export const sessions = { world: createSessions };
export const vehicles = { world: createVehicles };
