// Pictures and documents by their names.
import type { Routes } from '../router';

export const fileRoutes: Routes = {
  // Pictures that records name: their names are secret, so they need no token.
  'GET /files/{name}': ({ world, value }) => {
    const { bytes, type } = world.files.open(value('name'));
    return new Response(bytes, { headers: { 'Content-Type': type, 'Cache-Control': 'max-age=31536000, immutable' } });
  },
};
