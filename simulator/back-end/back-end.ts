// The platform's REST back end, simulated: what one call changes, the next one shows.
import type { Services } from './core';
import { createRouter } from './router';
import { subjects } from './subjects';
import type { Subject } from './subjects';
import { createWorld } from './world';

const all: Subject[] = Object.values(subjects);
const router = createRouter(
  Object.assign({}, ...all.map(({ open }) => open)),
  Object.assign({}, ...all.map(({ routes }) => routes)),
);

/** Every path that the back end answers, without its query. */
export const { routes } = router;

export function createBackEnd(services: Services) {
  const world = createWorld(services);
  return {
    /** Requests come with their whole path: "/api/me". */
    fetch(request: Request): Promise<Response> {
      world.core.address = `${new URL(request.url).origin}/api`;
      world.offers.tick();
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
