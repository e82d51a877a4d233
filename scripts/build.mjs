// `npm run build`: writes the app for real use to dist/.
import { installPackages } from './packages.mjs';

installPackages();
const { build } = await import('vite');
try {
  await build({ logLevel: process.argv.includes('--quiet') ? 'warn' : 'info' });
} catch (error) {
  console.error(error.message);
  process.exitCode = 1;
}
