// The named routes, by which notifications and addresses open screens; any other name opens the home shell.
import { nav } from '../flow/navigator';
import type { Needs, ScreenName } from '../flow/navigator';
import type { Transition } from '../flow/page';
import { session } from '../services/session';

interface Route<N extends ScreenName = ScreenName> {
  screen: N;
  needs: Needs<N>;
  transition: Transition;
  /** Open to somebody who is not signed in. */
  guest: boolean;
}
const to =
  (guest: boolean) =>
  <N extends ScreenName>(screen: N, needs: Needs<N>, transition: Transition = 'slide') =>
    ({ screen, needs, transition, guest }) as unknown as Route;
const anybody = to(true);
const driver = to(false);

const home = driver('HomePage', { start: 'INSIDE' });

const routes = new Map([
  ['/permissions', anybody('PermissionsManagerPage', {})],
  ['/landing', anybody('LandingPage', {})],
  ['/login', anybody('LoginPage', {})],
  ['/signup', anybody('SignupPage', {}, 'instant')],
  ['/about', anybody('AboutPage', {})],
  ['/home_page', home],
  ['/messages', driver('Inbox', {})],
  ['/profil', driver('ProfilPage', {})],
  ['/wallet', driver('Wallet', {})],
  ['/retrait_wallet', driver('RetraitWallet', {})],
  ['/signal_travel', driver('SignalTravel', {}, 'instant')],
  ['/transactions', driver('HistoriqueRemboursements', {})],
  ['/parainage_home', driver('ParainageHome', {})],
  ['alert_fraud', driver('AlertFraud', {})],
  ['/editPassword', driver('EditPassword', {})],
  ['/dashboard', driver('DashboardPage', {})],
  ['/feedback', driver('Feedbacks', {}, 'instant')],
  ['/trajet_details', driver('TrajetDetails', { count: 0 }, 'instant')],
  ['/trajets', driver('Trajets', {}, 'instant')],
]);

/** Opens a route above what is open; the first one, "/", leaves the driver where they are. */
export function openRoute(name: string): void {
  const { screen, needs, transition, guest } = routes.get(name) ?? home;
  if (name === '/' || nav.shows(screen) || !(guest || session.signedIn)) return;
  // The home shell lies beneath all others.
  if (screen === 'HomePage') nav.pages.slice(1).forEach(page => nav.close(page));
  else void nav.push(screen, needs as never, transition);
}
