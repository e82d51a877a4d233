// Brings the app-wide holders to life; each is made in its own file, where the screens take it from.
import { reaction } from 'mobx';
import { checkInternetProvider } from '../holders/CheckInternetProvider';
import { profileProvider } from '../holders/ProfileProvider';
import { userProvider } from '../holders/UserProvider';
import { session } from '../services/session';

const readDriver = () => Promise.all([profileProvider.init(), userProvider.prefetch()]);

export function startHolders(): Promise<unknown> {
  checkInternetProvider.CheckUserConnectionLive();
  // Each driver who signs in later on.
  reaction(
    () => session.user?.id,
    id => void (id !== undefined && readDriver()),
  );
  return readDriver();
}
