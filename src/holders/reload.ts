// Brings up to date what a notification may be about: the account and the vehicle.
import { repository } from '../data/repository';
import { clock } from '../phone/clock';
import { session } from '../services/session';
import { userProvider } from './UserProvider';

let stopWaiting = () => {};

/** After a push, or when a notification was opened; the platform's own records follow it shortly. */
export function reloadActionNotification(): void {
  stopWaiting();
  stopWaiting = clock.after(300, () => {
    if (!session.signedIn) return;
    void repository.fetchAutoMoto();
    void userProvider.checkAccountValidate();
    repository.getUser().catch(error => console.warn(`The account stays as it was. ${String(error)}`));
  });
}
