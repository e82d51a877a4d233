import { walletControls } from './controls';
import { vendorRoutes, walletRoutes } from './routes';
import { createWallet } from './world';

export const wallet = { world: createWallet, open: vendorRoutes, routes: walletRoutes, controls: walletControls };
