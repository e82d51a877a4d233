// Tells the phone while the driver is at work, online or not: for as long it keeps the app alive, whatever else is open.
import { reaction } from 'mobx';
import { remembered } from '../data/store/remembered';
import type { Key } from '../data/store/keys';
import { ports } from '../phone/ports';
import { preferences } from '../phone/store';
import { work } from '../phone/work';
import { waitingLines } from './offers/announce';
import { UPDATE_PORT } from './offers/messages';

/** What keeps a driver at work who may be offline, by the signal that ends it: the title under which the phone shows it. */
const tasks = new Map<AbortSignal, string>();

/** The title while somebody follows the driver on a map. */
export const POSITION = 'Votre position en temps réel';

async function tell(): Promise<void> {
  const [user, ride, isOnline] = await Promise.all([
    remembered.fetchUser(),
    remembered.fetchCurrentRide(),
    remembered.getOnlineStatus(),
  ]);
  if (user && ride) work.goOn(POSITION, '');
  else if (user && isOnline) work.goOn(...waitingLines());
  else if (user && tasks.size > 0) work.goOn([...tasks.values()].at(-1)!, '');
  else work.rest();
}

/** Keeps the driver at work while something else is under way, until the signal at the latest. */
export function workWhile(isUnderWay: () => boolean, title: string, signal: AbortSignal): void {
  if (!work.canGoOn) return;
  const take = (isUnderWay: boolean) => {
    if (isUnderWay) tasks.set(signal, title);
    else if (!tasks.delete(signal)) return;
    void tell();
  };
  reaction(isUnderWay, take, { fireImmediately: true, signal });
  signal.addEventListener('abort', () => take(false));
}

const followed: string[] = ['user', 'current_ride', 'check_if_online'] satisfies Key[];

export function followWork(): void {
  preferences.watch(key => void (followed.includes(key) && tell()));
  // The driver reads there when this phone last looked for an offer.
  ports.listen(UPDATE_PORT, tell);
  void tell();
}
