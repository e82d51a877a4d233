// The background worker: what must keep its pace while the page is hidden runs here.
import { ports } from './phone/ports';

declare const self: DedicatedWorkerGlobalScope;

ports.listen('background_service', message => {
  if (message === 'stopService') self.close();
});
