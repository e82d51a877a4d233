// Tells the phone while the driver is at work, online or on a ride: for as long it keeps the app alive, whatever else is open.
import { remembered } from '../data/store/remembered';
import type { Key } from '../data/store/keys';
import { ports } from '../phone/ports';
import { preferences } from '../phone/store';
import { work } from '../phone/work';
import { waitingLines } from './offers/announce';
import { UPDATE_PORT } from './offers/messages';

async function tell(): Promise<void> {
  const [user, ride, isOnline] = await Promise.all([
    remembered.fetchUser(),
    remembered.fetchCurrentRide(),
    remembered.getOnlineStatus(),
  ]);
  if (user && ride) work.goOn('Votre position en temps réel', '');
  else if (user && isOnline) work.goOn(...waitingLines());
  else work.rest();
}

const followed: string[] = ['user', 'current_ride', 'check_if_online'] satisfies Key[];

export function followWork(): void {
  preferences.watch(key => void (followed.includes(key) && tell()));
  // The driver reads there when this phone last looked for an offer.
  ports.listen(UPDATE_PORT, tell);
  void tell();
}
