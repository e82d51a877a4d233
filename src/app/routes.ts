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

/** What a route leads this driver to; the first one, "/", leaves them where they are. */
function find(name: string): Route | undefined {
  const route = routes.get(name) ?? home;
  return name !== '/' && (route.guest || session.signedIn) ? route : undefined;
}
export const screenOf = (name: string): ScreenName | undefined => find(name)?.screen;

export function openRoute(name: string): void {
  const route = find(name);
  if (!route || nav.shows(route.screen)) return;
  const { screen, needs, transition } = route;
  // The home shell lies beneath all others.
  if (screen === 'HomePage') nav.backToFirst();
  else void nav.push(screen, needs as never, transition);
}
