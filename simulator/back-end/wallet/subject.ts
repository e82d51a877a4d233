import { walletControls } from './controls';
import { paymentRoutes, walletRoutes } from './routes';
import { createWallet } from './world';

export const wallet = { world: createWallet, open: paymentRoutes, routes: walletRoutes, controls: walletControls };
