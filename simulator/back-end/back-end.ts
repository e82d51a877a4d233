// The platform's REST back end, simulated: what one call changes, the next one shows.
import { createRouter } from './router';
import { accountRoutes, openRoutes } from './routes/account';
import { moneyRoutes, paymentRoutes } from './routes/money';
import { opinionRoutes } from './routes/opinions';
import { rentalRoutes } from './routes/rentals';
import { rideRoutes } from './routes/rides';
import { transportRoutes } from './routes/transport';
import { tripRoutes } from './routes/trips';
import type { Services } from './world/core';
import { createWorld } from './world/world';

export type { Services } from './world/core';
export type { World } from './world/world';

const router = createRouter(
  { ...openRoutes, ...paymentRoutes },
  {
    ...accountRoutes,
    ...rideRoutes,
    ...moneyRoutes,
    ...tripRoutes,
    ...rentalRoutes,
    ...transportRoutes,
    ...opinionRoutes,
  },
);

/** Every path that the back end answers, without its query. */
export const { routes } = router;

export function createBackEnd(services: Services) {
  const world = createWorld(services);
  return {
    /** Requests come with their whole path: "/api/me". */
    fetch(request: Request): Promise<Response> {
      world.core.address = `${new URL(request.url).origin}/api`;
      world.tick();
      return router.handle(request, world);
    },
    /** The same object for good; call its functions through it, since a reset replaces them. */
    world,
    /** Everything as it was at the start, documents too. */
    reset() {
      services.documents.reset();
      Object.assign(world, createWorld(services));
    },
  };
}
