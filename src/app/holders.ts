// Brings the app-wide holders to life; each is made in its own file, where the screens take it from.
import { checkInternetProvider } from '../holders/CheckInternetProvider';
import { profileProvider } from '../holders/ProfileProvider';
import { userProvider } from '../holders/UserProvider';

export function startHolders(): Promise<unknown> {
  checkInternetProvider.CheckUserConnectionLive();
  return Promise.all([profileProvider.init(), userProvider.showKept(), userProvider.askAhead()]);
}
