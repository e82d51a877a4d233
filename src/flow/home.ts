// The ways out of everything that is open: to a new home screen, or to the sign-in page.
import { nav } from './navigator';
import type { Page, Transition } from './page';

const home = { start: 'INSIDE' } as const;

/** Opens a new home shell, which shows the ride in progress if there is one. A call or a ride offer stays above it. */
export const goHome = (transition?: Transition): void => void nav.clearTo('HomePage', home, transition);

/** Closes a page; where nothing lies beneath it, a new home shell takes its place. */
export const leavePage = (page: Page): void => nav.leave(page, 'HomePage', home);

/** Nothing of the driver stays open. */
export const goToSignIn = (): void => void nav.restart('LoginPage', {}, 'slide');
