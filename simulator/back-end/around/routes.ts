// What lies around the driver: zones of demand, colleagues and radars.
import { done, refuse } from '../core';
import type { Routes } from '../router';

/**
 * `user` is the account that calls: `colleagues` leaves it out, `radarsAround` measures from it
 * and `reportRadar` notes it as the reporter.
 */
export const aroundRoutes: Routes = {
  'GET /zones-courses': ({ world }) => world.around.demandZones(),
  'GET /zentaxi-collegues': ({ world, user }) => world.around.colleagues(user),
  'GET /find_arround': ({ world, user }) => world.around.radarsAround(user),
  'POST /report-radar': async ({ world, user, body }) => {
    const { latitude, longitude } = await body();
    // Coordinates sent as text, such as "6.4", are refused too, before anything is stored.
    if (typeof latitude !== 'number' || typeof longitude !== 'number') refuse(400, 'La position est illisible.');
    world.around.reportRadar(user, { lat: latitude, lng: longitude });
    return done;
  },
};
