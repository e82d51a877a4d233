import { fileRoutes } from './routes';
import { createFiles } from './world';

export const files = { world: createFiles, open: fileRoutes };
