// What must be ready before the first screen, in its order.
import { nav } from '../flow/navigator';
import { backKey } from '../phone/back-key';
import { permissionsService } from '../services/PermissionsService';
import { setScreens } from '../ui/frame';
import { loadScreen } from './screens';

export async function start(): Promise<void> {
  if (document.documentElement.dataset.simulator === 'on') {
    const { connectSimulatedPhone } = await import('../phone/simulated-browser');
    connectSimulatedPhone();
  }
  setScreens(loadScreen);
  backKey.start(nav.back);
  permissionsService.openGate = () => nav.push('PermissionsManagerPage');
  void nav.clearTo('DevelopmentPage');
}
