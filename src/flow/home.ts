// The ways out of everything that is open: to a new home screen, or to the sign-in page.
import { nav } from './navigator';
import type { Page, Transition } from './page';
import type { TYPE_OF_START } from '../lib/kinds';

const home = { start: 'INSIDE' } as const;

/** Opens a new home shell, which shows the ride in progress if there is one. A call or a ride offer stays above it. */
export const goHome = (transition?: Transition, start: TYPE_OF_START = 'INSIDE'): void =>
  void nav.clearTo('HomePage', { start }, transition);

/** Closes a page; where nothing lies beneath it, a new home shell takes its place. */
export const leavePage = (page: Page): void => nav.leave(page, 'HomePage', home);

/** Nothing of the driver stays open. */
export const goToSignIn = (): void => void nav.restart('LoginPage', {}, 'slide');
