// The platform's REST back end, simulated: what one call changes, the next one shows.
import { createRouter } from './router';
import { accountRoutes, openRoutes } from './accounts/routes';
import { moneyRoutes, paymentRoutes } from './wallet/routes';
import { opinionRoutes } from './opinions/routes';
import { rentalRoutes } from './rentals/routes';
import { rideRoutes } from './rides/routes';
import { transportRoutes } from './transport/routes';
import { tripRoutes } from './trips/routes';
import type { Services } from './core';
import { createWorld } from './world';

export type { Services } from './core';
export type { World } from './world';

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
