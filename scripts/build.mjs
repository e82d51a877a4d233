// `npm run build`: writes the app for real use to dist/.
import { installPackages } from './packages.mjs';

installPackages();
const { build } = await import('vite');
await build({ logLevel: process.argv.includes('--quiet') ? 'warn' : 'info' });
